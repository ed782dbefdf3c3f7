#include "app/Reader/Content/ReadingPosition.h"

#include "app/Services/OpenBooks/Marks/ZQBookMarkDatabaseManager.h"
#include "platform/core/Log.h"

namespace {

bool holds(const ZQBookPage& page, const ReadingPlace& place) {
    return place.anchor.isEmpty() && place.chapterIndex == page.outline->outlineIndex &&
           page.startElementIndex <= place.elementIndex && place.elementIndex <= page.endElementIndex;
}

}

void ReadingPosition::saveCurReadBookmark(const ZQBookPage& page) {
    const int start = page.startElementIndex;
    if (!place || !holds(page, *place)) place = ReadingPlace{page.outline->outlineIndex, start};
    saveReadProgress(*page.readBook, page.outline->outlineIndex, start);
}

void ReadingPosition::saveReadProgress(const ZQReadBook& book, int outlineIndex, int elementIndex) {
    curReadBookmark = ZQBookMark::curReadBookmarkWithBookID(book.bookId, outlineIndex, elementIndex);
    curReadBookmark->bookmodversion = book.modVersion;
    if (!ZQBookMarkDatabaseManager::insertOrUpdateCurReadBookmark(*curReadBookmark))
        LogWarning("The reading position of %1 could not be saved", book.bookId);
}
