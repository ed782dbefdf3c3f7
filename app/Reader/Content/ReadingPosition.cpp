#include "app/Reader/Content/ReadingPosition.h"

#include "app/Services/OpenBooks/Marks/ZQBookMarkDatabaseManager.h"
#include "platform/core/Log.h"

bool ReadingPosition::Extent::holds(const ReadingPlace& place) const {
    return place.anchor.isEmpty() && place.chapterIndex == chapterIndex && start <= place.elementIndex &&
           place.elementIndex <= end;
}

bool ReadingPosition::isAt(const ReadingPlace& place) const { return !savedPage || savedPage->holds(place); }

void ReadingPosition::saveCurReadBookmark(const ZQBookPage& page) {
    const ZQReadBook& book = *page.readBook;
    savedPage = Extent{page.outline->outlineIndex, page.startElementIndex, page.endElementIndex};
    if (!place || !savedPage->holds(*place)) place = ReadingPlace{savedPage->chapterIndex, savedPage->start};
    curReadBookmark =
        ZQBookMark::curReadBookmarkWithBookID(book.bookId, savedPage->chapterIndex, savedPage->start);
    curReadBookmark->bookmodversion = book.modVersion;
    if (!ZQBookMarkDatabaseManager::insertOrUpdateCurReadBookmark(*curReadBookmark))
        LogWarning("The reading position of %1 could not be saved", book.bookId);
}
