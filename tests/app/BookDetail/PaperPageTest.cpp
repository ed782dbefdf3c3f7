/*
 * Exercises the page of a paper book: region and stock, the number of copies, the cart, and the
 * way to an order. Much of it is about answers that get lost after the seller has acted, where a
 * repeated tap must not add copies twice; those tests count rows in the seller's world instead of
 * trusting the page. The last two leave the page aside and drive the stepper and the cart's
 * counter directly. No fixture is needed beyond AppTest, so PaperPage is merely another name for
 * it.
 */
#include "app/BookStore/Detail/Buttons/PaperBookBuyCell.h"
#include "app/Services/Purchases/Cart/CartObserverBusiness.h"
#include "app/Services/Reading/ZQBaseReaderViewController.h"
#include "app/ZQ50UI/Stepper/TextStepper.h"
#include "app/ZQFramework/Category/ZQ50Formater.h"
#include "app/ZQFramework/Notifications.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/Now.h"
#include "platform/ui/components/BadgeView.h"
#include "standin/books/BookFiles.h"
#include "tests/app/BookDetail/BookPage.h"

using PaperPage = AppTest;

TEST_F(PaperPage, TheRegionDecidesStockAndArrivalAndIsKept) {
    // The date is counted from the seller's day, so the expected text moves along with it.
    const auto arrival = [&](int days) {
        return "预计" + ZQ50Formater::stringFromInterval(seller.world().inDays(days), "yyyy年M月d日") +
               "送达";
    };
    life([&] {
        seller.world().run("DELETE FROM addresses"); // the default one would give the region
        signInAs(lin);
        findBook("红楼梦", true);
        see("省>市>区");
        chooseRegion({"西藏", "拉萨市", "城关区"});
        see("售罄");
        chooseRegion({"浙江", "杭州市", "西湖区"});
        see("有货");
        see(arrival(2));
        seller.setReply("appendCart", {.code = 500, .message = "出错了"});
        tap(the("加入购物车").at(0));
        EXPECT_EQ(hud(), "出错了");
        seller.clearReply("appendCart");
        tap("增加");
        // One copy was refused with an error, then two are added, so the cart must hold 2. A count
        // of 3 would mean that the refused one had gone in, and 1 that the stepper's change came
        // too late.
        tap(the("加入购物车").at(0)); // before the stepper has told of its change
        EXPECT_EQ(hud(), "商品已加入购物车");
        EXPECT_EQ(seller.world().number("SELECT count FROM cartItems WHERE userId = ?", {lin}), 2);
        EXPECT_EQ(first<BadgeView>().text(), "2");
    });
    life([&] {
        openBook(*this, Books::paperRedChamber);
        // The second life chooses no region and does not sign in, so region and badge must have
        // been kept.
        see("浙江 杭州市 西湖区");
        EXPECT_EQ(first<BadgeView>().text(), "2");
    });
}

TEST_F(PaperPage, CopiesWhoseAnswerWasLostAreInTheCartOnceAndComeBackAfterADeletion) {
    signInAs(lin);
    openBook(*this, Books::paperRedChamber);
    const auto copies = [&] {
        return seller.world().number("SELECT count FROM cartItems WHERE userId = ? AND cart = 'paper'",
                                     {lin});
    };
    // Adds what the stepper shows, with or without losing the answer. In both cases the seller
    // receives the request; only the app's knowledge of it differs.
    const auto add = [&](bool loses) {
        seller.server.breakAfter = loses ? 3 : -1;
        tap(the("加入购物车").at(0));
        seeGo(loses ? "连接失败，请检查你的网络" : "商品已加入购物车");
    };
    // The first answer is lost with 1 copy in the cart. The tap a day later repeats that same
    // addition, so 1 remains. As it succeeded, the next tap is a new addition and makes 2.
    add(true);
    setNow(currentDateTime().addDays(1));
    add(false);
    EXPECT_EQ(copies(), 1);
    add(true);
    EXPECT_EQ(copies(), 2);
    // The last addition of 1 is still unanswered. Sent again with 2, it is replaced and not
    // joined: 1 + 2 = 3.
    tap("增加");
    add(false); // two in place of the one that was added last
    EXPECT_EQ(copies(), 3);
    add(true);
    // The unanswered addition is gone from the cart, so its repetition must put the 2 copies in
    // again and not pass for done.
    seller.world().run("DELETE FROM cartItems");
    add(false);
    EXPECT_EQ(copies(), 2);
}

TEST_F(PaperPage, WhoHasSeenTheCartAddsFurtherCopiesThoughAnAnswerWasLost) {
    signInAs(lin);
    openBook(*this, Books::paperRedChamber);
    for (const bool hasSeenIt : {false, true}) { // else only the e-books beside it
        // Both rounds start from an empty cart, which makes the final counts comparable.
        seller.world().run("DELETE FROM cartItems WHERE userId = ?", {lin});
        seller.server.breakAfter = 3;
        tap(the("加入购物车").at(0));
        seeGo("连接失败，请检查你的网络");
        seller.server.breakAfter = -1;
        // By way of the e-book the cart opens on the e-books, and the lost copy shows merely as
        // the (1) beside 纸质书. The next tap then still counts as the repetition, giving 1. Who came
        // straight from the paper page has seen the copy itself and means a further one, giving 2.
        if (!hasSeenIt) tap("查看电子书");
        tap("购物车");
        see("纸质书 (1)");
        goBack();
        // The e-book's page lies between the cart and the paper book, so this round needs one step
        // back more.
        if (!hasSeenIt) goBack();
        tap(the("加入购物车").at(0));
        seeGo("商品已加入购物车");
        EXPECT_EQ(seller.world().number("SELECT count FROM cartItems WHERE userId = ?", {lin}),
                  hasSeenIt ? 2 : 1);
    }
}

TEST_F(PaperPage, SoldOutHasNoStepperAndAGreyButton) {
    openBook(*this, Books::paperJourneyWest);
    see("暂时缺货");
    // Without stock there is nothing to count, so the stepper must be absent and not just
    // disabled.
    EXPECT_TRUE(all<TextStepper>().isEmpty());
    const auto button = first<PaperBookBuyCell>().downloadButton;
    EXPECT_FALSE(button->isEnabled());
    EXPECT_EQ(button->backgroundColor(), QColor(195, 195, 195));
}

TEST_F(PaperPage, ABookThatIsNotOutYetIsOrderedInSeveralCopies) {
    signInAs(lin);
    openBook(*this, standin::bookTitled(seller.world(), "天工开物"));
    see("可预订");
    see("立即预订");
    dontSee("暂时缺货");
    tap("增加");
    tap(the("加入购物车").at(0));
    see("商品已加入购物车");
    tap("购物车");
    dontSee("暂时缺货");
    tap("增加");
    // Two copies come from the page and a third from the cart's own stepper: 3 times 34.20 is
    // 102.60. The order must take over that 3.
    see("合计：￥102.60");
    tap("结算");
    tap("提交订单");
    see("支付中心");
    EXPECT_EQ(seller.world().number("SELECT count FROM orderItems ORDER BY id DESC"), 3);
}

TEST_F(PaperPage, FailedStockAndRegionsCanBeAskedForAgain) {
    seller.setReply("getPaperMediaStock", {.code = 500, .message = "出错了"});
    seller.setReply("getAddressList", {.code = 500, .message = "出错了"});
    openBook(*this, Books::paperRedChamber);
    seller.clearReply("getPaperMediaStock");
    tap("点击重试");
    tap("省>市>区");
    // Cleared only after the region list has been opened, so the list fails first and its own 刷新
    // has to fetch it.
    seller.clearReply("getAddressList");
    tap("刷新");
    see("北京");
}

TEST_F(PaperPage, ShowsItsExcerptAndItsContents) {
    const auto& chapters =
        standin::chaptersOf(seller.world().get("books", Books::paperRedChamber).text("work"));
    openBook(*this, Books::paperRedChamber);
    tap("试读");
    // Eight characters are enough to know the excerpt by, wherever the page breaks the paragraph.
    see(chapters.first().paragraphs.first().left(8));
    goBack();
    tap("目录");
    see(chapters.last().title);
    EXPECT_TRUE(texts().contains(chapters.last().title));
}

TEST_F(PaperPage, WithoutAnExcerptTheEbooksTrialOpens) {
    // The seller's real answer is used with its excerpt alone replaced, so the rest of the page
    // stays as usual.
    StandIn::Reply reply = seller.ask("getPaperMedia", {{"productId", Books::paperJourneyWest}});
    QJsonObject book = reply.data["media"].toObject();
    book["extract"] = "";
    seller.setReply("getPaperMedia", {{{"media", book}}});
    openBook(*this, Books::paperJourneyWest);
    tap("试读");
    top<ZQBaseReaderViewController>();
}

TEST_F(PaperPage, ItsButtonsLeadToTheCartAndToAnOrder) {
    signInAs(lin);
    findBook("红楼梦", true);
    tap("购物车");
    see("空空如也怎么能忍？");
    goBack();
    tap("增加");
    tap("立即购买");
    // Two copies at 39.60. They go to the order without passing through the cart, which is why the
    // badge is still empty at the end.
    see("实付款：￥79.20");
    tap("提交订单");
    see("支付中心");
    tap("返回");
    see("图书详情");
    EXPECT_EQ(first<BadgeView>().text(), "");
}

TEST_F(PaperPage, TheStepperKeepsItsLimitsAndTellsOfABurstOnce) {
    TextStepper& stepper = *put(make<TextStepper>(), {20, 100, 108, 30});
    stepper.minimumValue = 1;
    stepper.maximumValue = 4;
    stepper.setValue(1);
    QList<qint64> told;
    stepper.newValueChannel().subscribe(&stepper, [&](qint64 value) { told << value; });
    tap("减少");
    EXPECT_EQ(hud(), "数量不可以再减少了");
    // From 1 the value goes to 2, 3 and 4, and the fourth call is refused at the maximum.
    // Subscribers hear of it once, after a pause, with the last value: one 4 instead of three
    // messages.
    for (int taps = 0; taps < 4; ++taps)
        stepper.increase();
    see("仓库的里面那么多货~");
    pass(4);
    EXPECT_EQ(told, QList<qint64>{4});

    tap("4");
    type("输入数量", "");
    tap("确定");
    see("至少买一件吧~");
    // 250 is above the maximum, so the field falls back to 4, whereas an empty entry is refused
    // when it is confirmed. Only the 2 gets through and is told.
    type("输入数量", "250");
    EXPECT_EQ(all<UITextField>().first()->text(), "4");
    type("输入数量", "2");
    tap("确定");
    pass(1);
    EXPECT_EQ(told, (QList<qint64>{4, 2}));
    dontSee("确定");
}

TEST_F(PaperPage, TheCounterComparesWholeIdsAndForgetsWhoLeaves) {
    seller.setReply(
        "getProductTotalCount",
        {{{"mediaIds", "1234,5678"}, {"eBooksCount", 2}, {"paperBooksAllCount", 98}, {"allBooksCount", 1}}});
    signInAs(lin);
    CartObserverBusiness& counter = CartObserverBusiness::observer();
    EXPECT_TRUE(counter.isExistInEbookCart("5678"));
    // 23 is a part of 1234 but no id in the list; a plain search in the text would find it.
    EXPECT_FALSE(counter.isExistInEbookCart("23"));
    QStringList badges;
    QObject listener;
    counter.badgeSignal().subscribe(&listener, [&](const QVariant& text) { badges << text.toString(); });
    counter.updatePBookCartCount(97);
    NotificationCenter::shared().post(UserDidLogoutNotification);
    // The badge adds e-books and paper books: 2 + 98 = 100 is shown as 99+, and 2 + 97 = 99 in
    // figures. allBooksCount, set to 1, has no part in it. Signing out empties the text.
    EXPECT_EQ(badges, (QStringList{"99+", "99", ""}));
    settle();
}
