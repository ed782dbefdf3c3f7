#pragma once

#include "platform/ui/photos/CropView.h"
#include "platform/ui/photos/PhotoPage.h"

class CropViewController;

class CropViewControllerDelegate {
public:
    virtual ~CropViewControllerDelegate() = default;
    // The delegate dismisses the page. The rectangle lies in the whole image.
    virtual void cropViewControllerDidCrop(CropViewController*, const UIImage& image, const QRectF& rect) = 0;
};

// Lets the user cut a part out of a picture. Cancelled, it closes by itself and tells nothing.
class CropViewController : public PhotoPage {
    Q_OBJECT
public:
    static constexpr double anyAspect = 0;
    static constexpr double square = 1;

    explicit CropViewController(const UIImage& image, double aspectRatio = anyAspect);

    Weak<CropViewControllerDelegate> delegate;
    CropView* cropView() const { return cropper.get(); }

    void viewDidLoad() override;

private:
    void confirm() override;

    Ref<CropView> cropper;
};
