/*
 * Remembers which elements the page saved last covers, and the place to return to when the layout
 * changes. Saving a page updates both and writes the reading bookmark to the database.
 */
#include "app/Reader/Content/ReadingPosition.h"

#include "app/Services/OpenBooks/Marks/ZQBookMarkDatabaseManager.h"

bool ReadingPosition::Extent::holds(const ReadingPlace& place) const {
    // A place with an anchor is never held, as its indexes don't say where it is.
    return place.anchor.isEmpty() && place.chapterIndex == chapterIndex &&
           elements.holds(place.elementIndex, float(place.shareAbove));
}

bool ReadingPosition::isAt(const ReadingPlace& place) const { return !savedPage || savedPage->holds(place); }

void ReadingPosition::saveCurReadBookmark(const ZQBookPage& page) {
    const ZQReadBook& book = *page.readBook;
    const qint64 chapterIndex = page.outline->outlineIndex;
    savedPage = Extent{chapterIndex, page.elements()};
    const ReadingPlace start{chapterIndex, page.startElementIndex, {}, page.picturePart.above};
    // If the place is element 120 and a new style shows 100 to 140, the place stays 120, while the
    // bookmark gets 100.
    if (!place || !savedPage->holds(*place)) place = start;
    curReadBookmark = ZQBookMark::curReadBookmarkWithBookID(book.bookId, chapterIndex, start.elementIndex);
    curReadBookmark->shareAbove = start.shareAbove;
    curReadBookmark->bookmodversion = book.modVersion;
    ZQBookMarkDatabaseManager::keepCurReadBookmark(curReadBookmark);
}
