/*
 * Buys bells and VIP days through the phone's store and checks that each payment is credited once,
 * whatever breaks between paying and crediting. The store takes the money first and the server
 * credits the receipt afterwards, so a receipt has to be kept until the server has dealt with it.
 * Each life() is one run of the application, and the next one starts with what the last left on
 * the phone and the server. The other tests cover the recharge page itself.
 */
#include "app/Services/Purchases/Receipts/IapInfoManager.h"
#include "app/UserCenter/Wallet/Recharge/RechargeViewController.h"
#include "app/ZQ50UI/Controller/ZQ50NavigationController.h"
#include "app/ZQFramework/Route/UILink.h"
#include "platform/core/PropertyList.h"
#include "platform/services/Checkout.h"
#include "platform/services/PhoneStore.h"
#include "tests/app/Wallet/WalletTest.h"

using Recharge = WalletTest;

TEST_F(Recharge, BellsArriveAndStay) {
    life([&] {
        openOwn("铃铛");
        tap("立即充值");
        tap("30元");
        tap("取消");
        EXPECT_EQ(hud(), "取消购买");
        EXPECT_EQ(bells(lin), goldAndSilver(6800, 1200));
        tap("30元");
        see("支付");
        press(Qt::Key_Return);
        EXPECT_EQ(hud(), "充值成功");
        see("9800");
    });
    // A second run shows that the bells are on the account and not just on the page. Gold is 6800
    // + 3000 = 9800, and the gift of 300 raises silver from 1200 to 1500.
    life([&] {
        open(wallet);
        tap("我的铃铛");
        see("9800");
        see("3000");
        tap("银铃铛");
        see("1500");
        see("充值赠送");
    });
}

TEST_F(Recharge, APaymentOutlivesTheServerAndTheApplication) {
    life([&] {
        signInAs(lin);
        open(recharge);
        tap("6元");
        see("支付");
        // Stopped between opening the checkout and paying, so the store takes the money but the
        // receipt cannot be credited.
        stopServer();
        tap("支付");
        EXPECT_EQ(hud(), "付款成功，网络恢复后会自动到账");
        tap("恢复铃铛");
        EXPECT_EQ(hud(), "找回铃铛失败");
        kill();
    });
    life([&] {
        open(recharge);
        // The stored receipt is sent by itself after the restart: 6800 + 600 = 7400. Restoring
        // afterwards finds nothing and must not add it again.
        EXPECT_TRUE(waitUntil([&] { return bells(lin).first == 7400; }));
        tap("恢复铃铛");
        EXPECT_EQ(hud(), "没有铃铛可以恢复");
        EXPECT_EQ(bells(lin).first, 7400);
    });
}

TEST_F(Recharge, WhatTheStoreStillHoldsIsCreditedAtTheNextStart) {
    life([&] {
        signInAs(lin);
        // Fixes the outcome in advance, so no tap in the checkout is needed.
        Checkout::setOutcome(Checkout::Outcome::Paid);
        const auto paid = ended(PhoneStore::buy("Reader_Bells_6")).result();
        // Credits the first receipt on the server while the store still lists its purchase as
        // unfinished. The next start meets one receipt already credited and one not, and the total
        // must contain each of them once.
        seller.ask("creditReceipt", {{"receiptData", paid.receipt}}, lin); // its answer was lost
        ended(PhoneStore::buy("Reader_Bells_12"));
        kill();
    });
    life([&] {
        launch();
        settle();
        EXPECT_EQ(bells(lin).first, 6800 + 600 + 1200);
        EXPECT_TRUE(PhoneStore::unfinishedTransactions().isEmpty());
        EXPECT_TRUE(IapInfoManager::getIapDataFromLocal().isEmpty());
    });
}

TEST_F(Recharge, OnlyAWorthlessReceiptIsGivenUp) {
    signInAs(lin);
    Checkout::setOutcome(Checkout::Outcome::Paid);
    EXPECT_TRUE(ended(manager().buyVCWithID("Reader_Unknown")).error());
    // An unknown product can never be credited, so its receipt is not kept for another try.
    EXPECT_TRUE(IapInfoManager::getIapDataFromLocal().isEmpty());

    // A server error says nothing about the receipt, so this one has to stay.
    seller.setReply("creditReceipt", {.code = 500, .message = "服务器忙"});
    EXPECT_TRUE(ended(manager().buyVCWithID("Reader_VIP_30")).error());
    seller.clearReply("creditReceipt");
    // Restoring bells passes over the waiting VIP receipt, which has its own call below. A sum of
    // 30 days shows that it was credited once.
    EXPECT_EQ(manager().restoreComletedTransactions().error().message, "没有铃铛可以恢复");
    EXPECT_TRUE(ended(manager().restoreVIPTransactions()).succeeded());
    EXPECT_EQ(
        seller.world().number("SELECT sum(vipDays) FROM storeReceipts WHERE productId = 'Reader_VIP_30'"),
        30);
}

TEST_F(Recharge, WhatIsOwedComesWhenItsBuyerSignsInAgain) {
    signInAs(lin);
    Checkout::setOutcome(Checkout::Outcome::Paid);
    seller.setReply("creditReceipt", {.code = 500, .message = "服务器忙"});
    EXPECT_TRUE(ended(manager().buyVCWithID("Reader_Bells_6")).takeError());
    seller.clearReply("creditReceipt");
    // Another reader signs in while the receipt waits. It belongs to its buyer, so neither account
    // may change until lin is back.
    signInAs(xu);
    EXPECT_EQ(bells(lin).first, 6800);
    signInAs(lin);
    EXPECT_TRUE(waitUntil([&] { return bells(lin).first == 7400; }));
    EXPECT_EQ(bells(xu), goldAndSilver(0, 100));
}

TEST_F(Recharge, StoredEntriesNeedNoErrorText) {
    const QVariantMap entry{{"transactionReceipt", "r"},
                            {"productIdentifier", "p"},
                            {"lastModeifyDate", "2016-03-02T14:05:09+0800"}};
    // The first entry is no map and the second has no receipt. Both are dropped, and only the
    // complete one is left.
    PropertyList::writeFile(IapInfoManager::path(),
                            QVariantList{"junk", QVariantMap{{"productIdentifier", "p"}}, entry});
    ASSERT_TRUE(IapInfoManager::shareInstance().saveIapInfoList());
    const auto entries = IapInfoManager::getIapDataFromLocal();
    ASSERT_EQ(entries.size(), 1);
    // The offset counts: 14:05:09 at +0800 is 06:05:09 in UTC.
    EXPECT_EQ(entries[0]->lastModeifyDate.toSecsSinceEpoch(), 1456898709);
}

TEST_F(Recharge, ANewListReplacesTheOldOne) {
    signInAs(lin);
    open(recharge);
    see("6元");
    seller.world().run("UPDATE storeProducts SET price = 650 WHERE price = 600");
    // Loads into the page that is already open, so the old prices have to go and not stand beside
    // the new ones.
    top<RechargeViewController>().loadData({});
    see("6.5元");
    dontSee("6元");
}

TEST_F(Recharge, ItsHintsStandThereOnceAlsoWhenALaterLoadFails) {
    signInAs(lin);
    open(recharge);
    auto& page = top<RechargeViewController>();
    stopServer();
    // The first load has already put the hints there. This one fails and must neither remove them
    // nor write into the second label.
    page.loadData({});
    settle();
    EXPECT_TRUE(page.tips->text().contains("温馨提示"));
    EXPECT_EQ(page.tip->text(), "");
}

TEST_F(Recharge, PresentedWithoutParametersItClosesItself) {
    signInAs(lin);
    open(wallet);
    // Presented over the wallet instead of pushed, the page has to dismiss itself after paying for
    // the wallet to be seen again.
    top<UIViewController>().presentViewController(
        make<ZQ50NavigationController>(instantiateController(recharge)), true);
    tap("6元");
    tap("支付");
    EXPECT_EQ(hud(), "充值成功");
    see("我的卡券");
}

TEST_F(Recharge, ATapOnItsBooksOpensTheirList) {
    signInAs(xu);
    // 100 bells are too few for the book, so the failed purchase opens the recharge page with the
    // book listed on it.
    ended(buy());
    pass(3);
    tap("西游记");
    see("图书清单");
    see("吴承恩");
}
