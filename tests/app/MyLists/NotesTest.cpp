/*
 * Tests the notes in books: the list of books with notes and the notes of a single book. Notes are
 * written to the server before the pages open, and failing replies are set and cleared between
 * steps to see what a page keeps when a load or deletion fails.
 */
#include "standin/books/Books.h"
#include "tests/app/MyLists/OwnLists.h"

namespace {
struct Notes : OwnLists {
    void openBookWithNotes(int count) {
        QList<std::pair<QString, QString>> notes;
        // The first note has only the marked sentence; the others carry a thought too.
        for (int note = 1; note <= count; note++)
            notes.append({QString("第%1句").arg(note), note == 1 ? "" : "想法"});
        writeNotes(People::lin, standin::Books::redChamber, notes);
        signInAs(People::lin);
        enter("笔记");
        tap(QString("共%1条笔记").arg(count));
    }
};
}

TEST_F(Notes, AFailedPageOfBooksDoesNotMoveTheCursor) {
    // Twelve books with two notes each, which makes the 24 in the header.
    for (int book = 0; book < 12; book++)
        writeNotes(People::lin, standin::Books::redChamber + book, {{"一句", ""}, {"又一句", "好"}});
    signInAs(People::lin);
    enter("笔记");
    EXPECT_EQ(header(), "笔记累计24");
    seller.setReply("getPersonalBookNoteInfoList", {{}, 200, "系统繁忙"});
    scrollToEnd();
    seller.clearReply("getPersonalBookNoteInfoList");
    tap("加载失败，点击重试");
    // The retry has to ask for the page that failed: going on to the next would leave books out,
    // starting over would double them.
    QStringList books = listed("productId");
    EXPECT_EQ(books.removeDuplicates(), 0);
    EXPECT_EQ(books.size(), 12);
    EXPECT_FALSE(list().hasMoreData());
}

TEST_F(Notes, OfOneBookArePagedAndDeletedOnlyWhenConfirmedAndAccepted) {
    openBookWithNotes(12);
    tap(the("删除").at(0));
    tap("再想想");
    seller.setReply("updateBookCloudSyncReadInfo", {{}, 7, "不行"});
    tap(the("删除").at(0));
    tap("确定");
    EXPECT_EQ(hud(), "不行");
    // One request for two taps on 删除: the one answered with 再想想 sent nothing.
    EXPECT_EQ(seller.requests("updateBookCloudSyncReadInfo").size(), 1);
    see("12条笔记");

    seller.clearReply("updateBookCloudSyncReadInfo");
    for (const char* left : {"11条笔记", "10条笔记"}) { // the second within the cloud's own second
        pass(4);
        tap(the("删除").at(0));
        tap("确定");
        EXPECT_EQ(hud(), "删除成功");
        see(left);
    }
    // The deletions shift the rest on the server while the list stays open; the remaining 12 - 2 =
    // 10 must still arrive complete.
    loadAllPages();
    EXPECT_EQ(listed("callOutInfo").size(), 10);
    EXPECT_EQ(seller.requests("getPersonalBookNoteInfo").last().parameter("pageNum"), "2");
    goBack();
    EXPECT_EQ(header(), "笔记累计10");
}

TEST_F(Notes, AFailedLoadIsNotAnEmptyBook) {
    writeNotes(People::lin, standin::Books::redChamber, {{"满纸荒唐言", "一把辛酸泪"}});
    signInAs(People::lin);
    seller.setReply("getPersonalBookNoteInfo", {{}, 200, "系统繁忙"});
    open("sb://UserCenter/ZQBookNoteDetailController",
         {{"productID", QString::number(standin::Books::redChamber)}});
    see("抱歉，服务器故障，请稍后重试");
    // A count of 0 would pass a failure off as an empty book. The message stands in the page
    // itself, hence no HUD.
    dontSee("0条笔记");
    EXPECT_FALSE(hasHUD());
    seller.clearReply("getPersonalBookNoteInfo");
    tap("刷新");
    see("1条笔记");
    see("红楼梦");
    tap("图书详情");
    EXPECT_TRUE(navigation()->topViewController()->inherits("BookDetailController"));
    goBack();
    tap("分享");
    see("分享到");
}
