#pragma once

#include "platform/core/Weak.h"
#include "platform/ui/UIButton.h"

class ZQSegmentControlDelegate {
public:
    virtual ~ZQSegmentControlDelegate() = default;
    virtual void selectedItemAtIndex(int index) = 0;
};

// A row of buttons of which one is selected.
class ZQSegmentControl : public UIView {
    Q_OBJECT
public:
    // The colours are those of a normal and of the selected button; the images are one for each item.
    ZQSegmentControl(const QRectF& frame, const QStringList& items, const UIFont& font,
                     const QList<QColor>& titleColors, const QList<QColor>& backgroundColors,
                     const QList<UIImage>& images, int selectedIndex);

    UIEdgeInsets edgeInsets;
    double margin = 0; // between the buttons
    Weak<ZQSegmentControlDelegate> delegate;

    void selectedAtIndex(int index); // as a tap does

    void layoutSubviews() override;

private:
    QList<Ref<UIButton>> buttons;
};
