/*
 * Adds, removes and finds bookmarks on drawn pages, and checks the page's icon, the listener and
 * the rows in the database against each other. A bookmark is tied to elements of the text and not
 * to a page number, so it can be found again after a new layout or a trip through the cloud's
 * format. Notes share the table with bookmarks but cover a range, and several tests keep the two
 * apart.
 */
#include "app/Common/ZQGlobal.h"
#include "app/Reader/Content/PageLabels.h"
#include "app/ZQFramework/Store/ZQDatabaseManager.h"
#include "tests/app/Reader/Content/Reading.h"

using ZQBookMarkDatabaseManager::bookmarksForBook;
using ZQBookMarkDatabaseManager::ByPlace;

namespace {

struct PageMarks : Reading {};

TEST_F(PageMarks, ABookmarkStaysWithItsText) {
    read();
    content->gotoPageNumber(4);
    // Without settle the page has no picture yet, and adding is refused.
    EXPECT_FALSE(content->addBookmarkForCurPage()) << "not drawn yet";
    settle();
    ASSERT_TRUE(content->addBookmarkForCurPage());
    EXPECT_FALSE(view().isBookmarkIconViewHidden());
    const Ref<ZQBookMark> added = bookmarksForBook(book->bookId, ByPlace).value(0);
    ASSERT_TRUE(added);
    EXPECT_EQ(Place(added->chapterIndex, added->elementStartIndex), firstElement());
    EXPECT_EQ(added->chapterName, "One");
    EXPECT_TRUE(added->text.contains("long story"));
    EXPECT_EQ(added->statusForSync, ZQBookMark::New);

    turn(NextSide);
    // One page on there is no bookmark: the listener was told, and there is nothing to remove.
    EXPECT_FALSE(listener.hasBookmark || content->hasBookmarkForCurPage() ||
                 content->removeBookmarkForCurPage());
    turn(PrevSide);
    EXPECT_TRUE(listener.hasBookmark);
    content->setPerLineWordCount(13, 20);
    settle();
    // With 13 characters to a line the pages are cut differently, but the one that holds the
    // marked text still has the bookmark.
    EXPECT_TRUE(content->hasBookmarkForCurPage());
    EXPECT_FALSE(view().isBookmarkIconViewHidden());

    // The record is changed behind the page's back, so the icon and the listener follow only after
    // the refresh.
    added->markAsDelete();
    content->refreshPageForBookmark(added);
    EXPECT_TRUE(view().isBookmarkIconViewHidden());
    EXPECT_FALSE(listener.hasBookmark);
}

TEST_F(PageMarks, ARemovedBookmarkIsRememberedForTheCloudThatKnowsIt) {
    read();
    // A mark with a cloud time of 5 keeps its row after removal, so that the cloud can be told.
    // One with 0 was never there and its row goes.
    for (const auto& [type, knownSince, rows] :
         {std::tuple(ZQEBook::Borrowed, 5, 1), {ZQEBook::Bought, 0, 0}}) {
        book->type = type;
        ASSERT_TRUE(content->addBookmarkForCurPage());
        const Ref<ZQBookMark> mark = bookmarksForBook(book->bookId, ByPlace, true).value(0);
        mark->cloudModifyTime = knownSince;
        // The time has to be in the database before the removal, which decides by it whether the
        // row stays.
        saveRecord(*mark);
        EXPECT_TRUE(content->removeBookmarkForCurPage());
        EXPECT_FALSE(content->hasBookmarkForCurPage());
        EXPECT_TRUE(view().isBookmarkIconViewHidden());
        // The third argument also brings up marks that are deleted but still have a row.
        EXPECT_EQ(bookmarksForBook(book->bookId, ByPlace, true).size(), rows);
        removeRecord(*mark);
    }
}

TEST_F(PageMarks, ABookmarkAndANoteShareTheFirstCharacter) {
    read();
    goTo(1);
    const auto note = mark({1, 0});
    note->type = ZQBookMark::Note;
    note->elementEndIndex = 0;
    note->noteText = "mine";
    ASSERT_TRUE(note->saveAsNew());
    ASSERT_TRUE(content->addBookmarkForCurPage());
    EXPECT_EQ(ZQBookMarkDatabaseManager::notesForBook(book->bookId, ByPlace).size(), 1);
    // Saving the note again must not overwrite the bookmark that starts at the same element.
    note->saveAsModified();
    EXPECT_TRUE(content->hasBookmarkForCurPage());
}

TEST_F(PageMarks, ABookmarkOnAPictureGoesByItsBook) {
    read("book.epub", engine::test::EpubBuilder().page("a.xhtml", "<p>&#160;</p>").archive());
    content->addBookmarkForCurPage();
    // The page's only character is a space that can't be read, so the name of the book stands in
    // for the text.
    EXPECT_EQ(bookmarksForBook(book->bookId, ByPlace).first()->text, "The book");
}

TEST_F(PageMarks, EachPageOfAStripHasABookmarkOfItsOwn) {
    read("book.epub", engine::test::EpubBuilder()
                          .page("a.xhtml", "<p>begin</p><p><img src='strip.png'/></p><p>end</p>")
                          .file("strip.png", "image/png", picture(400, 4000))
                          .archive());
    ASSERT_GT(content->pageCount(), 6);
    // The marks are made out of order, so the list below proves that it is sorted by place.
    for (const int number : {4, 1, 2}) { // counted from 0
        goTo(number);
        EXPECT_FALSE(content->hasBookmarkForCurPage());
        EXPECT_TRUE(content->addBookmarkForCurPage());
    }
    const auto marks = bookmarksForBook(book->bookId, ByPlace);
    ASSERT_EQ(marks.size(), 3);
    for (const int number : {1, 2, 4}) {
        // The sorted marks belong to pages 1, 2 and 4, so min(number, 3) - 1 gives the indexes 0,
        // 1 and 2.
        const Ref<ZQBookMark> mark = marks[std::min(number, 3) - 1];
        EXPECT_EQ(content->pageNumForBookmark(*mark), number + 1);
        const auto fromCloud = ZQBookMark::bookMarkWithCloudDictionary(mark->toCloudDictionary());
        // The marks on a strip must stay apart in the cloud's format too, or each would lead to
        // the same page.
        EXPECT_EQ(fromCloud->elementEndIndex, mark->elementEndIndex);
        content->gotoPageWithBookmark(fromCloud);
        settle();
        EXPECT_EQ(shown(), Place(0, number));
    }
    // The loop ended on page 4, so it is this page's mark that goes, and the other two stay.
    EXPECT_TRUE(content->removeBookmarkForCurPage());
    EXPECT_FALSE(content->hasBookmarkForCurPage());
    EXPECT_EQ(bookmarksForBook(book->bookId, ByPlace).size(), 2);

    // Earlier versions have one for the whole strip, at its beginning.
    const auto early = ZQBookMark::bookMarkWithCloudDictionary(
        {{"characterIndex", marks.first()->elementStartIndex}, {"markInfo", ""}});
    // The dictionary names no book, so the mark is given one before the jump.
    early->bookId = book->bookId;
    content->gotoPageWithBookmark(early);
    settle();
    EXPECT_EQ(shown(), Place(0, 0));
}

TEST_F(PageMarks, ABookmarksTextIsKeptInSimplifiedCharacters) {
    read("book.epub", engine::test::EpubBuilder().page("a.xhtml", "<p>讀書</p>").archive());
    ZQGlobal::setIsBig5EncodingEnabled(true);
    content->addBookmarkForCurPage();
    ZQGlobal::setIsBig5EncodingEnabled(false);
    // The page and the switch are both traditional, yet the stored text is simplified, so it
    // doesn't depend on the setting.
    EXPECT_EQ(bookmarksForBook(book->bookId, ByPlace).first()->text.trimmed(), "读书");
}

TEST_F(PageMarks, APassageLiesOnEveryPageThatItTouches) {
    read();
    goTo(3);
    // Both ends belong to the page. If it runs from 100 to 199, a bookmark at 199 is on it and one
    // at 99 isn't. A note from 95 to 100 touches it, and one from 95 to 99 doesn't.
    const int first = page().startElementIndex, last = page().endElementIndex;
    const struct {
        ZQBookMark::Type type;
        int chapter, start, end;
        bool isThere;
    } cases[] = {
        {ZQBookMark::Bookmark, 1, last, 0, true},           {ZQBookMark::Bookmark, 1, first - 1, last, false},
        {ZQBookMark::Bookmark, 2, first, 0, false},         {ZQBookMark::Note, 1, first - 5, first, true},
        {ZQBookMark::Note, 1, first - 5, last + 5, true},   {ZQBookMark::Note, 1, last + 1, last + 5, false},
        {ZQBookMark::Note, 1, first - 5, first - 1, false},
    };
    for (const auto& each : cases) {
        const auto passage = mark({each.chapter, each.start});
        passage->type = each.type;
        passage->elementEndIndex = each.end;
        // The difference of the pointers prints the index of the case that failed.
        EXPECT_EQ(PageBookmarks::contains(&view(), *passage), each.isThere) << &each - cases;
    }
}

TEST_F(PageMarks, PicturesThatReachTheEdgeHideTheLabelsThere) {
    read();
    // The same view goes through all the types, so labels hidden by one must come back for the
    // next: 0x4 shows the footer again, and 0x10 shows everything.
    for (const auto& [type, hidesHeader, hidesFooter] : {std::tuple(0x1, true, true),
                                                         {0x2, true, true},
                                                         {0x200, true, true},
                                                         {0x4, true, false},
                                                         {0x8, false, true},
                                                         {0x10, false, false}}) {
        page().pageType = type;
        PageLabels::hideWhatThePageCovers(view());
        EXPECT_EQ(view().chapterNameLabel->isHidden(), hidesHeader) << type;
        for (const UIView* part : std::initializer_list<UIView*>{
                 view().batteryView.get(), view().timeLabel.get(), view().pageNumLabel.get()})
            EXPECT_EQ(part->isHidden(), hidesFooter) << type;
    }
}

}
