/*
 * Declares a scroll view that is its own delegate: it names the picture as the view to zoom and
 * centres it again on zooming. load() comes first; the picture is then replaced in place as better
 * versions arrive.
 */
#pragma once

#include "platform/ui/UIActivityIndicatorView.h"
#include "platform/ui/UIImageView.h"
#include "platform/ui/UILabel.h"
#include "platform/ui/UIScrollView.h"

// One picture from the web, as wide as the view and in its middle, to be zoomed and moved.
class ZoomingPhotoView : public UIScrollView, public UIScrollViewDelegate {
    Q_OBJECT
public:
    explicit ZoomingPhotoView(const QRectF& frame);

    void load(const QString& address, const UIImage& placeholder);
    UIImageView* imageView() const { return picture.get(); }
    void toggleZoom(const QPointF& pointOnScreen);

private:
    UIView* viewForZoomingInScrollView(UIScrollView*) override { return picture.get(); }
    // Zooming changes the picture's frame, so its centre has to be set anew.
    void scrollViewDidZoom(UIScrollView*) override { centerPicture(); }
    void sharpen(const QString& address);
    void fitPicture();
    void centerPicture();
    void showFailure();

    const Ref<UIImageView> picture = make<UIImageView>();
    const Ref<UIActivityIndicatorView> spinner = make<UIActivityIndicatorView>();
    const Ref<UILabel> failure = make<UILabel>(QRectF(0, 0, 140, 36));
};
