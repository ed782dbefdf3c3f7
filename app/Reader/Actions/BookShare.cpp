/*
 * Builds the share record of a book and offers it in the share popup over a given page. Both ways
 * of sharing start from infoOf and differ in the content kind; sharePicture also sets its own
 * image.
 */
#include "app/Reader/Actions/BookShare.h"

#include "app/Services/Library/Covers/BookCoverView.h"
#include "app/Shared/Sharing/SharePopupController.h"

Ref<ShareInfo> BookShare::infoOf(const ZQEBook& book, ContentKind kind) {
    const auto info = make<ShareInfo>();
    info->moduleType = kind;
    // A web cover is passed by address, while a preset book has its cover image made here. Other
    // books get neither.
    if (book.cover.startsWith("http"))
        info->imageURL = book.cover;
    else if (book.importType == ZQEBook::Preset)
        info->image = BookCoverView::coverOfPresetBook(book);
    info->title = book.name;
    info->summary = book.desc;
    info->shareReson = "";
    info->routeInfo->mediaID = book.bookId;
    info->routeInfo->saleOrProductID = book.saleId;
    info->routeInfo->bookType = book.getBookType();
    return info;
}

void BookShare::shareBook(const ZQEBook& book, UIViewController& page) {
    SharePopupController::shareController().shareWithInfo(infoOf(book, ContentKind::Book), &page);
}

void BookShare::sharePicture(const ZQEBook& book, const UIImage& picture, UIViewController& page) {
    const Ref<ShareInfo> info = infoOf(book, ContentKind::PictureInBook);
    // Set after infoOf, so that the picture replaces the cover image of a preset book.
    info->image = picture;
    SharePopupController::shareController().shareWithInfo(info, &page);
}
