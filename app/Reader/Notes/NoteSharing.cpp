/*
 * Fills the share information of a book with the passage and the reader's note, then hands it to
 * the shared pop-up, which appears over the given controller.
 */
#include "app/Reader/Notes/NoteSharing.h"

#include "app/Reader/Actions/BookShare.h"
#include "app/Shared/Sharing/SharePopupController.h"

void sharePassage(const ZQEBook& book, const QString& text, const QString& noteText, SharedPassage kind,
                  UIViewController* over) {
    const bool isNote = kind == SharedPassage::Note;
    const auto info = BookShare::infoOf(book, isNote ? ContentKind::Note : ContentKind::Passage);
    info->summary = text;
    info->routeInfo->noteRealize = noteText;
    SharePopupController::shareController().shareWithInfo(info, over);
}
