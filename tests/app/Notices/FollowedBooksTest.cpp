/*
 * Checks the list of followed books, where the marks on the shelf, the seller's subscriptions and
 * the two tabs of the manager have to agree. A book may be followed on the seller's side or be
 * marked on the local shelf, and several tests begin with such a local mark to see it reach the
 * list. Giving up and following again go through the selection, whose button carries the number of
 * chosen books.
 */
#include "app/Home/Notifications.h"
#include "app/Services/Library/ZQShelfInterface.h"
#include "platform/core/NotificationCenter.h"
#include "standin/books/Books.h"
#include "standin/books/Contents.h"
#include "tests/app/Notices/Notified.h"

namespace {
struct FollowedBooks : Notified {
    // Puts the book straight on the local shelf with its mark set; the seller isn't told here.
    // Both ids get the same serial, and the type makes it a book that appears chapter by chapter.
    static void shelveAsFollowed(qint64 serial, const QString& name) {
        const auto book = ZQEBook::buildEbook();
        book->bookId = book->saleId = QString::number(serial);
        book->name = name;
        book->type = ZQEBook::SerialByChapter;
        book->isFollow = true;
        ZQShelfInterface::addNovelBookToBookShelf(*book);
    }
    void openList() {
        open("sb://BookShelf");
        tap("添加图书");
        tap("追更列表");
    }
};
}

TEST_F(FollowedBooks, TwoThatAreGivenUpStayAway) {
    life([&] {
        signInAs(su);
        // With the server stopped the first load fails, so the list has to recover through its own
        // refresh button.
        stopServer();
        openList();
        startServer();
        tap("刷新");
        see("三侠五义");
        shelveAsFollowed(standin::Books::mirrorFlowers, "镜花缘");
        // Leaving the shelf and coming back lets it appear anew, which is when the hint about
        // updates changes.
        open("sb://BookStore");
        open("sb://BookShelf");
        see("有更新");
        seller.ask("saveMediaCustomerSubscription", {{"mediaId", standin::Books::mirrorFlowers}}, su);
        open("sb://BookStore");
        open("sb://BookShelf");
        dontSee("有更新"); // it was read on another phone
        openList();
        see("12");
        tap("全选");
        see("不追更（3）");
        tap("取消全选");
        tap("镜花缘");
        tap("三侠五义");
        // The first attempt is refused. The message is shown and the selection has to survive,
        // since the same button with the same number is tapped again.
        seller.setReply("getUpdateCustomerSubscribe", {{}, 500, "稍后再试", {}});
        tap("不追更（2）");
        EXPECT_EQ(hud(), "稍后再试");
        seller.clearReply("getUpdateCustomerSubscribe");
        tap("不追更（2）");
        seeGo("镜花缘");
        // Both books go in one request, their ids joined by an underscore.
        EXPECT_EQ(seller.requests("getUpdateCustomerSubscribe").last().parameter("mediaId"),
                  "1960000002_1960000004");
    });
    life([&] {
        openList();
        // After a new start the one book that wasn't given up is left, so selecting everything now
        // counts 1.
        see("儒林外史");
        dontSee("镜花缘");
        tap("全选");
        tap("不追更（1）");
        see("情窦未开，还没有想追的好书？");
        // With the last row gone there is nothing to select, so that button leaves as well.
        dontSee("全选");
        tap("去书城逛逛");
        EXPECT_EQ(navigation()->viewControllers().size(), 1);
    });
}

TEST_F(FollowedBooks, MarksOfTheShelfAreUploadedAtTheStart) {
    life([&] {
        signInAs(lin);
        // The mark exists only on the phone when the first life ends; the next start has to hand
        // it over.
        shelveAsFollowed(standin::Books::heroes, "三侠五义");
    });
    life([&] {
        openList();
        see("不追更");
        see("三侠五义");
        // The book is in the list now, and its mark on the shelf has been cleared.
        EXPECT_FALSE(ZQShelfInterface::eBookFromShelf("1960000004")->isFollow);
    });
}

TEST_F(FollowedBooks, AGuestIsAskedToSignIn) {
    openList();
    EXPECT_EQ(topClass(), "ZQLoginController");
}

TEST_F(FollowedBooks, TheManagerShowsTheItemOfItsChosenTab) {
    signInAs(su);
    openList();
    tap("全选");
    // The notification switches to the other tab without a tap. The button for the selection
    // belongs to the first tab and has to vanish with it.
    NotificationCenter::shared().post(kGotoUnFollowedBookViewNotification);
    settle();
    dontSee("取消全选");
    see("情窦未开，还没有想追的好书？");
    tap("追更中");
    // The selection made before the switch is still there, with all three books.
    see("取消全选");
    see("不追更（3）");
}

TEST_F(FollowedBooks, WhatIsGivenUpCanBeFollowedAgain) {
    signInAs(su);
    shelveAsFollowed(standin::Books::mirrorFlowers, "镜花缘");
    openList();
    // The second tab is opened while it is still without the book. It has to show the book later
    // all the same, so it can't rely on what it loaded first.
    tap("未追更");
    tap("追更中");
    tap("镜花缘");
    tap("不追更（1）");
    dontSee("镜花缘");
    tap("未追更");
    tap("镜花缘");
    tap("追更（1）");
    dontSee("镜花缘");
    tap("追更中");
    see("镜花缘");
}
