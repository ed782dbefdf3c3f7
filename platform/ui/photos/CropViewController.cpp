/*
 * Places a CropView below the bar and, when the user confirms, passes the cut image and its
 * rectangle to the delegate.
 */
#include "platform/ui/photos/CropViewController.h"

CropViewController::CropViewController(const UIImage& image, double aspectRatio)
    : cropper(make<CropView>(image, aspectRatio)) {
    setTitle("裁剪");
}

void CropViewController::viewDidLoad() {
    PhotoPage::viewDidLoad();
    cropper->setFrame(view()->bounds().adjusted(0, barBottom, 0, 0));
    cropper->setAutoresizingMask(UIView::FlexibleWidth | UIView::FlexibleHeight);
    view()->addSubview(cropper);
}

void CropViewController::confirm() {
    // Without a delegate there is nobody to dismiss the page, so confirming then ends like
    // cancelling.
    if (!delegate) return cancel();
    delegate->cropViewControllerDidCrop(this, cropper->croppedImage(), cropper->cropRect());
}

#include "moc_CropViewController.cpp"
