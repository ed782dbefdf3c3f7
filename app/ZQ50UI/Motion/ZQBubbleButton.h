#pragma once

#include "platform/ui/UIButton.h"

// The praise button: sends small pictures floating up from its top edge, each along a path of its own. What
// lies around it must not clip.
class ZQBubbleButton : public UIButton {
    Q_OBJECT
    FIELD(double, maxLeft) // how far the paths may stray, both from the button's left edge
    FIELD(double, maxRight)
    FIELD(double, maxHeight)
    FIELD(double, duration) // of a flight
public:
    ZQBubbleButton() : ZQBubbleButton(QRectF(), 20, 40, 100) {}
    ZQBubbleButton(const QRectF& frame, double maxLeft, double maxRight, double maxHeight);

    void generateBubbleWithImage(const UIImage& image); // at half the image's size
    void generateBubbleInRandom();                      // one that has landed, or else one of the images
    QList<UIImage> images;

private:
    void fly(const Ref<CALayer>& bubble);
    QPainterPath randomPath() const;

    QList<Ref<CALayer>> recyclePool;
};
