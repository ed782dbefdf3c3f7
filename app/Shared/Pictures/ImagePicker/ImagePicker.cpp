/*
 * Leads the user from a sheet of sources to the address of a new cover. A photo is picked,
 * cropped, scaled and uploaded, one step starting the next through the delegate calls; a
 * ready-made picture already has an address. Both ways end in the same subject, whose signal the
 * caller got at the start.
 */
#include "app/Shared/Pictures/ImagePicker/ImagePicker.h"

#include "app/Shared/Pictures/ImagePicker/DefaultImagePickerController.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Business/Sending.h"
#include "app/ZQFramework/Category/UIImage/Process.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/ui/components/PopupController.h"

Signal<QString> ImagePicker::presentInController(UIViewController& controller, const QString& imageURL,
                                                 const QString& module) {
    const auto picker = make<ImagePicker>(controller, imageURL, module);
    // The local Ref ends with this function, so the property is what keeps the picker alive while
    // its sheet and pages are open.
    controller.setProperty("imagePicker", QVariant::fromValue(Ref<Object>(picker))); // which so owns it
    picker->showSources();
    return picker->subject.signal();
}

void ImagePicker::showSources() {
    QList<ImagePickerSource> offered = ImagePickerSourceView::defaultSources();
    // Relies on the ready-made pictures being the last of the default sources.
    if (module == "avatar") offered.removeLast(); // the seller has pictures only for covers
    const auto sources = ImagePickerSourceView::sourceViewWithSources(offered);
    const auto sheet =
        make<PopupController>(NSAttributedString(), QList<Ref<UIView>>{sources}, PopupController::Buttons());
    // The sheet holds the view and the view holds this function, so a Ref to the sheet would close
    // a cycle and keep all three alive. The picker may go before a row is tapped, hence the
    // QPointer.
    sources->selectSource = [self = QPointer(this), sheet = sheet.get()](const ImagePickerSource& source) {
        sheet->dismissPopupControllerAnimated(true);
        if (self) self->pickFrom(source.type);
    };
    sheet->presentPopupControllerAnimated(true);
}

void ImagePicker::pickFrom(ImagePickerSource::Type source) {
    if (source == ImagePickerSource::DefaultImages) return pickDefaultImage();
    const auto album = make<UIImagePickerController>();
    album->delegate = this;
    parentController->presentViewController(album, true);
    if (source == ImagePickerSource::Camera && !album->isSourceTypeAvailable(UIImagePickerController::Camera))
        ZQHUD::alertWithMessage("您的设备不支持拍照");
}

void ImagePicker::pickDefaultImage() {
    const auto page = make<DefaultImagePickerController>();
    // The bool becomes the type: 1 for a book list, else 0.
    page->type = isForBookList();
    page->imageURL = imageURL;
    page->picked.then(nullptr,
                      [subject = subject](const QString& address) mutable { subject.send(address); });
    ZQRoute::route().pushView(page);
}

void ImagePicker::imagePickerControllerDidFinishPicking(UIImagePickerController*, const UIImage& image) {
    // A controller presents one page at a time, so the cropping waits until the album has been
    // dismissed.
    parentController->dismissViewController(true, [self = QPointer(this), image] {
        if (!self) return;
        const auto crop = make<CropViewController>(image, CropViewController::square);
        crop->delegate = self.get();
        self->parentController->presentViewController(crop, true);
    });
}

void ImagePicker::cropViewControllerDidCrop(CropViewController*, const UIImage& image, const QRectF&) {
    parentController->dismissViewController(true, [self = QPointer(this), image] {
        if (self) self->upload(image);
    });
}

void ImagePicker::upload(const UIImage& image) {
    // The cropped picture is square, so one number limits both sides: 750 by 750 for a book list,
    // 360 by 360 for the others.
    const double side = isForBookList() ? 750 : 360;
    const auto address = keepWhile(parentController.data(),
                                   business->uploadImage(scaleToLimitSize2(image, {side, side}), module));
    coverScreenWhile(parentController, address).then(this, [this](const QString& uploaded) {
        subject.send(uploaded);
    });
}

#include "moc_ImagePicker.cpp"
