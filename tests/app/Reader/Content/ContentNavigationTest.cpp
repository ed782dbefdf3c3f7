/*
 * Turns pages and jumps through books built in memory, and checks that the shown page, its labels,
 * the saved place and the events sent to the listener agree. Jumps and turns finish later on the
 * main loop, so most checks follow settle, while those that come before it test what must hold at
 * once. Two ways of counting meet here: goTo and currentPageNumber start at 0, number and the page
 * label at 1. A Place joins a chapter with an element or a page inside it, depending on which
 * helper gave it.
 */
#include "app/Common/ZQGlobal.h"
#include "app/Reader/Ending/ZQEndingPageView.h"
#include "app/Services/Plans/ZQTrainingInfo.h"
#include "platform/core/NotificationCenter.h"
#include "tests/app/Reader/Content/Reading.h"

#include <QCoreApplication>

namespace {

struct ContentNavigation : Reading {
    // Turns through the whole book and back, one page at a time. With 7 pages the label runs from
    // 1/7 to 7/7, and the seventh turn finds no page and only brings the message. The way back
    // therefore starts on page 7 again. It suits only books without an ending page, since that
    // would take up one turn of its own.
    void walkThrough() {
        const int total = content->pageCount();
        ASSERT_GT(total, 6);
        for (int i = 1; i <= total; ++i) {
            ASSERT_EQ(view().pageNumLabel->text(), QStringLiteral("%1/%2").arg(i).arg(total));
            EXPECT_EQ(saved(), firstElement());
            EXPECT_EQ(content->currentPageNumber(), i - 1);
            EXPECT_EQ(book->currentChapterNo(), shown().first);
            // At most the current page and its two neighbours are held, however long the book is.
            EXPECT_LE(content->loadedPageViews().size(), 3);
            EXPECT_EQ(message(), "");
            turn(NextSide);
        }
        EXPECT_EQ(message(), "已到达最后一页");
        for (int i = total; i >= 1; --i) {
            ASSERT_EQ(number(), i);
            // The event may come only from the turn that is tried on page 1, after the last pass
            // of this check.
            EXPECT_FALSE(listener.events.contains("first"));
            turn(PrevSide);
        }
        EXPECT_EQ(listener.events.last(), "first");
        EXPECT_EQ(message(), "已到达第一页");
    }
};

TEST_F(ContentNavigation, AnImportedEpubIsReadToItsEndAndBack) {
    // An imported book has no ending page, so the turn after its last page gives the message that
    // walkThrough expects.
    book->imported = 1;
    read();
    walkThrough();
}

TEST_F(ContentNavigation, ATextIsReadToItsEndAndBack) {
    book->importType = ZQEBook::Txt;
    read("book.txt", text());
    walkThrough();
    EXPECT_TRUE(listener.events.contains("last"));
}

TEST_F(ContentNavigation, ChaptersThatCannotBeShownSaySoAndAreTurnedPast) {
    std::string cells, boxes;
    // Five thousand cells in one row and five thousand padded boxes on one spot are meant to be
    // more than layout and drawing can take.
    for (int i = 0; i < 5000; ++i) {
        cells += "<td>a</td>";
        boxes +=
            "<p style='position:absolute;top:0;padding:999px;background-color:red'><img src='a.png'/></p>";
    }
    read("book.epub", engine::test::EpubBuilder()
                          .page("empty.xhtml", "")
                          .page("layout.xhtml", "<table><tr>" + cells + "</tr></table>")
                          .page("drawing.xhtml", boxes)
                          .page("last.xhtml", paragraphs(1))
                          .archive());
    const auto pictureOf = [&](int chapter) {
        return content->kernel()->imageOfPageNumber(0, -1, chapter, nullptr, {});
    };
    EXPECT_FALSE(hasInk(pictureOf(0)));
    EXPECT_TRUE(hasInk(pictureOf(1)));
    // The two chapters have nothing in common, so equal pictures mean that both show the same
    // notice in place of their content.
    EXPECT_EQ(pictureOf(2), pictureOf(1));
    pictureOf(1).save(QCoreApplication::applicationDirPath() + "/reader-failed-chapter.png");
    for (int chapter = 1; chapter <= 3; ++chapter) {
        turn(NextSide);
        // Each turn reaches the next chapter, so an empty or failed chapter takes up exactly one
        // page.
        EXPECT_EQ(shown(), Place(chapter, 0));
    }
}

// The package and the contents of a trial name all chapters of the book.
TEST_F(ContentNavigation, ChaptersThatATrialDoesNotHaveHaveNoPages) {
    engine::test::EpubBuilder whole;
    std::string contents;
    for (const std::string name : {"one", "gone", "two", "locked", "contents"}) {
        whole.page(name + ".xhtml", paragraphs(40));
        contents += "<navPoint><navLabel><text>" + name + "</text></navLabel><content src='" + name +
                    ".xhtml'/></navPoint>";
    }
    engine::test::ZipWriter trial;
    // The list of chapters and the contents still name all five, but the bytes of two of them are
    // left out.
    for (const auto& [name, bytes] : whole.navigation(contents).files())
        if (!name.ends_with("gone.xhtml") && !name.ends_with("locked.xhtml")) trial.add(name, bytes);
    const std::string file = trial.finish();
    book->type = ZQEBook::Trial;
    read("trial.epub", file);
    ASSERT_EQ(content->kernel()->outlines().size(), 3);
    // chapter() counts only the chapters that are there: one, two and contents are 0, 1 and 2.
    EXPECT_EQ(content->pageCount(), chapter(0)->pageCount + chapter(1)->pageCount + chapter(2)->pageCount);

    goTo(content->pageCount() - 1);
    const Place end = shown(), place = saved();
    // A place keeps the numbering of the whole book, in which the last chapter is 4 although the
    // trial has only three.
    EXPECT_EQ(end.first, 4);
    turn(NextSide);
    EXPECT_TRUE(content->isCurrentEndingPageView());
    turn(PrevSide);
    EXPECT_EQ(shown(), end);
    content->gotoPageWithOutline(entry(3));
    settle();
    EXPECT_TRUE(content->isCurrentEndingPageView());
    // The ending page isn't a place in the text, so arriving there must leave the saved place
    // alone.
    EXPECT_EQ(saved(), place);

    goTo(0);
    content->gotoPageWithBookmark(mark({3, 7})); // left there by the whole book on another device
    settle();
    // Chapter 3 is locked, so the mark leads to the last page before the gap. That page is in
    // chapter 2 of the whole book, which is chapter(1) here.
    EXPECT_EQ(shown(), Place(2, chapter(1)->pageCount - 1));

    book->type = ZQEBook::Bought;
    // The same bytes are now read as a bought book, where the two missing chapters keep their
    // entries.
    load("damaged.epub", file);
    content->setPageStyle(styleWithCharacters(20));
    EXPECT_EQ(content->kernel()->outlines().size(), 5); // what is missing there is damage
    content->gotoPageWithBookmark(mark({9, 7}));
    settle();
    // A mark beyond the last chapter leads to the last page of the book.
    EXPECT_EQ(shown(), end);
}

TEST_F(ContentNavigation, ATurnIsSavedBeforeTheMainLoopRunsAgain) {
    read();
    goTo(2);
    // endElementIndex belongs to the page itself, so the next page begins one element later.
    const int next = page().endElementIndex + 1;
    content->scrollToNextPage(false);
    // There is no settle before this check on purpose: an app that is closed right after the turn
    // must not lose it.
    EXPECT_EQ(saved(), Place(1, next));
}

TEST_F(ContentNavigation, TurnsFasterThanPagesAreDrawnEndOnADrawnPage) {
    read();
    goTo(1);
    // The turns start on page 0 of chapter 1, so six of them need a page with index 6 in the same
    // chapter.
    ASSERT_GT(chapter(1)->pageCount, 6);
    for (int i = 0; i < 6; ++i)
        content->scrollToNextPage(false);
    settle();
    EXPECT_EQ(shown(), Place(1, 6));
    EXPECT_EQ(saved(), firstElement());
    EXPECT_EQ(content->loadedPageViews().size(), 3);
}

TEST_F(ContentNavigation, ABookOfTheStoreHasAnEndingPage) {
    read();
    content->gotoProgress(1);
    settle();
    turn(NextSide);
    ASSERT_TRUE(content->isCurrentEndingPageView());
    // The view is kept to show below that a new layout leaves this very ending page in place.
    const Ref<UIView> ending = content->contentView()->curContentPageView();
    EXPECT_EQ(ending->className(), "ZQEndingPageView");
    EXPECT_EQ(message(), "");
    turn(NextSide);
    EXPECT_EQ(listener.events.last(), "last");
    EXPECT_EQ(message(), "已到达最后一页");

    content->setPerLineWordCount(12, 20);
    settle();
    EXPECT_EQ(content->contentView()->curContentPageView(), ending.get());
    turn(PrevSide);
    // The new layout has changed the count, and the way back from the ending leads to the last
    // page by that new count.
    EXPECT_EQ(number(), content->pageCount());
}

// In a trial, an entry without its chapter opens the ending page and leaves the saved place alone.
// Once the book counts as imported, the same jump does nothing, even though its type is still
// Trial.
TEST_F(ContentNavigation, AChapterThatATrialLeavesOutLeadsToItsEnding) {
    book->type = ZQEBook::Trial;
    read();
    goTo(3);
    const Place position = saved();
    content->gotoPageWithOutline(entry(3));
    settle();
    EXPECT_TRUE(qobject_cast<ZQTrialEndingPageView*>(content->contentView()->curContentPageView()));
    EXPECT_EQ(saved(), position);
    turn(PrevSide);
    EXPECT_EQ(number(), content->pageCount());

    book->imported = 1;
    goTo(0);
    content->gotoPageWithOutline(entry(3));
    EXPECT_EQ(number(), 1);
}

TEST_F(ContentNavigation, AChapterThatABookLacksWithoutBeingATrialIsNotForSale) {
    book->type = ZQEBook::Bought;
    read();
    goTo(3);
    content->gotoPageWithOutline(entry(3));
    EXPECT_EQ(message(), "书中缺少这一章");
    EXPECT_EQ(number(), 4);
}

TEST_F(ContentNavigation, NumbersAndFractionsFindTheirPages) {
    read();
    const int total = content->pageCount();
    // Numbers outside the book, here total and -1, lead to the first page and not to the nearest
    // one.
    for (const auto& [asked, found] : {std::pair(3, 4), {total - 1, total}, {total, 1}, {-1, 1}}) {
        goTo(asked);
        EXPECT_EQ(number(), found) << asked;
        EXPECT_EQ(content->pageNumForBookmark(*content->curReadBookmark()), found);
    }
    // A fraction is measured over the steps between pages, total - 1 of them. With 10 pages, 0.5
    // gives 9 / 2 = 4 steps, which is page 5.
    for (const auto& [fraction, found] : {std::pair(1.0, total), {0.5, (total - 1) / 2 + 1}, {0.0, 1}}) {
        content->gotoProgress(fraction);
        settle();
        EXPECT_EQ(number(), found) << fraction;
    }
    // Pages count from 1 here, so 0 says that the place has no page.
    EXPECT_EQ(content->pageNumForPlace({3, 0}), 0);
}

TEST_F(ContentNavigation, EntriesOfTheContentsLeadToTheirPagesAndNameThem) {
    read();
    EXPECT_EQ(view().chapterNameLabel->text(), "");
    content->gotoPageWithOutline(entry(1));
    settle();
    // The entry must lie inside its chapter and not on the first page, or the page before it could
    // not belong to entry 0 in the same text.
    ASSERT_GT(page().pageNumber, 1);
    EXPECT_TRUE(content->kernel()->getContentByPage(page()).contains("Middle"));
    EXPECT_EQ(content->chapterForPageView(&view()), entry(1));
    EXPECT_EQ(content->chapterContainsPageNum(number() - 1), entry(1));
    // chapterContainsPageNum counts from 0: number() - 1 is the page on the screen and number() -
    // 2 the one before it.
    EXPECT_EQ(content->chapterContainsPageNum(number() - 2), entry(0));
    EXPECT_EQ(content->chapterContainsPageNum(content->pageCount() - 1), entry(2));
    // On the page where a chapter begins the label has the name of the book, and from the next
    // page on that of the chapter.
    EXPECT_EQ(view().chapterNameLabel->text(), "The book");

    const Ref<ZQPageView> there = &view();
    content->gotoPageWithOutline(entry(1));
    // A jump to the page that is already shown must not replace its view.
    EXPECT_EQ(there, &view());
    turn(NextSide);
    EXPECT_EQ(view().chapterNameLabel->text(), "Middle");
    content->gotoPageWithOutline(entry(2));
    settle();
    EXPECT_EQ(shown(), Place(2, 0));
    EXPECT_EQ(view().chapterNameLabel->text(), "The book");
}

// As converters cut them: the second file begins inside the first chapter. The contents aren't in order.
TEST_F(ContentNavigation, PagesBearTheChapterThatTheyBelongTo) {
    std::string contents;
    for (const auto& [title, target] : {std::pair("One", "a.xhtml"),
                                        {"Two", "b.xhtml#two"},
                                        {"Nowhere", "elsewhere.xhtml"},
                                        {"Copyright", "c.xhtml"},
                                        {"Title", "title.xhtml"}})
        contents += std::string("<navPoint><navLabel><text>") + title + "</text></navLabel><content src='" +
                    target + "'/></navPoint>";
    read("book.epub",
         engine::test::EpubBuilder()
             .page("title.xhtml", "<p>Title</p>")
             .page("a.xhtml", paragraphs(40))
             .page("b.xhtml", paragraphs(40) + "<h1 id='two'>Two</h1>" + paragraphs(40))
             .page("c.xhtml", "<p>All rights</p>")
             .file("elsewhere.xhtml", "application/xhtml+xml", "<html><body><p>No page</p></body></html>")
             .navigation(contents)
             .archive());
    QStringList names;
    for (int number = 0; number < content->pageCount(); ++number) {
        goTo(number);
        const QString name = content->chapterForPageView(&view())->text;
        EXPECT_EQ(content->chapterContainsPageNum(number)->text, name);
        // A name is added only when it changes, so a chapter whose pages were split up by another
        // would appear twice.
        if (names.isEmpty() || names.last() != name) names << name;
        // This is the first page of b.xhtml, which still belongs to One. No chapter begins on it,
        // so its label has the chapter's name and not the book's.
        if (name == "One" && page().pageNumber == 0 && shown().first == 2) {
            EXPECT_EQ(view().chapterNameLabel->text(), "One");
            content->addBookmarkForCurPage();
        }
    }
    EXPECT_EQ(names, QStringList({"Title", "One", "Two", "Copyright"}));
    EXPECT_EQ(ZQBookMarkDatabaseManager::bookmarksForBook(book->bookId, ZQBookMarkDatabaseManager::ByPlace)
                  .value(0)
                  ->chapterName,
              "One");
    EXPECT_EQ(content->kernel()->chapters().size(), 4);
    const BookPages pages(content->kernel());
    EXPECT_EQ(pages.entryNameAt(*chapter(2), 0), "One"); // as for search results
    EXPECT_EQ(pages.entryNameAt(*chapter(2), chapter(2)->elementCount - 1), "Two");
    const Ref<ZQOutline> two = content->kernel()->chapters().value(1);
    EXPECT_EQ(pages.entryNameAt(*chapter(2), two->elementIndex - 1), "One"); // on the same page
    EXPECT_EQ(pages.entryNameAt(*chapter(2), two->elementIndex), "Two");
}

TEST_F(ContentNavigation, ASectionBeginsBelowTheNameOfItsChapter) {
    read();
    // One level down, the entry is a section of One, so its first page is headed by One and not by
    // the book's name.
    entry(1)->level = 1;
    content->gotoPageWithOutline(entry(1));
    settle();
    EXPECT_EQ(view().chapterNameLabel->text(), "One");
}

TEST_F(ContentNavigation, TheNameAboveAPageIsInTheCharactersThatAreChosen) {
    book->name = "读书";
    // The switch is global, so it is on before the page is made and off again before the test
    // ends.
    ZQGlobal::setIsBig5EncodingEnabled(true);
    read();
    content->gotoPageWithOutline(entry(2));
    settle();
    ZQGlobal::setIsBig5EncodingEnabled(false);
    EXPECT_EQ(view().chapterNameLabel->text(), "讀書");
}

TEST_F(ContentNavigation, MarksLeadToTheirPages) {
    read();
    NotificationCenter::shared().post(NOTIFICATION_JUMP_WITH_BOOKMARK, nullptr,
                                      {{"jumpto", QVariant::fromValue(mark({2, 1000}))}});
    settle();
    EXPECT_TRUE(PageBookmarks::contains(&view(), *mark({2, 1000})));

    const Ref<ZQPageView> there = &view();
    // Neither the mark that is already in sight nor one in a chapter that doesn't exist replaces
    // the view. With false as the second argument, even the same mark gets a new one.
    content->gotoPageWithBookmark(mark({2, 1000}));
    content->gotoPageWithBookmark(mark({7, 0}));
    EXPECT_EQ(there, &view());
    content->gotoPageWithBookmark(mark({2, 1000}), false);
    EXPECT_NE(there, &view());
}

TEST_F(ContentNavigation, AJumpOutOfATrainingsRangeComesBack) {
    struct WithoutTheLastChapter : ZQTrainingInfo {
        // Only chapters 0 and 1 are in the plan. Entry 1 lies inside it, and the jump to entry 2,
        // in chapter 2, has to end on entry 1's page again.
        bool isInPlan(int chapterIndex, int, int, bool) override { return chapterIndex < 2; }
        void calcStartAndEndPageIndex(int) override {}
        bool isOutEndLimited() const override { return true; }
        bool showTodayTrainingCelebrate() override { return true; }
        void stopTTS() override {}
        void buyTrainingBook() override {}
    };
    const auto training = make<WithoutTheLastChapter>();
    book->isReadPlanTraining = true;
    read();
    content->contentView()->setTrainingInfo(training.get());
    content->contentView()->setCalcTrainingLimited(true);
    for (const int index : {1, 2}) {
        content->gotoPageWithOutline(entry(index));
        settle();
        EXPECT_EQ(shown(), Place(1, entry(1)->pageIndex));
        // The saved place has to come back too, or the next opening would start outside the range.
        EXPECT_EQ(saved(), firstElement());
    }
}

TEST_F(ContentNavigation, OnlyTheLastOfSeveralJumpsCounts) {
    read();
    // Opening the book has sent events of its own, which would spoil the exact list at the end.
    listener.events.clear();
    content->gotoPageNumber(5);
    content->gotoPageWithOutline(entry(1));
    content->gotoPageWithOutline(entry(2));
    EXPECT_EQ(content->loadedPageViews().size(), 1); // the neighbours wait
    settle();
    EXPECT_EQ(saved(), firstElement());
    EXPECT_EQ(shown(), Place(2, 0));
    // One event for three jumps: the two that were overtaken are never reported as pages.
    EXPECT_EQ(listener.events, QStringList{"page"});
}

TEST_F(ContentNavigation, AnEmptyChapterIsAPageLikeAnyOther) {
    book->imported = 1;
    read("book.epub", engine::test::EpubBuilder()
                          .page("a.xhtml", "<p>A</p>")
                          .page("b.xhtml", "")
                          .page("c.xhtml", "<p>C</p>")
                          .archive());
    turn(NextSide);
    // A chapter without elements is still saved as a place, with element 0.
    EXPECT_EQ(saved(), Place(1, 0));
    turn(NextSide);
    EXPECT_EQ(view().pageNumLabel->text(), "3/3");
}

}
