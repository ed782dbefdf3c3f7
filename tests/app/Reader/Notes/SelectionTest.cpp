/*
 * Tests what a reader does with selected text: copying, underlining, writing notes, looking words
 * up and reporting errors, by finger and by keys. Gestures and questions come from BookAndPen, and
 * a test usually compares three things: the selection held by the shared handler, the notes in the
 * database and the marks on the page. Pages passed to gotoPageNumber count from 0, while number()
 * counts from 1. Fixed points such as {330, 600} are places where a tap turns to the next page,
 * unless something open takes the tap first.
 */
#include "app/Reader/Notes/ZQWriteNoteViewController.h"
#include "app/ZQ50UI/Popup/UncoverPages.h"
#include "platform/ui/text/UIPasteboard.h"
#include "standin/StandIn.h"
#include "standin/core/World.h"
#include "standin/users/People.h"
#include "tests/app/Reader/Notes/BookAndPen.h"
#include "tests/app/support/SignIn.h"

namespace {
using Selection = BookAndPen;
// Holds one long scenario that runs for both book formats, since their text goes through different
// files but has to keep its notes alike.
struct Marking : BookAndPen {
    void markAndFindAgain(const std::string& file);
};
}

// The first life makes three marks in three ways and lays the page out anew. The second opens the
// stored book and checks that the marks are drawn, can be found in the list and can be deleted.
void Marking::markAndFindAgain(const std::string& file) {
    life([&] {
        readAgain(file);
        longPress(placeOf("月亮"));
        tap("复制");
        EXPECT_EQ(UIPasteboard::string(), "月亮");
        EXPECT_EQ(hud(), "已复制到剪贴板");

        longPress(placeOf("月亮"));
        tap("划线");
        // The colour matters later: the second life looks for blue pixels below this word.
        tap("蓝色");
        writeNote("家乡", "想家了");
        // The drag ends on the centre of 了, the first character of the last words, so the passage
        // closes with 了 and leaves the comma out.
        pressAndDrag(placeOf("船上"), {placeOf("人都"), placeOf("了，只")});
        dontSee("划线");
        EXPECT_EQ(clicks("longPressAndDrag").size(), 1);
        // The order is that of the places in the book, not of the writing: 家乡 was marked before
        // the drag but stands last.
        EXPECT_EQ(noteTexts(), QStringList({"月亮|", "船上的人都睡了|", "家乡|想家了"}));

        // Other line lengths move the words about the page. The marks have to follow their
        // elements and not their old rectangles.
        content().setPerLineWordCount(13, 17);
        settle();
        EXPECT_EQ(underlined(), QStringList({"月亮", "船上的人都睡了", "家乡"}));
    });
    life([&] {
        readAgain(file);
        EXPECT_EQ(underlined(), QStringList({"月亮", "船上的人都睡了", "家乡"}));
        const QRectF word = page().notes.first()->rects.first();
        // Looks 4 below the word's lower edge, where its line is drawn. Much blue and little red
        // shows that the chosen colour was stored too.
        EXPECT_GT(colorAt({word.center().x(), std::trunc(word.bottom()) + 4}).blue(), 200);
        EXPECT_LT(colorAt({word.center().x(), std::trunc(word.bottom()) + 4}).red(), 100);

        swipe(leftwards); // a page with notes turns, and takes taps
        EXPECT_EQ(number(), 2);
        tapBarButton(bottom().categoryBtn);
        tap("笔记");
        longPress("月亮");
        tap("删除");
        // The list was opened from page 2, so page 1 afterwards shows that the tap on the note led
        // to its place.
        tap("想家了");
        EXPECT_EQ(number(), 1);
        EXPECT_EQ(underlined(), QStringList({"船上的人都睡了", "家乡"}));
        // A last tap makes sure that the page still turns after the list, the deletion and the
        // jump.
        tap({330, 600});
        EXPECT_EQ(number(), 2);
    });
}

TEST_F(Marking, NotesInAnEpubStayOnTheirWords) { markAndFindAgain("book.epub"); }
TEST_F(Marking, NotesInATextStayOnTheirWords) { markAndFindAgain("book.txt"); }

TEST_F(Selection, IsCopiedAndLeftByKeysAndThenTheBookToo) {
    readAgain("book.epub");
    longPress(placeOf("月亮"));
    EXPECT_TRUE(press(Qt::Key_C, Qt::ControlModifier));
    EXPECT_EQ(UIPasteboard::string(), "月亮");
    press(Qt::Key_Escape);
    settle();
    dontSee("复制");
    EXPECT_TRUE(ZQSelectionHandlerMaster::shared().selectedPassage().isEmpty());

    // The first round underlines a fresh selection, the second taps the underline that is now
    // there. Both bring up the colours, and Escape has to close them either way.
    for (const bool isNew : {true, false}) {
        isNew ? longPress(placeOf("月亮")) : tap(placeOf("月亮"));
        if (isNew) tap("划线");
        see("蓝色");
        press(Qt::Key_Escape);
        settle();
        dontSee("蓝色");
    }
    // Escape takes away one layer at a time: first the controls that this tap has brought, then
    // the book itself, after which one controller is left.
    tap(middle);
    press(Qt::Key_Escape);
    settle();
    EXPECT_TRUE(reader->controls->isHidden());
    press(Qt::Key_Escape);
    settle();
    EXPECT_EQ(navigation()->viewControllers().size(), 1);
}

TEST_F(Selection, IsMadeByKeysToo) {
    readAgain("book.epub");
    // Sends one key with Shift and returns the selection as it is then. The selection lives in the
    // shared handler, so each call continues from the one before.
    const auto selectedAfter = [](int key) {
        press(key, Qt::ShiftModifier);
        settle();
        return selection().selectedPassage().text;
    };
    // The three presses happen in the order written, because variables of one declaration are
    // initialised from left to right. The checks below compare each state with the one before it.
    const QString word = selectedAfter(Qt::Key_Right), longer = selectedAfter(Qt::Key_Right),
                  lines = selectedAfter(Qt::Key_Down);
    EXPECT_FALSE(word.isEmpty());
    EXPECT_EQ(longer.size(), word.size() + 1);
    EXPECT_TRUE(longer.startsWith(word));
    EXPECT_GT(lines.size(), longer.size() + 5);
    EXPECT_TRUE(lines.startsWith(longer));
    press(Qt::Key_Tab);
    see("划线");
    // The menu is open now, and Shift with an arrow must still change the selection instead of
    // moving through the menu.
    EXPECT_EQ(selectedAfter(Qt::Key_Left).size(), lines.size() - 1);
    EXPECT_EQ(number(), 1);
    press(Qt::Key_Return);
    settle();
    for (const int key : {Qt::Key_Right, Qt::Key_Right, Qt::Key_Return}) // past 复制
        press(key);
    EXPECT_EQ(notes().size(), 1);
}

TEST_F(Selection, AHandleTakesTheSelectionOntoTheNextPageButNoFurther) {
    for (const char* file : {"book.epub", "book.txt"}) {
        // Another bookId and no row id give each format a book of its own. With the first round's
        // note still there, the count of one below would fail.
        shelved->bookId = file;
        shelved->_id = 0;
        readAgain(file);
        const int lastOfFirstPage = page().endElementIndex;
        longPress(placeOf("月亮"));
        // Reaching the corner and stirring there by one point turns the page under the finger, and
        // the drag then ends in the text of page 2.
        dragHandle(selection().tagTailer, {middle, lowerRight, lowerRight - QPointF(1, 1), {200, 120}});
        EXPECT_EQ(number(), 2);
        // The same corner on page 2 turns nothing, as the selection already began a page earlier.
        dragHandle(selection().tagTailer, {middle, lowerRight, {200, 120}});
        EXPECT_EQ(number(), 2);
        tap("划线");

        ASSERT_EQ(notes().size(), 1);
        EXPECT_TRUE(notes()[0]->text.startsWith("月亮从海上"));
        // The note's end lies past the first page and before the end of the second, so it spans
        // both, and each of them has to show it.
        EXPECT_GT(notes()[0]->elementEndIndex, lastOfFirstPage);
        EXPECT_LT(notes()[0]->elementEndIndex, page().endElementIndex);
        EXPECT_EQ(page().notes.size(), 1);
        press(Qt::Key_Left);
        settle();
        EXPECT_EQ(number(), 1);
        EXPECT_EQ(page().notes.size(), 1);
        dontSee("复制");
        reader->close();
    }
}

TEST_F(Selection, ADragUnderlinesBackOntoThePageBeforeButNeverLeavesTheChapter) {
    read();
    // The first page has none before it, so dragging to its upper corner just extends the
    // selection to the chapter's title.
    pressAndDrag(placeOf("月亮"), {upperLeft});
    EXPECT_EQ(number(), 1);
    EXPECT_TRUE(notes()[0]->text.startsWith("第一章"));
    // Clears the way for the next drag, whose checks read notes()[0] and expect a single note.
    notes()[0]->markAsDelete();

    tap({330, 600});
    const int firstOfSecondPage = page().startElementIndex;
    pressAndDrag(placeOf("月亮"), {upperLeft, {100, 500}});
    EXPECT_EQ(number(), 1);
    ASSERT_EQ(notes().size(), 1);
    // The finger ended low on the first page, so the note must begin in that page's second half.
    // If page 2 began at element 400, the start would have to lie between 201 and 399.
    EXPECT_GT(notes()[0]->elementStartIndex, firstOfSecondPage / 2);
    EXPECT_LT(notes()[0]->elementStartIndex, firstOfSecondPage);
    // The drag ran backwards from the centre of 月, which therefore is the last character and 亮
    // stays outside.
    EXPECT_TRUE(notes()[0]->text.endsWith("月"));

    // The book is in its first chapter here, so the chapter's page count less one is the index of
    // its last page. The corner must not lead on into the next chapter.
    content().gotoPageNumber(page().outline->pageCount - 1);
    settle();
    const int last = number();
    pressAndDrag(placeOf("的"), {lowerRight});
    EXPECT_EQ(number(), last);
}

TEST_F(Selection, HandlesMayPassEachOtherAndATapBesideThemOnlyEndsTheSelection) {
    read();
    longPress(placeOf("月亮"));
    // The front handle is pulled past the rear one. The old rear end, 亮, becomes the beginning,
    // and 睡, where the finger stopped, the end.
    dragHandle(selection().tagHeader, {middle, placeOf("睡了")});
    EXPECT_EQ(selection().selectedPassage().text, "亮从海上升起，照着两岸的花林。船上的人都睡");
    // After the crossing the rear handle again moves the later end, while 亮 stays where it is.
    dragHandle(selection().tagTailer, {middle, placeOf("起，照")});
    EXPECT_EQ(selection().selectedPassage().text, "亮从海上升起");

    // Elsewhere a tap here turns the page. With a selection open it is used up by ending it, hence
    // still page 1.
    tap({330, 600});
    dontSee("复制");
    EXPECT_TRUE(selection().selectedPassage().isEmpty());
    EXPECT_EQ(number(), 1);
    press(Qt::Key_Right);
    settle();
    EXPECT_EQ(number(), 2);
}

TEST_F(Selection, APressWhereThereIsNoTextSavesNothing) {
    read();
    pressAndDrag({187, 660}, {{100, 660}});
    // The words begin with a space, so this is the centre of the blank before 春江. The drag of 4
    // across it touches no character.
    const QPointF blank = placeOf(" 春江");
    pressAndDrag(blank - QPointF(2, 0), {blank + QPointF(2, 0)});
    EXPECT_TRUE(notes().isEmpty());
    EXPECT_EQ(selection().status, ZQSelectionHandlerMaster::None);
}

TEST_F(Selection, ANoteIsShownEditedKeptUnderAnUnderlineAndDeleted) {
    read();
    writeNote("月亮", "很亮");
    // Underlining words that already carry a note must neither add a second mark nor empty the
    // first, so one entry with its text remains.
    underline("月亮");
    EXPECT_EQ(noteTexts(), QStringList{"月亮|很亮"});

    tap("查看笔记");
    tap("很亮");
    auto& editor = top<ZQWriteNoteViewController>();
    // The emoji takes two UTF-16 units, so the string is 1001 long although a reader sees 1000
    // characters.
    type(editor.noteView, QString(999, u'月') + "🌙");
    see("剩余1字");
    // An emptied note is not removed: its passage stays as a plain underline, and the way to view
    // a note goes.
    type(editor.noteView, "");
    tap("返回");
    EXPECT_EQ(notes()[0]->type, ZQBookMark::Underline);
    dontSee("查看笔记");
    // Turning away and back shows that the underline can still be tapped and deleted once its page
    // has been left.
    press(Qt::Key_Right);
    press(Qt::Key_Left);
    settle();

    tap(placeOf("月亮"));
    dontSee("字典");
    tap("删除");
    EXPECT_TRUE(notes().isEmpty());
    EXPECT_TRUE(page().notes.isEmpty());
    EXPECT_EQ(number(), 1);
}

TEST_F(Selection, ANoteIsSavedHoweverItsPageIsLeft) {
    read();
    longPress(placeOf("月亮"));
    tap("笔记");
    // Leaving the application is an occasion for saving, but without any text there is nothing to
    // save.
    leaveAndComeBack();
    EXPECT_TRUE(notes().isEmpty()) << "nothing has been typed";
    type("请输入笔记内容", "很");
    leaveAndComeBack();
    EXPECT_EQ(noteTexts(), QStringList{"月亮|很"});
    // No field is named, so this goes on in the one that has the focus, after 很.
    type("亮");
    uncoverPages(); // for a page from outside
    settle();
    dontSee("保存");
    EXPECT_EQ(noteTexts(), QStringList{"月亮|很亮"});
}

TEST_F(Selection, ANoteThatCannotBeSavedStaysOnItsPage) {
    read();
    Database& database = ZQDatabaseManager::getUsingDBHelper();
    // The trigger makes every insert into BookMarks fail, as a full disk would. Dropping it below
    // lets the same page save the same text.
    database.execute(
        "CREATE TRIGGER full BEFORE INSERT ON BookMarks BEGIN SELECT RAISE(FAIL, 'no room'); END");
    expectError("no room");
    writeNote("月亮", "很亮");
    see("笔记保存失败");
    tap("继续编辑");
    database.execute("DROP TRIGGER full");
    tap("保存");
    EXPECT_EQ(noteTexts(), QStringList{"月亮|很亮"});
}

TEST_F(Selection, AnErrorReportCarriesThePlaceOfItsNote) {
    read();
    // The third chapter has index 2, the chapterId that the report must carry at the end.
    content().gotoPageWithOutline(content().kernel()->chapters()[2]);
    settle();
    underline("月亮");
    tap(placeOf("月亮"));
    tap("纠错");
    see("引用部分：月亮");
    // A space and a line break count as nothing written, so the reader is asked for text instead
    // of a report being sent.
    type("请输入内容", " \n");
    tap("提交");
    EXPECT_TRUE(hud().startsWith("请您帮助我们填写纠错信息"));

    // A refused report shows the server's message, and its text has to be there again when the
    // page is opened anew.
    seller.setReply("correct", {.code = 500, .message = "稍后再试"});
    type("应为明月");
    tap("提交");
    see("稍后再试");
    tap("返回");
    tap(placeOf("月亮"));
    tap("纠错");
    see("应为明月");
    seller.clearReply("correct");
    // With the answer a second away, the second tap falls into the running request. The single row
    // in corrections below shows that it sent nothing.
    seller.server.delay = 1;
    withoutWaiting([&] {
        tap("提交");
        tap("提交");
    });
    see("纠错信息发送成功，谢谢您的帮助。");
    seeGo("引用部分：月亮");

    EXPECT_EQ(seller.world().number("SELECT count(*) FROM corrections"), 1);
    const standin::Row report = seller.world().row("SELECT * FROM corrections");
    EXPECT_EQ(report.text("content") + "|" + report.text("correctContent"), "月亮|应为明月");
    EXPECT_EQ(report.number("chapterId"), 2);
    EXPECT_EQ(report.number("startIndex"), notes()[0]->elementStartIndex);
    EXPECT_EQ(report.number("endIndex"), notes()[0]->elementEndIndex);
}

TEST_F(Selection, AnErrorReportIsClosedWithItsBookForTheNextUser) {
    readAs(standin::People::lin);
    underline("月亮");
    tap(placeOf("月亮"));
    tap("纠错");
    type("请输入内容", "应为明月");
    // Without a session the server no longer knows lin, so sending the report brings up the
    // sign-in page. Somebody else signs in there, and neither the report nor the book may stay
    // open for him.
    seller.world().run("DELETE FROM sessions");
    tap("提交");
    signInOverThePage(standin::People::zhou);
    dontSee("引用部分：月亮");
    EXPECT_EQ(navigation()->viewControllers().size(), 1);
    EXPECT_FALSE(navigation()->presentedViewController());
}

TEST_F(Selection, AnImportedBookHasADictionaryButNoErrorReports) {
    readAgain("book.txt");
    longPress(placeOf("月亮"));
    dontSee("纠错");
    tap("字典");
    // The entry appears some time after the page, so the test waits for the text before comparing
    // it.
    waitUntil([] { return !first<UITextView>().text().isEmpty(); });
    EXPECT_TRUE(first<UITextView>().text().startsWith("月  yuè\nmoon; month"));
    tap("完成");
    tap({330, 600});
    EXPECT_EQ(number(), 2);
}

TEST_F(Selection, AHitOverTwoPagesIsMarkedOnEachAndOutlastsTaps) {
    read();
    const auto hit = make<ZQBookInnerSearchResult>();
    hit->outline = page().outline;
    // Eight elements from 3 before the page's last: if the page ends at 100, the hit covers 97 to
    // 100 here and 101 to 104 on the next page.
    hit->keywordRange = {page().endElementIndex - 3, 8};
    hit->highlighted = true;
    // The neighbouring page is loaded already and needs the hit as well, or nothing would be
    // marked after the turn.
    for (const Ref<ZQPageView>& view : content().loadedPageViews())
        view->page()->searchResults = {hit};
    content().highlightSearchResult(*hit);
    const auto marks = [&] { return content().currentPageView()->selectionMaskView->currentHitRects(); };
    // The first part of the hit stands low on its page, the rest near the top of the next one.
    EXPECT_GT(marks().value(0).top(), 400);
    tap(rightSide);
    ASSERT_FALSE(marks().isEmpty());
    EXPECT_LT(marks().first().top(), 100);
    content().cancelHighlightSearchResult();
    EXPECT_TRUE(marks().isEmpty());
}

TEST_F(Selection, WhatIsSharedIsUnderlinedToo) {
    read();
    longPress(placeOf("月亮"));
    tap("分享");
    see("分享到新浪微博");
    EXPECT_EQ(noteTexts(), QStringList{"月亮|"});
}
