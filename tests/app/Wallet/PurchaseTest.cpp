/*
 * Buys books, chapters, loans and reading plans with bells and checks what is owned and what is
 * left on the account. A purchase runs in steps: the app asks for the price, the reader confirms
 * it, and the server charges only if that price still holds. Tests step in between by changing the
 * price, stopping the server or cutting off an answer. Readers lin and xu start with 6800 gold and
 * 1200 silver bells, and with no gold and 100 silver. The book costs 499 unless a test changes it.
 */
#include "app/ZQ50API/Wallet/Purchase.h"
#include "app/Services/Library/Cloud/ZQCloudBooksManager.h"
#include "app/Services/Purchases/Notifications.h"
#include "app/Shelf/CloudPages/ZQAppStoreBookManager.h"
#include "app/UserCenter/Wallet/Recharge/RechargeViewController.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "platform/core/NotificationCenter.h"
#include "platform/services/PhoneStore.h"
#include "standin/books/Ownership.h"
#include "standin/plans/Plans.h"
#include "standin/purchases/Purchases.h"
#include "tests/app/Wallet/WalletTest.h"

using Purchase = WalletTest;

TEST_F(Purchase, TooFewBellsLeadToTheRechargeAndThenToOneConfirmation) {
    signInAs(xu);
    seller.world().update("books", book, {{"price", 1000}});
    EXPECT_EQ(ended(buy()).error().message, "余额不足");
    see("西游记");
    see("总计：1000铃铛，折合￥10.00");
    see("(余额100铃铛)");
    see("12元");
    // Only packs that cover the shortfall are offered: 100 + 600 bells stay below 1000, while 100
    // + 1200 are enough.
    dontSee("6元");
    tap("西游记");
    see("图书清单");
    see("1000铃铛");
    goBack();
    tap("12元");
    tap("支付");
    EXPECT_EQ(hud(), "充值成功");

    QStringList told;
    const Object listener;
    NotificationCenter::shared().addObserver(
        &listener, BuyBookSuccessNotification,
        [&](const Notification& n) { told += n.userInfo["bookIDs"].toStringList(); });
    ZQHUD::loadingWithMessage(); // a caller's own must not cover the question
    const auto purchase = buy();
    // The first purchase is still waiting for its answer, so a second one is turned away instead
    // of asking twice.
    EXPECT_EQ(buy().error().code, IapManager::Busy);
    see("1400铃铛");
    tap("确认支付");
    EXPECT_EQ(ended(purchase).result().kind, IapManager::Bought);
    EXPECT_EQ(purchase.result().answer->totalPrice, 1000);
    EXPECT_EQ(told, QStringList{QString::number(book)});
    // The recharge brought 1200 gold and 100 silver, 1400 bells with the 100 from before. Silver
    // is spent first, so 200 silver and 800 gold pay the 1000 and leave 400 gold.
    EXPECT_EQ(bells(xu), goldAndSilver(400, 0));
    EXPECT_EQ(ended(buy()).error().code, IapManager::Owned);
}

TEST_F(Purchase, WhatIsNotBoughtCostsNothing) {
    signInAs(lin);
    auto purchase = buy();
    tap("取消");
    EXPECT_EQ(ended(purchase).takeError().code, IapManager::Declined);

    purchase = buy();
    see("确认支付");
    // A tap away from the question's buttons counts as a refusal, just like cancelling.
    tap(QPointF(20, 100));
    EXPECT_EQ(ended(purchase).takeError().code, IapManager::Declined);

    purchase = buy();
    see("499铃铛");
    // The price rises while the question still shows 499. Confirming must fail, because the reader
    // agreed to the old price.
    seller.world().update("books", book, {{"price", 900}});
    tap("确认支付");
    EXPECT_EQ(ended(purchase).takeError().message, "价格已变化，请重新购买");

    seller.world().update("books", book, {{"shelfStatus", 0}});
    EXPECT_EQ(ended(buy()).takeError().code, IapManager::OffSale);
    stopServer();
    EXPECT_EQ(ended(buy()).takeError().code, IapManager::Network);
    EXPECT_EQ(bells(lin), goldAndSilver(6800, 1200));
    settle();
    EXPECT_FALSE(hasHUD());
}

// Her bells are on her account. Guests buy with their own.
TEST_F(Purchase, WhoseLoginHasRunOutIsSentToTheLoginPageOnce) {
    signInAs(lin);
    for (const bool signsInAgain : {true, false}) {
        // Ends the login on the server only, so the app still takes itself for signed in until its
        // next request fails.
        seller.world().run("DELETE FROM sessions");
        EXPECT_TRUE(ended(buy()).takeError());
        EXPECT_EQ(hud(), "登录已失效，请重新登录");
        // The first purchase reports the lost login, and the second leads to the login page. After
        // leaving that page the third goes ahead: for the account if she signed in again,
        // otherwise for a guest with no bells.
        EXPECT_TRUE(ended(buy()).isCancelled());
        see("欢迎回来");
        goBack();
        seeGo("欢迎回来");
        if (signsInAgain) signInAs(lin);
        const auto purchase = buy();
        see(signsInAgain ? "确认支付" : "(余额0铃铛)");
        if (signsInAgain) tap("取消");
        ended(purchase).takeError();
    }
}

TEST_F(Purchase, WhatWasPaidIsThereThoughTheAnswerIsLost) {
    signInAs(lin);
    const auto purchase = buy();
    see("确认支付");
    // Set only once the question is up, so that the break hits the confirmed purchase and not the
    // price request before it.
    seller.server.breakAfter = 3;
    tap("确认支付");
    EXPECT_EQ(ended(purchase).takeError().code, IapManager::Network);
    seller.server.breakAfter = -1;
    EXPECT_TRUE(waitUntil([] { return ZQCloudBooksManager::isBought(QString::number(book)); }));
    EXPECT_EQ(ended(buy()).takeError().code, IapManager::Owned);
    // 1200 - 499 = 701, so the book was charged once although the app saw a network error.
    EXPECT_EQ(bells(lin), goldAndSilver(6800, 701));
}

TEST_F(Purchase, APromotionOffersBothPrices) {
    signInAs(lin);
    promote(book, 300);
    auto purchase = buy();
    see("499铃铛");
    see("促销价只能用金铃铛支付，银铃铛请按原价购买。"); // in the server's words
    press(Qt::Key_Return);                               // leads to the prices
    press(Qt::Key_Return);
    EXPECT_TRUE(ended(purchase).succeeded());
    // The promotion takes 300 gold and no silver: 6800 - 300 = 6500.
    EXPECT_EQ(bells(lin), goldAndSilver(6500, 1200));

    // Without this the second purchase would end as already owned. It then takes the full price
    // from silver, 1200 - 499 = 701.
    seller.world().run("DELETE FROM ownedBooks WHERE bookId = ?", {book});
    purchase = buy();
    tap("499铃铛");
    EXPECT_TRUE(ended(purchase).succeeded());
    EXPECT_EQ(bells(lin), goldAndSilver(6500, 701));
}

TEST_F(Purchase, SilverBellsDoNotPayAPromotion) {
    signInAs(xu);
    promote(book, 80);
    // The 100 silver bells would cover 80, but a promotion takes gold only and this reader has
    // none. The saving shown below is 499 - 80 = 419.
    EXPECT_EQ(ended(buy()).error().code, IapManager::TooFewBells);
    see("已优惠419铃铛，总计：80铃铛，折合￥0.80");
    EXPECT_TRUE(top<RechargeViewController>().bOnlyMaster);
}

TEST_F(Purchase, ALoanIsRenewedByAFinishedTapOrBought) {
    signInAs(lin);
    seller.world().update("books", book, {{"canBorrow", 1}});
    lend(book);
    promote(book, 300);
    endLoan(book);
    auto renewal = manager().renewBookWithProductId(product(book));
    // The finger goes down on the button but leaves it before lifting, so nothing may be renewed
    // yet.
    drag("续借7天", {0, -40});
    EXPECT_FALSE(renewal.isCompleted());
    tap("续借7天");
    EXPECT_EQ(ended(renewal).result().kind, IapManager::Renewed);
    EXPECT_EQ(renewal.result().days, 7);
    const qint64 rest = standin::loanEnd(seller.world(), lin, book) - seller.world().now();
    // Both times are in milliseconds. The loan must end seven days from now, give or take a minute
    // for the time the test itself takes.
    EXPECT_NEAR(double(rest), 7 * 24 * 3600 * 1000, 60'000);
    // The renewal costs 99 bells, taken from silver: 1200 - 99 = 1101.
    EXPECT_EQ(bells(lin), goldAndSilver(6800, 1101));
    // A loan that still runs is not extended. The call succeeds without a question, adds 0 days
    // and costs nothing.
    EXPECT_EQ(ended(manager().renewBookWithProductId(product(book))).result().days, 0); // it runs

    endLoan(book);
    renewal = manager().renewBookWithProductId(product(book));
    see("续借7天");
    seller.world().update("books", book, {{"price", 900}});
    tap("续借7天");
    EXPECT_EQ(ended(renewal).error().message, "价格已变化，请重新购买");
    EXPECT_EQ(bells(lin), goldAndSilver(6800, 1101));
    seller.world().update("books", book, {{"price", 499}});

    renewal = manager().renewBookWithProductId(product(book));
    see("499铃铛(银铃铛优先)");
    // Choosing the promotion buys the book instead of renewing the loan, and 300 gold leave 6500.
    tap("300铃铛");
    EXPECT_EQ(ended(renewal).result().kind, IapManager::Bought);
    EXPECT_EQ(bells(lin), goldAndSilver(6500, 1101));
}

TEST_F(Purchase, APlanIsConfirmedUnlessItIsFree) {
    signInAs(lin);
    const qint64 free = seller.world().insert("plans", {{"price", 0}});
    // No question is answered here, so a free plan has to go through without one.
    EXPECT_TRUE(ended(manager().buyReadingPlanWithPlanId(free, 0)).succeeded());
    auto purchase =
        manager().buyReadingPlanWithPlanId(standin::Plans::voyages, 200); // its price of yesterday
    tap("确认支付");
    EXPECT_EQ(ended(purchase).error().message, "价格已变化，请重新购买");
    EXPECT_EQ(bells(lin), goldAndSilver(6800, 1200));
    purchase = manager().buyReadingPlanWithPlanId(standin::Plans::voyages, 250);
    tap("确认支付");
    EXPECT_TRUE(ended(purchase).succeeded());
    EXPECT_EQ(bells(lin), goldAndSilver(6800, 950));
}

TEST_F(Purchase, AChapterIsPaidOnce) {
    signInAs(lin);
    const QString serial = QString::number(standin::Books::mirrorFlowers);
    const qint64 price = standin::chapterPrice(seller.world().get("books", standin::Books::mirrorFlowers));
    const auto buyBoth = [&](qint64 agreed) {
        return ended(ZQ50API::buyMedia(serial, serial, {}, agreed, {{"chapterIds", "7,8"}}));
    };
    EXPECT_TRUE(ended(ZQ50API::buyMedia(serial, serial, "7", price, {})).succeeded());
    // Chapter 7 is already paid, so the two together cost the price of one. Offering one bell less
    // is refused.
    EXPECT_EQ(buyBoth(price - 1).error().message, "价格已变化，请重新购买");
    EXPECT_TRUE(buyBoth(price).succeeded());
    EXPECT_TRUE(buyBoth(price).succeeded()) << "the first answer may have been lost";
    // Two chapters were charged in three successful calls, so the repeated order cost nothing.
    EXPECT_EQ(bells(lin).second, 1200 - 2 * price);
}

TEST_F(Purchase, BooksOfThePhonesStoreGoToTheAccount) {
    signInAs(lin);
    const auto books = make<ZQAppStoreBookManager>();
    // The phone has no store purchase yet, so this fails at once, without waiting for the server.
    EXPECT_EQ(books->syncAppStoreBooksToCurrentUser().error().code, ZQAppStoreBookManager::NoReceipt);
    PhoneStore::addCompletedTransaction(QString("Reader_Book_%1").arg(book));
    EXPECT_EQ(ended(books->updateAppStoreBookList()).result().size(), 1);
    EXPECT_EQ(ended(books->syncAppStoreBooksToCurrentUser()).result().successCount, 1);
    EXPECT_TRUE(standin::ownsBook(seller.world(), lin, book));
}
