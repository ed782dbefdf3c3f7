/*
 * Compares and describes pages, and fetches from the database the notes and underlines of the
 * current owner that overlap the page.
 */
#include "app/Reader/Pages/ZQBookPage.h"

#include "app/Common/Owner.h"
#include "app/ZQFramework/Store/ZQDatabaseManager.h"

bool ZQBookPage::isEqual(const ZQPageModelProtocol& other) const {
    return pageNumber == other.pageNumber && outline == other.outline;
}

QString ZQBookPage::description() const {
    return QStringLiteral("Page : %1, [%2 - %3], %4 ")
        .arg(pageNumber)
        .arg(startElementIndex)
        .arg(endElementIndex)
        .arg(outline ? outline->description() : "(null)");
}

void ZQBookPage::loadNotes() {
    // Cleared before the check, so a page without a book or chapter doesn't keep old notes.
    notes.clear();
    if (!readBook || !outline) return;
    // Two ranges overlap when each starts no later than the other ends, so the page's end is bound
    // before its start. On a page of 100 to 199 a note of 150 to 250 is found, one of 200 to 210
    // isn't.
    const Where touching("bookId = ? AND chapterIndex = ? AND type IN (?, ?) AND statusForSync != ? "
                         "AND elementStartIndex <= ? AND elementEndIndex >= ? AND userId IN (?, '')",
                         readBook->bookId, outline->outlineIndex, int(ZQBookMark::Note),
                         int(ZQBookMark::Underline), int(ZQBookMark::Deleted), endElementIndex,
                         startElementIndex, Owner::current());
    notes = ZQDatabaseManager::getUsingDBHelper().search<ZQReadNote>(touching, "elementStartIndex");
}

#include "moc_ZQBookPage.cpp"
