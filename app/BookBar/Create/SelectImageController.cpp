/*
 * Lets the user pick a picture for a bar, shows it on top and sends it with the bar's other data.
 * Each source ends in selectedURL: a default picture brings its address at once, a photo gets one
 * only after it was cropped, encoded and uploaded. completeAction then decides between a new bar
 * and a changed picture, and the answer comes back through two signals of easyBusiness, to
 * congratulate or to finishChange. The default pictures are loaded early, because a new bar
 * without a chosen picture is given one of them.
 */
#include "app/BookBar/Create/SelectImageController.h"

#include "app/BookBar/Create/CompleteController.h"
#include "app/Common/SignInFirst.h"
#include "app/Services/Posting/FormDraft.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Category/UIImage/Process.h"
#include "app/ZQFramework/Network/NetworkReturn.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"
#include "platform/ui/UILabel.h"

REGISTER_CLASS(SelectImageController)

namespace {
UIImage barPicturePlaceholder() { return UIImage::imageNamed("logo-pd-750x500"); }

// Any of them, but always the same for the same bar: a creation that is repeated must not differ.
QString pictureFor(const QString& barName, const QStringList& addresses) {
    // The remainder keeps the index in range: with 5 addresses a hash of 12 gives 12 % 5 = 2, the
    // third one. The empty case comes first, as it would divide by zero.
    return addresses.isEmpty() ? "" : addresses[qsizetype(qHash(barName) % size_t(addresses.size()))];
}
}

void SelectImageController::buildData() {
    ZQViewController::buildData();
    connect(easyBusiness.get(), &BarEasyBusiness::barIdNumChanged, this,
            &SelectImageController::congratulate);
    connect(easyBusiness.get(), &BarEasyBusiness::isChangeBgImageSucessChanged, this,
            &SelectImageController::finishChange);
    // The task may be asked for again after the page has gone, so it holds the business only by a
    // QPointer; once that is null, it answers with a finished task.
    askUntilItWorks([business = QPointer(easyBusiness.get())] {
        return business ? business->loadDefaultImageWhenCreateBar() : AsyncTask<>::withValue({});
    });
}

void SelectImageController::buildUI() {
    ZQViewController::buildUI();
    tableView->setDataSource(this);
    tableView->setDelegate(this);
    setTopImageWithURL(selectedURL);
}

Ref<UITableViewCell> SelectImageController::cellForRow(UITableView*, const NSIndexPath& path) {
    const auto cell = tableView->dequeueReusableCell("SelectImageController");
    cell->imageView()->setImage(
        UIImage::imageNamed(QStringList{"shuba_03", "shuba_05", "shuba_07"}[path.row]));
    cell->textLabel()->setText(QStringList{"从手机相册选择", "拍一张", "从默认图片中选择"}[path.row]);
    cell->textLabel()->setFont(UIFont::systemFontOfSize(14));
    return cell;
}

void SelectImageController::didSelectRow(UITableView*, const NSIndexPath& path) {
    // The rows follow the order of Source: 0 is Album, 1 Camera, 2 DefaultImages. The icons and
    // titles in cellForRow have to keep the same order.
    if (path.row == DefaultImages) {
        const auto page = make<SelectDefalutImageController>();
        page->delegate = this;
        return ZQRoute::route().pushView(page);
    }
    if (path.row == Camera &&
        !UIImagePickerController::isSourceTypeAvailable(UIImagePickerController::Camera)) {
        ZQHUD::alertWithMessage("您的设备不支持拍照");
        return;
    }
    const auto picker = make<UIImagePickerController>();
    picker->delegate = this;
    presentViewController(picker, true);
}

// The picture on top

void SelectImageController::scrollViewDidScroll(UIScrollView* list) {
    topImageView->followOffset(list->contentOffset().y());
}

void SelectImageController::openPictureArea() {
    tableTop->setConstant(0);
    topImageView->placeAbove(*tableView);
}

void SelectImageController::setTopImageWithURL(const QString& address) {
    if (address.isEmpty()) return;
    openPictureArea();
    // "a/b.jpg" is loaded as "a/b_e.jpg"; an address without ".jpg" stays as it is. selectedURL
    // keeps the full address, which is the one that is sent.
    const QString smaller = QString(address).replace(".jpg", "_e.jpg");
    topImageView->setImage(barPicturePlaceholder());
    showLoadingWhile(this, ImageCache::shared().load(smaller)).continueWith(this, [this](const auto& load) {
        const UIImage picture(load.result().image);
        topImageView->setImage(load.succeeded() ? scaleToLimitSize2(picture, topImageView->size())
                                                : UIImage());
    });
}

void SelectImageController::setImageWithSelectedImageURL(const QString& address) {
    // Null comes from a page left without a choice; the picture chosen before then stays.
    if (address.isEmpty()) return;
    selectedURL = address;
    setTopImageWithURL(address);
}

// A photo

void SelectImageController::imagePickerControllerDidFinishPicking(UIImagePickerController*,
                                                                  const UIImage& image) {
    // The crop page has to wait until the picker is gone, since a controller can't present a
    // second one while the first is still up. This page may have gone by then too, hence the
    // QPointer.
    dismissViewController(true, [self = QPointer(this), image] {
        if (!self) return;
        const auto crop = make<CropViewController>(image);
        crop->delegate = self.get();
        self->presentViewController(crop, true);
    });
}

void SelectImageController::cropViewControllerDidCrop(CropViewController*, const UIImage& image,
                                                      const QRectF&) {
    dismissViewController(true, [self = QPointer(this), image] {
        if (self) self->upload(scaleToLimitSize2(image, {750, 500}));
    });
}

void SelectImageController::upload(const UIImage& photo) {
    // What to show again if the upload fails. selectedURL changes only on success, so after a
    // failure it still belongs to the picture chosen before.
    const UIImage before = selectedURL.isEmpty() ? barPicturePlaceholder() : topImageView->image();
    openPictureArea();
    topImageView->setImage(photo);
    const auto send = [this](const QByteArray& jpeg) {
        return uploadBusiness->addressesOf({{"barDetailTopImage.jpg", jpeg}})
            .then(this, [this, jpeg](const QStringList& addresses) {
                selectedURL = addresses.first();
                // The bytes are already here, so they are filed under the new address. The "_e"
                // address that setTopImageWithURL loads is a different key.
                ImageCache::shared().store(jpeg, selectedURL);
            });
    };
    // Encoding runs in the background to keep the page responsive; send uses the page's members
    // and so waits for the main thread.
    const auto encoded =
        AsyncTask<QByteArray>::on(Queue::background(), [photo] { return photo.jpegData(0.9); });
    showLoadingWhile(this, encoded.onMainThread().then(this, send))
        .continueWithError(this, [this, before](const AsyncTask<>&) { topImageView->setImage(before); });
}

// Finishing

void SelectImageController::completeAction() {
    // A name and a brief make it a new bar, even when there is a superController; without them a
    // superController is needed, and the picture of barId is changed.
    const bool isNew = !barName.isNull() && !barBriefContent.isNull();
    if (!isNew && !superController) {
        ZQHUD::alertWithMessage("吧名称、吧简介都不能为空哦~~~");
        return;
    }
    if (!isSignedInOrLogIn()) return;
    // Kept apart from selectedURL, which stays empty when a picture is drawn; congratulate passes
    // on the one that was sent.
    sentURL =
        isNew && selectedURL.isEmpty() ? pictureFor(barName, easyBusiness->defaultImageArray()) : selectedURL;
    const Ref<Draft> draft = Draft::of("newBar");
    // A new bar carries a request id from the draft and no barId; a change carries the barId and
    // no request id.
    const CreateBarInfo bar{.actionType = isNew ? CreateBarInfo::Create : CreateBarInfo::ChangeImage,
                            .barId = isNew ? QString() : barId,
                            .barName = barName,
                            .barDesc = barBriefContent,
                            .barImgUrl = sentURL,
                            .objectId = bookID,
                            .tags = tags,
                            .requestId = isNew ? draft->requestId({barName, barBriefContent}) : QString()};
    const auto send = [&] { return easyBusiness->createBarRequest(bar); };
    isNew ? sendFrom(this, draft, send) : keepWhile(this, showLoadingWhile(this, send()));
}

void SelectImageController::congratulate() {
    const auto next = make<CompleteController>();
    next->getedBarId = easyBusiness->barIdNum();
    next->barName = barName;
    next->barBriefIntro = barBriefContent;
    next->selectedImageURL = sentURL;
    next->bookID = bookID;
    // The answer can come while the user is on another page. Nothing is pushed then; the bar is
    // announced from here and the congratulations come as an alert.
    if (isOnScreen()) return ZQRoute::route().pushView(next);
    next->announceBar();
    ZQHUD::alertWithMessage(next->congratulations());
}

void SelectImageController::finishChange() {
    if (delegate && !selectedURL.isEmpty()) delegate->seletImage(selectedURL);
    ZQRoute::route().popView(this);
}

#include "moc_SelectImageController.cpp"
