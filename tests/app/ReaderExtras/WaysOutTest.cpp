/*
 * Drives the reading view out through its exits: the end page, the top bar, the buy button and a
 * loan that has expired on the shelf. The tests tap visible captions while a test server answers,
 * then check the page on top, the text in sight or the notice. The loan tests share ExpiredLoan,
 * whose helpers first create the loan on the server and the shelf and can later change it on the
 * server alone.
 */
#include "app/BookBar/Bar/ZQBookBarViewController.h"
#include "app/BookStore/Guide/CreateStrategyController.h"
#include "app/Common/UserInfo.h"
#include "app/Services/Library/ZQShelfInterface.h"
#include "app/UserCenter/Login/ZQLoginController.h"
#include "standin/books/Books.h"
#include "standin/books/Ownership.h"
#include "tests/app/ReaderExtras/StoreBook.h"

namespace {
using WaysOut = StoreBook;

TEST_F(WaysOut, TheEndingPageLeadsToTheBarAndToAGuide) {
    read("三国演义");
    readToTheEnd();
    tap("书吧吐槽");
    top<ZQBookBarViewController>();
    // The bar is hidden while reading and shown on the page opened from it, so going back has to
    // hide it again.
    EXPECT_FALSE(navigation()->isNavigationBarHidden());
    goBack();
    EXPECT_TRUE(navigation()->isNavigationBarHidden());
    tap("加入攻略");
    top<CreateStrategyController>();
    see("三国演义");
}

TEST_F(WaysOut, TheTopBarLeadsToTheBarAndToSharing) {
    read("三国演义");
    tap(callBars().topToolBar->bookBarBtn);
    top<ZQBookBarViewController>();
    goBack();
    tap(callBars().topToolBar->shareBtn);
    see("书友");
}

TEST_F(WaysOut, WhatWasBoughtIsNotOfferedAgain) {
    read("西游记", ZQEBook::Trial);
    callBars();
    tap("购买");
    tap("确认支付");
    see("购买成功");
    tap("取消");
    tap(rightSide);
    callBars();
    dontSee("购买");
    tap("下载");
    see("您已经拥有此书，是否现在下载到书架");
    tap("下载");
    tap("西游记");
    readToTheEnd();
    see("阅读结束");
}

TEST_F(WaysOut, AnOwnerWhoSignsInBesideTheOpenBookNeedNotBuyIt) {
    // The server knows the owner before anybody reads, while the shelf holds a mere trial. The
    // guest is therefore offered the purchase, and the sign-in beside the open book has to turn it
    // into a download.
    standin::giveBook(seller.world(), standin::People::zhou, standin::Books::journeyWest);
    shelve("西游记", ZQEBook::Trial);
    UserInfo::userLogout(); // a guest reads
    tap("西游记");
    callBars();
    see("购买");
    signInAs(standin::People::zhou);
    seeGo("购买");
    see("下载");
}

TEST_F(WaysOut, AGuestSignsInOnTheWayToAGuide) {
    launch();
    tap("唐诗三百首");
    readToTheEnd();
    tap("加入攻略");
    const auto lin = standin::credentialsOf(standin::People::lin);
    auto& login = top<ZQLoginController>();
    type(login.accountField, lin.account);
    type(login.passwordField, lin.password);
    tap(login.loginButton);
    pass(1);
    top<CreateStrategyController>();
    see("唐诗三百首");
}

struct ExpiredLoan : StoreBook {
    void lieOnTheShelf() {
        using namespace standin;
        seller.ask("addAuthorizeEbook", {{"mediaId", Books::waterMargin}}, People::lin);
        // An UPDATE changes only rows that exist, so the loan is asked for first. From 8 days ago
        // to 1 day ago makes a loan of seven days that ended yesterday.
        seller.world().run("UPDATE loans SET created = ?, deadline = ? WHERE bookId = ?",
                           {seller.world().daysAgo(8), seller.world().daysAgo(1), Books::waterMargin});
        shelve("水浒传", ZQEBook::Borrowed);
        see("借阅已过期");
    }
    void tapOnTheShelf() {
        lieOnTheShelf();
        tap("水浒传");
    }
    void renewElsewhere() {
        // Writes to the server's database and nothing else, so the shelf goes on showing the
        // expired loan until the app asks.
        seller.world().run("UPDATE loans SET deadline = ? WHERE bookId = ?",
                           {seller.world().inDays(7), standin::Books::waterMargin});
    }
    void expectReadable() {
        dontSee("借阅已过期");
        tap("水浒传");
        reader();
    }
};

TEST_F(ExpiredLoan, IsRenewedOnTheShelfAndBoughtWhileReading) {
    tapOnTheShelf();
    tap("续借7天");
    EXPECT_EQ(hud(), "续借成功");
    expectReadable();
    callBars();
    tap("购买");
    tap("确认支付");
    EXPECT_EQ(hud(), "购买成功");
    const auto book = ZQShelfInterface::eBookFromShelf(QString::number(standin::Books::waterMargin));
    EXPECT_EQ(book->type, ZQEBook::Bought);
}

TEST_F(ExpiredLoan, OpensThoughTheServerTellsLateThatItWasRenewedElsewhere) {
    lieOnTheShelf();
    renewElsewhere();
    seller.server.delay = 1;
    withoutWaiting([] {
        tap("水浒传");
        pass(4.1);
    });
    reader();
    EXPECT_EQ(hud(), "这本书的借阅还没有到期");
}

TEST_F(ExpiredLoan, ThatAnotherPhoneRenewsBesideTheOfferIsNotSaidToBeRenewedNow) {
    tapOnTheShelf();
    see("续借7天");
    const qint64 book = standin::Books::waterMargin;
    // The row is read before the renewal because the key joins the loan's id with the deadline it
    // has at that moment. Afterwards the offer of seven days on the screen is outdated, and
    // tapping it must open the book without claiming a renewal.
    const standin::Row loan = seller.world().row("SELECT * FROM loans WHERE bookId = ?", {book});
    seller.ask("renewLoan",
               {{"productId", book}, {"dayNum", 3}, {"key", loan.text("id") + '-' + loan.text("deadline")}},
               standin::People::lin);
    tap("续借7天");
    reader();
    EXPECT_EQ(hud(), "这本书的借阅还没有到期");
}

TEST_F(ExpiredLoan, ThatIsBoughtWithALostAnswerIsNoLoanOnTheShelf) {
    tapOnTheShelf();
    see("直接购买");
    // The connection breaks for this one tap and is restored right after it. No second tap on the
    // purchase follows, so the shelf has to learn of it while the time passes.
    seller.server.breakAfter = 0;
    tap("直接购买");
    seller.server.breakAfter = -1;
    pass(60);
    expectReadable();
}

TEST_F(ExpiredLoan, StaysClosedWhenEscapeHasEndedTheWait) {
    for (const double waited : {0.0, 4.1}) { // for the server, and then for what it offers
        // The loan is still on the shelf in the second round, so it is laid there once.
        if (waited == 0) lieOnTheShelf();
        seller.server.delay = 1;
        withoutWaiting([&] {
            tap("水浒传");
            pass(waited);
            press(Qt::Key_Escape);
        });
        settle();
        pass(1);
        // A single controller on the stack means that no reader was pushed by an answer that came
        // after Escape.
        EXPECT_EQ(navigation()->viewControllers().size(), 1);
        dontSee("续借7天");
    }
}

TEST_F(ExpiredLoan, IsBoughtOnTheShelf) {
    tapOnTheShelf();
    tap("直接购买");
    see("支付成功，刷新看看");
    tap("确定");
    expectReadable();
}
}
