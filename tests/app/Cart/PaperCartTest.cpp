/*
 * Tests the cart of paper books: checks, counts, exchange gifts, edit mode and settling, with a
 * server that agrees, refuses or is gone. The totals follow from one cart: 39.60 + 99.60 + 2 ×
 * 19.10 = 177.40 for four copies. Quick taps on a count are gathered into one request, so several
 * tests act without waiting and count the requests afterwards. Marks made in edit mode are kept
 * apart from the checks, which decide what is settled.
 */
#include "app/Cart/Carts/CartBusiness.h"
#include "app/Cart/Carts/CartViewModels.h"
#include "app/Common/ZQ50AppSettings.h"
#include "app/Services/Purchases/Cart/AddingToCart.h"
#include "app/Services/Purchases/Cart/Notifications.h"
#include "app/ZQ50UI/Stepper/TextStepper.h"
#include "app/ZQFramework/NewDay.h"
#include "platform/core/NotificationCenter.h"
#include "tests/app/Cart/FilledCarts.h"
#include "tests/app/support/AppTest.h"

namespace {
class PaperCart : public AppTest {
protected:
    void openCart() {
        // Does nothing if the cart already holds something, so a test can put in its own books
        // first.
        fillPaperCart(seller.world());
        signInAs(standin::People::xu);
        open("sb://BookStore");
        tap("购物车");
        tap("纸质书");
    }
    static void loadAnew() {
        NotificationCenter::shared().post(PaperCartChangeNotification);
        settle();
    }
    static Target markOf(const QString& title, bool checked = true) {
        return the(checked ? "已选" : "未选").near(title);
    }
};
}

TEST(ExchangeGifts, TheCheapestMayBeFree) {
    const auto offer = make<ExchangeGiftHeaderCellViewModel>();
    offer->promotion = make<Promotion>();
    // The 0 lies between the other prices, so neither the first nor the last gift can pass for the
    // cheapest, and 0 mustn't be taken for a missing price.
    for (const double price : {9.9, 0., 5.}) {
        const auto gift = make<Gift>();
        gift->exchange_price = price;
        offer->promotion->gift_list << gift;
    }
    EXPECT_EQ(offer->exchange_price(), "0.00");
}

TEST_F(PaperCart, ChecksCountsAndGiftsChangeTheTotalsForGood) {
    life([&] {
        fillPaperCart(seller.world());
        signInAs(standin::People::xu);
        tap("书城");
        tap("购物车");
        tap("纸质书 (4)");
        see("合计：￥177.40");
        tap(markOf("论语"));
        see("合计：￥139.20");
        const QPointF plus = onScreen(see(the("增加").near("红楼梦"))).center();
        // Three quick taps make four copies, and 4 × 39.60 + 99.60 = 258.00. They have to reach
        // the server as one new count.
        withoutWaiting([&] {
            for (int taps = 0; taps < 3; ++taps)
                tap(plus);
        });
        see("合计：￥258.00");
        EXPECT_EQ(seller.requests("updateCart").size(), 1);
        tap("4");
        type("输入数量", "2");
        tap("确定");
        see("合计：￥178.80");
        tap("去换购");
        tap("茶经");
        see("合计：￥188.70");
        tap("茶经");
        tap("朝花夕拾");
        see("合计：￥185.70");
        // Two of 红楼梦, one 史记, two of the unchecked 论语 and the gift make six. Settling leaves 论语
        // out and so says four.
        see("纸质书 (6)");
    });
    life([&] {
        launch();
        tap("书城");
        see("6");
        tap("购物车");
        tap("纸质书 (6)");
        see("合计：￥185.70");
        see("结算(4)");
    });
}

TEST_F(PaperCart, WhatIsChangedInACartAboveShowsInTheOneBelow) {
    openCart();
    const auto changeAbove = [](const std::function<void()>& change) {
        tap("史记");
        tap("购物车");
        change();
        goBack();
        goBack();
    };
    changeAbove([] { tap(the("增加").near("红楼梦")); });
    see("合计：￥217.00");
    see("2");
    changeAbove([] {
        tap("去换购");
        tap("茶经");
    });
    see("合计：￥226.90");
    see("茶经");
    changeAbove([] { tap(markOf("论语")); });
    see("合计：￥188.70");
    // The gift goes with 史记: 188.70 - 99.60 - 9.90 = 79.20.
    changeAbove([] {
        tap("编辑");
        tap(markOf("史记", false));
        tap("删除");
        tap("确定");
    });
    see("合计：￥79.20");
    dontSee("史记");
}

TEST_F(PaperCart, WhatAnotherPhoneHasTakenOutGoesWhenItIsTouched) {
    openCart();
    const std::pair<const char*, Target> touches[] = {{"论语", markOf("论语")},
                                                      {"史记", the("增加").near("史记")}};
    for (const auto& [title, touched] : touches) {
        seller.world().run("DELETE FROM cartItems WHERE bookId IN (SELECT id FROM books WHERE title = ?)",
                           {title});
        tap(touched);
        see("购物车里已经没有这件商品");
        seeGo("购物车里已经没有这件商品");
        dontSee(title);
    }
    see("合计：￥39.60");
}

TEST_F(PaperCart, IsSettledOnlyAsItWasShown) {
    standin::World& world = seller.world();
    openCart();
    // Changes the server's data while the page still shows the old. Settling must then stop, show
    // the new total and send no balanceCart; the next change starts from there.
    const auto isShownFirst = [&](const char* change, const char* total) {
        SCOPED_TRACE(change);
        world.run(change, {standin::Books::paperRedChamber});
        tap("结算");
        seeGo("购物车有变化，请核对后再结算");
        see(total);
        EXPECT_TRUE(seller.requests("balanceCart").isEmpty());
    };
    isShownFirst("UPDATE cartItems SET count = 2 WHERE bookId = ?", "合计：￥217.00");
    isShownFirst("UPDATE cartItems SET isChecked = 0 WHERE bookId = ?", "合计：￥137.80");
    // The cheapest gift costs 6.90, and 137.80 + 6.90 = 144.70. The lambda passes the book's id to
    // each statement, so this one needs a place for it too; being a number other than 0, it is
    // true there.
    isShownFirst("UPDATE cartItems SET giftId = (SELECT id FROM exchangeGifts ORDER BY price LIMIT 1) "
                 "WHERE bookId IN (SELECT id FROM booksWithGifts) AND ?",
                 "合计：￥144.70");
    isShownFirst("UPDATE books SET price = price + 100 WHERE title = '论语' AND ?", "合计：￥146.70");
    tap("结算");
    see("提交订单");
}

TEST_F(PaperCart, TheSameGiftSendsNothingAndAFailedSwapShowsWhatIsTrue) {
    openCart();
    tap("去换购");
    tap("不参加换购");
    EXPECT_TRUE(seller.requests("removeGiftCart").isEmpty());
    tap("去换购");
    tap("茶经");
    // The old gift is already out of the cart when the new one is refused, so the cart has
    // neither, and the page must show that instead of going back to 茶经.
    seller.setReply("exchangeGiftCart", {{}, 200, "换购已经结束"});
    tap("去换购");
    tap("呐喊");
    seeGo("换购已经结束");
    dontSee("茶经");
    see("合计：￥177.40");
}

TEST_F(PaperCart, ACountThatIsScrolledAwayAtOnceIsNotLost) {
    const auto books = seller.world().rows("SELECT id FROM books WHERE mediaType = 3 AND stock > 9 LIMIT 12");
    for (const standin::Row& book : books)
        standin::putIntoCart(seller.world(), standin::Cart::paper, standin::People::xu, book.number("id"));
    openCart();
    const QPointF plus = onScreen(see(the("增加").at(0))).center();
    // The row leaves the screen before its count has been sent. The count must go out all the
    // same, which makes 12 + 1 = 13 copies.
    withoutWaiting([&] {
        tap(plus);
        scrollToEnd();
    });
    settle();
    pass(1);
    EXPECT_EQ(seller.requests("updateCart").size(), 1);
    see("纸质书 (13)");
}

TEST_F(PaperCart, ACountThatMeetsMidnightIsNotTakenBack) {
    openCart();
    const QPointF plus = onScreen(see(the("增加").near("红楼梦"))).center();
    withoutWaiting([&] {
        tap(plus);
        // The new day is announced while the count is still waiting to be sent; whatever that sets
        // off, the 4 + 1 copies must stay.
        NotificationCenter::shared().post(NewDayNotification);
    });
    settle();
    pass(1);
    EXPECT_EQ(seller.requests("updateCart").size(), 1);
    see("纸质书 (5)");
}

TEST_F(PaperCart, ASoldOutGiftCantBeTakenAndCostsNothing) {
    const auto setStock = [this](int stock) {
        seller.world().run("UPDATE books SET stock = ? WHERE title = '茶经' AND mediaType = 3", {stock});
    };
    setStock(0);
    openCart();
    tap("去换购");
    tap("茶经");
    seeGo("这本换购书已经售完");
    goBack();
    setStock(1);
    loadAnew();
    tap("去换购");
    setStock(0); // since the page was opened
    tap("茶经");
    seeGo("这本换购书已经售完");
    setStock(1);
    loadAnew();
    tap("去换购");
    tap("茶经");
    see("合计：￥187.30");
    seller.world().run("UPDATE books SET stock = 0 WHERE id IN (SELECT id FROM exchangeGifts)");
    tap("结算(5)");
    see("《茶经》刚刚售完，不能换购");
    tap("取消");
    // The gift stays in sight as out of stock but no longer costs or counts anything: 187.30 -
    // 9.90 = 177.40, with four copies to settle.
    see("合计：￥177.40");
    see(the("暂时缺货").near("茶经"));
    tap("结算(4)");
    see("提交订单");
}

TEST_F(PaperCart, ACountCanBeLoweredWhileFewerCopiesAreLeft) {
    openCart();
    // Five copies with two in stock: one fewer is still too many, but it is accepted, and 4 ×
    // 39.60 + 99.60 + 38.20 = 296.20. One more is refused, because it leads further away from the
    // stock.
    seller.world().run("UPDATE cartItems SET count = 5 WHERE bookId = ?", {standin::Books::paperRedChamber});
    seller.world().update("books", standin::Books::paperRedChamber, {{"stock", 2}});
    loadAnew();
    tap(the("减少").near("红楼梦"));
    see("合计：￥296.20");
    tap(the("增加").near("红楼梦"));
    see("仓库的里面那么多货~");
}

TEST_F(PaperCart, ACountThatHasJustBeenChangedIsNotLostByEditing) {
    openCart();
    const QPointF plus = onScreen(see(the("增加").near("红楼梦"))).center(),
                  edit = onScreen(see("编辑")).center();
    withoutWaiting([&] {
        tap(plus);
        tap(edit);
        tap(markOf("论语", false));
    });
    settle();
    see(markOf("论语"));
    see(markOf("红楼梦", false));
    tap("完成");
    // The mark on 论语 hasn't touched its check, and the second copy of 红楼梦 is in the total: 177.40
    // + 39.60.
    see("合计：￥217.00");
}

TEST_F(PaperCart, WithoutAServerChecksAndCountsJumpBack) {
    openCart();
    stopServer();
    tap(markOf("红楼梦"));
    EXPECT_EQ(hud(), "连接失败，请检查你的网络");
    dontSee("未选");
    // Lets the message disappear, or the wait below would be content with the old one.
    pass(4);
    tap(the("增加").near("红楼梦"));
    ASSERT_TRUE(waitUntil([] { return !hud().isEmpty(); }));
    EXPECT_EQ(first<TextStepper>().value(), 1);
    tap("全选");
    EXPECT_EQ(hud(), "连接失败，请检查你的网络"); // the books stay
    startServer();
    pullToRefresh();
    see("合计：￥177.40");
}

TEST_F(PaperCart, ACountWhoseAnswerWasLostShowsWithItsTotal) {
    openCart();
    // The server stores the count, but this one answer breaks off. The page mustn't simply jump
    // back to 1, as it does when the server can't be reached at all.
    seller.server.breaksOnce = true;
    seller.server.breakAfter = 3;
    tap(the("增加").near("红楼梦"));
    see("合计：￥217.00");
    EXPECT_EQ(first<TextStepper>().value(), 2);
    see("纸质书 (5)");
}

TEST_F(PaperCart, EditModeMarksApartFromTheChecksAlsoAfterAReload) {
    openCart();
    tap("编辑");
    // A load in the middle of editing must not turn the checks into marks, so 删除 still finds
    // nothing chosen.
    NotificationCenter::shared().post(EBookAddToCartNotification);
    settle();
    tap("删除");
    seeGo("没有选择商品");
    tap(markOf("红楼梦", false));
    tap("收藏");
    seeGo("收藏成功");
    dontSee("未选");

    tap("编辑");
    tap(markOf("红楼梦", false));
    tap("删除");
    tap("取消");
    EXPECT_TRUE(seller.requests("deleteCart").isEmpty());
    tap("删除");
    tap("确定");
    see("合计：￥137.80");
    see("编辑");
    EXPECT_TRUE(seller.requests("uncheckItemCart").isEmpty());
}

TEST_F(PaperCart, OnlyARefusalMakesTheApplicationForgetItsCart) {
    const auto cartAfterAdding = [] {
        Object sender;
        ended(addToCart(sender, QString::number(standin::Books::paperRedChamber) + ".1", {}, false));
        return ZQ50AppSettings::settings().paperCartID;
    };
    signInAs(standin::People::xu);
    const QString id = cartAfterAdding();
    EXPECT_NE(id, "");
    // A lost connection says nothing about the cart, so its id has to be kept. Only the server's
    // refusal further down clears it.
    stopServer();
    EXPECT_EQ(cartAfterAdding(), id);
    startServer();
    seller.setReply("appendCart", {{}, 200, "购物车不存在"});
    EXPECT_EQ(cartAfterAdding(), "");
}

TEST_F(PaperCart, EachCartKeepsItsOwnEditMode) {
    openCart();
    tap("编辑");
    swipe(rightwards);
    see("空空如也怎么能忍？");
    dontSee("编辑"); // there is nothing
    tap("纸质书 (4)");
    see("完成");
}

TEST_F(PaperCart, SettlingNeedsACheckAndAnAccount) {
    open("sb://BookStore/BookDetailController",
         {{"saleOrProductID", "2000000001"}, {"mediaID", "2000000001"}, {"bookType", 3}});
    tap("加入购物车");
    tap("购物车");
    // The book comes into the cart checked, so this takes the check away, and the second tap gives
    // it back.
    tap("全选");
    tap("结算");
    seeGo("没有选择商品");
    tap("全选");
    tap("结算(1)");
    see("登录");
    EXPECT_TRUE(seller.requests("balanceCart").isEmpty());
}

TEST(PaperCartPrices, TheLowestThatIsGivenCounts) {
    // The columns are the promoted, mobile and sale prices and the expected one. Unlike with a
    // gift, 0 means here that a price isn't given, so it is skipped unless all are 0. In the third
    // case the mobile price of 35 is given but higher, so 30 counts.
    const double cases[][4] = {{0, 0, 30, 30}, {25, 28, 30, 25}, {0, 35, 30, 30}, {0, 0, 0, 0}};
    for (const auto& [promoted, mobile, sale, expected] : cases) {
        const auto product = make<Product>();
        product->promo_price = promoted;
        product->mobile_exclusive_price = mobile;
        product->sale_price = sale;
        EXPECT_EQ(product->bs_price(), expected);
    }
}
