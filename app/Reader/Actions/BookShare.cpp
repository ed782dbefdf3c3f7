#include "app/Reader/Actions/BookShare.h"

#include "app/Shared/Sharing/SharePopupController.h"

namespace {
Ref<ShareInfo> shareInfoOf(const ZQEBook& book, ContentKind moduleType) {
    const auto info = make<ShareInfo>();
    info->moduleType = moduleType;
    if (book.cover.startsWith("http")) info->imageURL = book.cover;
    info->title = book.name;
    info->summary = book.desc;
    info->shareReson = "";
    info->routeInfo->mediaID = book.bookId;
    info->routeInfo->saleOrProductID = book.saleId;
    info->routeInfo->bookType = book.getBookType();
    return info;
}
}

void BookShare::shareBook(const ZQEBook& book, UIViewController& page) {
    SharePopupController::shareController().shareWithInfo(shareInfoOf(book, ContentKind::Book), &page);
}

void BookShare::sharePicture(const ZQEBook& book, const UIImage& picture, UIViewController& page) {
    const Ref<ShareInfo> info = shareInfoOf(book, ContentKind::PictureInBook);
    info->image = picture;
    SharePopupController::shareController().shareWithInfo(info, &page);
}
