#pragma once

#include "app/Shared/Pictures/ImagePicker/ImagePickerBusiness.h"
#include "app/Shared/Pictures/ImagePicker/ImagePickerSourceView.h"
#include "platform/core/Subject.h"
#include "platform/ui/photos/CropViewController.h"
#include "platform/ui/photos/UIImagePickerController.h"

// Asks for a new cover: a photo, which is cropped to a square and uploaded, or one of the seller's pictures.
class ImagePicker : public Object, public UIImagePickerControllerDelegate, public CropViewControllerDelegate {
    Q_OBJECT
public:
    // Sends the new cover's address; errors are shown and not sent. The module is "channel", "booklist" or
    // "avatar". The signal completes with the controller, or with its next picker.
    static Signal<QString> presentInController(UIViewController& controller, const QString& imageURL,
                                               const QString& module);

    ImagePicker(UIViewController& controller, const QString& imageURL, const QString& module)
        : parentController(&controller), imageURL(imageURL), module(module) {}

    void imagePickerControllerDidFinishPicking(UIImagePickerController*, const UIImage& image) override;
    void cropViewControllerDidCrop(CropViewController*, const UIImage& image, const QRectF&) override;

private:
    void showSources();
    void pickFrom(ImagePickerSource::Type source);
    void pickDefaultImage();
    void upload(const UIImage& image);
    bool isForBookList() const { return module == "booklist"; }

    const QPointer<UIViewController> parentController;
    const QString imageURL;
    const QString module;
    const Ref<ImagePickerBusiness> business = make<ImagePickerBusiness>();
    Subject<QString> subject{this, Subject<QString>::Replays};
};
