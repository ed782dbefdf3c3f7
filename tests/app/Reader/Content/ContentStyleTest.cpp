/*
 * Changes the font size, spacing, colours and texture of an open book, and checks that the reader
 * stays at the same text and that closing it stops all work. A change of layout is followed by a
 * count of the pages, reported as "counting" and "counted", while the current page is drawn
 * without waiting for it. Tests hold the count or the drawing back, or leave out settle, to look
 * at the moments in between.
 */
#include "app/Common/ZQGlobal.h"
#include "app/ZQ50UI/Widgets/ZQHelperView.h"
#include "tests/app/Reader/Content/Reading.h"

#include <thread>

#include <QCoreApplication>
#include <QDeadlineTimer>

namespace {

struct ContentStyle : Reading {
    QImage picture() const { return view().contentImageView->image().pixels(); }
};

TEST_F(ContentStyle, ABookOpensWhereItWasWithoutWaitingForTheCount) {
    load("book.epub", epub());
    {
        // While this object lives the count can't finish, and the end of the block lets it go on.
        // The checks inside show what is known before then: the page and its text, but no numbers.
        const ZQParserOperation::BookPass countWaits;
        content->setPageStyle(styleWithCharacters(20));
        content->gotoPageWithBookmark(mark({2, 1000}));
        ASSERT_TRUE(waitUntil([&] { return PageRenderer::isPageViewLoaded(&view()); }));
        EXPECT_TRUE(hasInk(picture()));
        EXPECT_TRUE(PageBookmarks::contains(&view(), *mark({2, 1000})));
        EXPECT_EQ(view().pageNumLabel->text(), "");
        // Before the count, number() gives -1 and the page of a mark is 0, neither of which is a
        // page.
        EXPECT_EQ(number(), -1);
        EXPECT_EQ(content->pageNumForBookmark(*mark({2, 1000})), 0);
        EXPECT_EQ(listener.events.join(','), "counting,page");
    }
    settle();
    EXPECT_EQ(listener.events.last(), "counted");
    EXPECT_EQ(view().pageNumLabel->text(), QStringLiteral("%1/%2").arg(number()).arg(content->pageCount()));
    EXPECT_EQ(content->currentPageNumber(), number() - 1);
}

TEST_F(ContentStyle, ManyChangesInARowKeepThePlace) {
    read();
    goTo(6);
    const Place start = firstElement();
    const QImage before = picture();
    // The first round lets every change finish, the second piles them all up. Both end with 20
    // characters and plain spacing, the layout they began with.
    for (const bool waits : {true, false}) {
        for (const int characters : {19, 17, 14, 11, 15, 23, 26, 21, 20}) {
            content->setPerLineWordCount(characters, 20);
            content->setLinespacingStyle(characters % 2 ? 1.4 : 1);
            EXPECT_TRUE(view().contentImageView->image()) << "the page is never empty";
            if (!waits) continue;
            settle();
            EXPECT_TRUE(PageBookmarks::contains(&view(), *mark(start))) << characters;
            // Only 20 characters give the first picture again. A place that drifted a little with
            // each change would show up here.
            EXPECT_EQ(picture() == before, characters == 20);
            EXPECT_EQ(saved(), firstElement());
        }
        listener.events.clear();
        settle();
        EXPECT_EQ(firstElement(), start);
        // In the second round the changes overtake one another, so only the last one is counted to
        // its end. In the first, everything was finished before the events were cleared.
        EXPECT_EQ(listener.events.count("counted"), waits ? 0 : 1);
    }
}

TEST_F(ContentStyle, AChangeKeepsThePageTurnedToAndTheJumpUnderWay) {
    read();
    content->gotoPageWithBookmark(mark({1, 1000}));
    settle();
    turn(NextSide);
    const Place turnedTo = firstElement();
    content->setPerLineWordCount(10, 20);
    settle();
    // The place to keep is that of the page turned to, not the mark of the jump before it.
    EXPECT_TRUE(PageBookmarks::contains(&view(), *mark(turnedTo)));

    content->gotoPageWithOutline(entry(1));
    // The jump isn't finished yet, and the new layout must carry it on to the page that the entry
    // has there.
    content->setPerLineWordCount(15, 20);
    settle();
    EXPECT_EQ(shown(), Place(1, entry(1)->pageIndex));
}

TEST_F(ContentStyle, ColoursAndTexturesChangeWithoutALayout) {
    read();
    goTo(3);
    const Ref<ZQPageView> shown = &view();
    listener.events.clear();
    const auto allShow = [&](const QColor& color) {
        const auto views = content->loadedPageViews();
        // The neighbours have to change as well, or a turn would bring up a page in the old
        // colour.
        return views.size() == 3 && std::ranges::all_of(views, [&](const auto& view) {
                   const UIImage image = view->contentImageView->image();
                   return image && image.pixels().pixelColor(0, 0) == color;
               });
    };
    content->setBackgroundColor(Qt::blue, Qt::white);
    // The old picture stays until the new one is drawn, so the page never goes blank.
    EXPECT_TRUE(view().contentImageView->image());
    EXPECT_TRUE(waitUntil([&] { return allShow(Qt::blue); }));

    content->setPageBackgroundImage(UIImage::imageWithData(QByteArray::fromStdString(Books::picture(8, 8))));
    EXPECT_EQ(content->pageBackgroundImage().size(), QSizeF(400, 600));
    content->setBackgroundColor(Qt::green, Qt::black);
    // The corner is red from the texture: the green set after it must not cover it.
    EXPECT_TRUE(waitUntil([&] { return allShow(Qt::red); }));
    EXPECT_EQ(shown, &view());
    EXPECT_FALSE(listener.events.contains("counting"));
}

TEST_F(ContentStyle, NothingStartsAfterClosing) {
    const auto isIdle = [] {
        return ZQRenderOperation::isAllFinished() && ZQParserOperation::isAllFinished();
    };
    read();
    goTo(3);
    const Place position = saved();
    listener.events.clear();
    // Drawn, but not handed over yet.
    content->setBackgroundColor(Qt::blue, Qt::white);
    // Yielding lets the other threads finish but runs no events here, so the blue pictures are
    // ready and still undelivered when the kernel is stopped.
    while (!isIdle())
        std::this_thread::yield();
    listener.events.clear();
    content->stopUsingKernel();

    // With the queue paused, drawing that one of these calls started could not finish unnoticed,
    // and isIdle would tell.
    ZQRenderOperation::pauseQueue();
    content->contentView()->scrollToNextPage(false);
    content->setPerLineWordCount(12, 20);
    content->gotoPageWithBookmark(mark({2, 0}));
    content->reloadPageViews();
    QCoreApplication::processEvents();
    EXPECT_TRUE(isIdle());
    ZQRenderOperation::resumeQueue();
    // The blue picture that was waiting must be dropped and not shown after the close.
    EXPECT_NE(picture().pixelColor(0, 0), Qt::blue);
    EXPECT_EQ(listener.events, QStringList());
    EXPECT_EQ(saved(), position);

    const QPointer<ZQKernel> kernel = content->kernel();
    leave();
    // The pointer turns null once the kernel is destroyed, so this fails if some task still holds
    // on to it.
    EXPECT_TRUE(waitUntil([&] { return !kernel; }));
}

TEST_F(ContentStyle, ReadersThatGoAtAnyMomentLeaveNothingBehind) {
    for (int i = 0; i < 10; ++i) {
        load("book.epub", epub(200));
        content->setPageStyle(styleWithCharacters(10 + i));
        content->gotoPageWithOutline(entry(1));
        // The reader is left after 0, 2, 4 and up to 18 milliseconds, to catch loading, layout and
        // drawing at different stages.
        for (const QDeadlineTimer moment(i * 2); !moment.hasExpired();)
            QCoreApplication::processEvents();
        const QPointer<ZQKernel> kernel = content->kernel();
        leave();
        ASSERT_TRUE(waitUntil([&] { return !kernel; }));
    }
}

TEST_F(ContentStyle, WhatIsNoBookShowsNothing) {
    // One file has a known ending and broken content, the other an unknown ending. Every call must
    // be harmless without a page.
    for (const char* name : {"broken.epub", "unknown.doc"}) {
        load(name, "no book");
        content->setPageStyle(styleWithCharacters(20));
        content->setFont("none.ttf");
        content->setBackgroundColor(Qt::blue, Qt::white);
        content->gotoProgress(0.5);
        content->scrollToNextPage(false);
        content->scrollToPreviousPage(false);
        EXPECT_FALSE(content->addBookmarkForCurPage());
        EXPECT_FALSE(content->contentView()->curContentPageView());
        EXPECT_EQ(content->supportedInterfaceOrientations(), MaskPortrait);
    }
}

TEST_F(ContentStyle, TheGuideToCoveredAnswersShowsOnce) {
    ZQGlobal::setHasShowAnswerGuideView(false);
    const std::string quiz = "<p class='TagBoxP'><span class='AnsTag'>Answer:</span> forty-two</p>";
    read("book.epub", engine::test::EpubBuilder()
                          .page("a.xhtml", "<p>A</p>")
                          .page("b.xhtml", quiz)
                          .page("c.xhtml", quiz)
                          .archive());
    // The count is taken before each turn: none on the page without an answer, one on the first
    // quiz, and no second one on the next quiz.
    for (const int guides : {0, 1, 1}) {
        EXPECT_EQ(
            std::ranges::count_if(content->view()->subviews(),
                                  [](const auto& view) { return qobject_cast<ZQHelperView*>(view.get()); }),
            guides);
        turn(NextSide);
    }
}

}
