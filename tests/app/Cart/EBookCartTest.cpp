/*
 * Tests the cart of electronic books, from the checks and the spend threshold to the payment and
 * the shelf. The page tests start with three checked books and more bells than these cost; a bell
 * is worth a hundredth, so 2697 bells are ￥26.97. What a payment or a deletion does is followed in
 * the server's cart and bells, in the shelf's database, and in the carts and book pages that lie
 * below the current one.
 */
#include "app/ZQ50API/Cart/EBookCart.h"
#include "app/Services/Library/ZQShelfInterface.h"
#include "app/Services/Purchases/Cart/Notifications.h"
#include "app/Services/Reading/MonthlyRight.h"
#include "app/ZQ50UI/Widgets/ZQCheckbox.h"
#include "app/ZQFramework/Store/ZQDatabaseManager.h"
#include "platform/core/NotificationCenter.h"
#include "standin/wallet/Wallet.h"
#include "tests/app/Cart/FilledCarts.h"
#include "tests/app/support/AppTest.h"

namespace {
class EBookCart : public AppTest {
protected:
    static constexpr qint64 xu = standin::People::xu;

    // Cart and bells are there before the sign-in, so the first load finds them. The books cost
    // 499 + 899 + 1599 = 2997, less 300 for the threshold, and 5000 bells cover that.
    void openCart() {
        fillEBookCart(seller.world());
        standin::giveBells(seller.world(), xu, standin::Bell::Gold, 5000, "充值");
        signInAs(xu);
        open("sb://BookStore");
        tap("购物车");
    }
    qsizetype booksInCart() { return standin::itemsInCart(seller.world(), standin::Cart::ebooks, xu).size(); }
};
}

TEST(SpendThreshold, TheTextsTellTheTierThatIsReachedAndTheNext) {
    const auto promotion = make<PromotionModel>();
    const auto shows = [&](double total) {
        // The total is in whole money but the tiers are in hundredths: 30 stands for 3000, which
        // reaches 2000 and not 5000. The same object serves throughout, so each calculation has to
        // replace the results of the one before.
        promotion->totalPrice = total;
        promotion->calculatePromotionPrice();
        return QStringList{QString::number(promotion->payable), promotion->headPromotionDesc(),
                           promotion->footPromotionDesc()}
            .join('|');
    };
    EXPECT_EQ(shows(30), "30||参加满额减活动，享受铃铛优惠"); // it has no tiers
    for (const auto& [least, reduction, tip] : {std::tuple{2000, 300, "甲"}, {5000, 1000, "乙"}})
        promotion->tips << ZQModel::modelWithDictionary<PromotionTips>(
            {{"minPrice", least}, {"discountedPrice", reduction}, {"tip", tip}});
    EXPECT_EQ(shows(0), "0||参加满额减活动，享受铃铛优惠");
    EXPECT_EQ(shows(19.5), "19.5||再买0.50元，可享受“甲”");
    EXPECT_EQ(shows(30), "27|“甲”，已优惠3.00元|再买20.00元，可享受“乙”");
    EXPECT_EQ(shows(50), "40|“乙”，已优惠10.00元|已享受最高的优惠");
}

TEST_F(EBookCart, ThePromotionFollowsTheChecksButNotInEditMode) {
    openCart();
    see("2697铃铛(￥26.97)");
    see("“满20减3”，已优惠3.00元");
    // 西游记 doesn't count towards the threshold, so 1599 is left and 2000 - 1599 = 401 are missing.
    // The reduction is lost, and the total is 499 + 1599 = 2098.
    tap(the("已选").near("白鲸"));
    see("再买4.01元，可享受“满20减3”");
    see("折合：￥20.98");
    tap(the("未选").near("名著满减"));
    see("支付(3)");
    tap("编辑");
    // All three were marked, so this clears them. The promotion keeps its text until editing ends,
    // and then there is nothing to pay for.
    tap("全选");
    see("“满20减3”，已优惠3.00元");
    tap("完成");
    see("参加满额减活动，享受铃铛优惠");
    tap("支付(0)");
    EXPECT_EQ(hud(), "没有选择商品");
}

TEST_F(EBookCart, WhatOneHasUncheckedStaysSoWhateverIsDeletedOrRestarted) {
    life([&] {
        openCart();
        tap(the("已选").near("西游记"));
        see("支付(2)");
        tap("白鲸");
        tap("购物车");
        see("支付(2)");
        // 西游记 ends up unchecked again and 基督山伯爵 joins it, which leaves 白鲸 alone for the cart
        // below.
        tap(the("未选").near("西游记"));
        tap(the("已选").near("基督山伯爵"));
        tap(the("已选").near("西游记"));
        goBack();
        goBack();
        see("支付(1)"); // as in the cart above
        tap(the("未选").near("基督山伯爵"));
        tap("编辑");
        tap("全选");
        tap("全选");
        tap(the("未选").near("白鲸"));
        NotificationCenter::shared().post(EBookAddToCartNotification);
        settle();
        see(the("已选").near("白鲸"));
        tap("删除");
        tap("确定");
        // 基督山伯爵 had no mark in edit mode, yet it is the one that is checked now: after a deletion
        // the choice made before editing counts.
        see("支付(1)");
        see(the("未选").near("西游记"));
    });
    life([&] {
        launch();
        open("sb://Cart/CartController");
        see(the("未选").near("西游记"));
        see(the("已选").near("基督山伯爵"));
    });
}

TEST_F(EBookCart, ABookThatHasGoneOffSaleKeepsNobodyFromPayingTheOthers) {
    openCart();
    seller.world().update("books", standin::bookTitled(seller.world(), "白鲸"), {{"shelfStatus", 0}});
    tap("支付(3)");
    tap("关闭");
    see(the("已下架").near("白鲸"));
    tap(the("未选").near("白鲸"));
    seeGo("这本书已经下架");
    tap("支付(2)");
    tap("确认支付");
    ASSERT_TRUE(waitUntil([&] { return booksInCart() == 1; }));
    goBack();
    see("支付(0)");
    // The book that is left can't be paid for, and the mark for all mustn't light up over a choice
    // of nothing.
    EXPECT_FALSE(std::ranges::any_of(all<ZQCheckbox>(), &ZQCheckbox::checked)) << "all that can be paid";
    tap("编辑");
    // Edit mode has to let the same book be marked, or it could never be taken out.
    tap(the("未选").near("白鲸"));
    tap("删除");
    tap("确定");
    see("空空如也怎么能忍？");
}

TEST_F(EBookCart, PayingTakesTheShownBellsAndRemovesOnlyWhatWasBought) {
    openCart();
    const qint64 before = standin::bellsOf(seller.world(), xu).total();
    tap(the("已选").near("西游记"));
    see("2198铃铛(￥21.98)");
    tap("支付(2)");
    tap("确认支付");
    ASSERT_TRUE(waitUntil([&] { return booksInCart() == 1; }));
    EXPECT_EQ(standin::bellsOf(seller.world(), xu).total(), before - 2198);
    const auto book = ZQShelfInterface::eBookFromShelf("1900000038");
    ASSERT_TRUE(book);
    EXPECT_EQ(book->type, ZQEBook::Bought);
    see("2198铃铛");
    goBack();
    see("电子书 (1)");
    see("西游记");
}

TEST_F(EBookCart, ABoughtBookOutlastsTheMembershipThroughWhichItWasRead) {
    openCart();
    const auto read = ZQEBook::buildEbook();
    read->bookId = QString::number(standin::bookTitled(seller.world(), "白鲸"));
    read->type = ZQEBook::Monthly;
    read->monthlyPaymentType = 1;
    read->monthlyPaymentEndTime = -1;
    // The row is stored as Monthly, and just the object in memory becomes Bought afterwards. So
    // the database still has the membership when the payment begins, and the payment has to clear
    // it.
    ASSERT_TRUE(ZQDatabaseManager::insertModelWithObject(*read));
    read->type = ZQEBook::Bought; // as earlier versions left it
    EXPECT_EQ(MonthlyRight::verdictFor(*read), MonthlyRight::Granted);

    tap("支付(3)");
    tap("确认支付");
    const auto row = [&] { return ZQShelfInterface::eBookFromShelf(read->bookId); };
    ASSERT_TRUE(waitUntil([&] { return row()->type == ZQEBook::Bought; }));
    EXPECT_EQ(row()->monthlyPaymentType, 0);
}

TEST_F(EBookCart, WhatIsPaidForComesToTheShelfAlsoWhenThePageHasBeenLeft) {
    openCart();
    tap("支付(3)");
    see("确认支付");
    // Holds the answers back, so that the page has been left when the payment's answer comes;
    // filling the shelf mustn't depend on the page.
    seller.server.delay = 0.5;
    withoutWaiting([&] {
        tap("确认支付");
        tap(Target(20, 42)); // where the way back is
    });
    see("精选");
    EXPECT_TRUE(waitUntil([] { return bool(ZQShelfInterface::eBookFromShelf("1900000038")); }));
}

TEST_F(EBookCart, BooksWhosePaymentsAnswerWasLostLeaveItOnceTheServersAnswer) {
    openCart();
    tap(the("已选").near("西游记"));
    tap("支付(2)");
    see("确认支付");
    // The server carries the payment out but its answer breaks off, so the page can report no more
    // than a failed connection. Once -1 has ended the breaks, the cart must find out by itself
    // that the book is gone.
    seller.server.breakAfter = 3;
    tap("确认支付");
    seeGo("连接失败，请检查你的网络");
    seller.server.breakAfter = -1;
    seeGo("白鲸");
    see("西游记");
    see("电子书 (1)");
}

TEST_F(EBookCart, APriceThatHasChangedShowsAfterTheRefusalAndTheChoiceStays) {
    openCart();
    tap(the("已选").near("西游记"));
    tap("支付(2)");
    see("2198铃铛");
    seller.world().update("books", standin::bookTitled(seller.world(), "白鲸"), {{"price", 900}});
    tap("确认支付");
    see("价格已变化，请重新购买");
    see("￥9.00");
    see("支付(2)");
}

TEST_F(EBookCart, AfterTheRefusalTheBooksPageBelowShowsTheNewPriceToo) {
    openCart();
    tap("白鲸");
    dontSee("￥9.00");
    tap("购物车");
    tap("支付(3)");
    see("确认支付");
    seller.world().update("books", standin::bookTitled(seller.world(), "白鲸"), {{"price", 900}});
    tap("确认支付");
    see("价格已变化，请重新购买");
    // The refusal has closed the payment page, so one step back from the cart leads to the book's
    // page.
    goBack();
    see("￥9.00");
    goBack();
    see("￥9.00"); // in the cart below
}

TEST_F(EBookCart, ADeletionCountsOnlyOnceTheServerAgrees) {
    openCart();
    int announced = 0;
    // Counts the announcements: none while the server refuses, and a single one for the deletion
    // of all three books.
    NotificationCenter::shared().addObserver(nullptr, DeleteBooksFromCartNotification,
                                             [&](const Notification&) { ++announced; });
    seller.setReply("deleteShoppingCart", {{}, 200, "服务器开小差了"});
    tap("编辑");
    tap("删除");
    tap("确定");
    seeGo("服务器开小差了");
    EXPECT_EQ(announced, 0);
    seller.clearReply("deleteShoppingCart");
    tap("删除");
    tap("确定");
    EXPECT_EQ(announced, 1);
    see("电子书");
    tap("去书城逛逛");
    see("精选");
}

TEST_F(EBookCart, WhatIsDeletedInACartAboveLeavesTheOneBelow) {
    openCart();
    tap("西游记");
    tap("购物车");
    tap(the("已选").near("西游记"));
    tap("编辑");
    tap("删除");
    tap("确定");
    see("电子书 (1)");
    goBack();
    goBack();
    see("支付(0)");
    see("西游记");
    dontSee("白鲸");
}

TEST_F(EBookCart, AFlaggedBookWithoutItsPromotionCostsItsPrice) {
    // Flagged for a promotion, but with an empty list of them. The price, a text in hundredths,
    // must then count in full: 1990 is ￥19.90.
    const QJsonObject book{{"mediaId", "7"},
                           {"saleId", "7"},
                           {"cartId", "c"},
                           {"title", "书"},
                           {"authorPenname", ""},
                           {"coverPic", ""},
                           {"price", "1990"},
                           {"qutity", 1},
                           {"creationDate", 1},
                           {"categoryIds", ""},
                           {"categorys", ""},
                           {"isPromotion", true},
                           {"promotionList", QJsonArray()}};
    seller.setReply("listShoppingCart",
                    {{{"cartId", "c"}, {"products", QJsonArray{book}}, {"promotion", QJsonArray()}}});
    openCart();
    see("折合：￥19.90");
}
