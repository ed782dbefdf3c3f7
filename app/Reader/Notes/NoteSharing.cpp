#include "app/Reader/Notes/NoteSharing.h"

#include "app/Shared/Sharing/SharePopupController.h"
#include "app/ZQFramework/Store/Records/ZQEBook.h"

void sharePassage(const ZQEBook& book, const QString& text, const QString& noteText, SharedPassage kind,
                  UIViewController* over) {
    const auto info = make<ShareInfo>();
    info->moduleType = kind == SharedPassage::Note ? ContentKind::Note : ContentKind::Passage;
    if (book.cover.startsWith("http")) info->imageURL = book.cover;
    info->title = book.name;
    info->summary = text;
    info->shareReson = "";
    info->routeInfo->mediaID = book.bookId;
    info->routeInfo->saleOrProductID = book.saleId;
    info->routeInfo->bookType = book.getBookType();
    info->routeInfo->noteRealize = noteText;
    SharePopupController::shareController().shareWithInfo(info, over);
}
