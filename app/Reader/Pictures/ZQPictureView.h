#pragma once

#include "platform/ui/UIImageView.h"
#include "platform/ui/UIScrollView.h"
#include "platform/ui/UITapGestureRecognizer.h"

// One picture of the viewer, to be zoomed by pinch and double tap. While it is smaller than the view, it
// stays in the middle.
class ZQPictureView : public UIScrollView, public UIScrollViewDelegate {
    Q_OBJECT
public:
    explicit ZQPictureView(const UIImage& image);

    const Ref<UIImageView> imageView;
    const Ref<UITapGestureRecognizer> doubleTap;

    void fitIntoFrame(const QRectF& frame); // a small picture keeps its size

private:
    UIView* viewForZoomingInScrollView(UIScrollView*) override { return imageView.get(); }
    void scrollViewDidZoom(UIScrollView*) override { centerPicture(); }
    void centerPicture();
    void handleDoubleTap();
};
