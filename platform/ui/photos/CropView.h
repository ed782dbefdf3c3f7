#pragma once

#include "platform/ui/UIImage.h"
#include "platform/ui/UIView.h"

#include <optional>

// A picture with a frame on it, which a finger moves, or sizes by its corners.
class CropView : public UIView {
    Q_OBJECT
public:
    CropView(const UIImage& image, double aspectRatio); // width by height; 0: any

    QRectF cropRect() const { return crop; } // in the image's points
    QRectF cropFrame() const;                // in the view
    UIImage croppedImage() const;

    void drawRect(QPainter& painter, const QRectF& rect) override;
    void touchesBegan(const UITouches& touches, const UIEvent& event) override;
    void touchesMoved(const UITouches& touches, const UIEvent& event) override;

private:
    QRectF wholeImage() const { return {QPointF(), image.size()}; }
    QTransform imageToView() const;
    void move(const QPointF& step);
    void resize(const QPointF& direction, const QPointF& step);
    void drawFrame(QPainter& painter, const QRectF& frame) const;

    UIImage image;
    double aspectRatio;
    QRectF crop;
    QRectF cropAtTouch;
    QPointF touchStart;
    std::optional<QPointF> heldCorner; // its direction from the middle: 1 or -1 each way
};
