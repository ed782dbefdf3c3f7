/*
 * Checks which page a link or a pushed item opens, and with what. The two opened() helpers set the
 * navigation back to one blank page, open something and return the parameters of the top page as a
 * map, so that a test compares whole maps and an empty one means that nothing was opened. Other
 * tests launch the app and let a link come in over a sheet, a presented page or waiting questions.
 * The last one checks the reading of the query by itself.
 */
#include "app/BookStore/Detail/Page/BookDetailController.h"
#include "app/Start/AppDelegate.h"
#include "app/Start/Launch.h"
#include "app/ZQ50UI/Popup/Asking.h"
#include "app/ZQ50UI/Popup/AskingInTurn.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "app/ZQFramework/Route/ZQRouteInfo.h"
#include "platform/core/Properties.h"
#include "platform/ui/UINavigationController.h"
#include "standin/StandIn.h"
#include "standin/core/World.h"
#include "tests/app/support/AppTest.h"

namespace {
class Links : public AppTest {
protected:
    // What an item of this type opens a page with; empty when it opens none.
    QVariantMap opened(quint64 contentType, const ZQRouteInfo& info) {
        // Without the blank page, what an earlier call opened could pass for the result of this
        // one.
        navigation()->setViewControllers({make<UIViewController>()}, false);
        ZQRoute::route().pushToView(ContentKind(contentType), info);
        return params(*navigation()->topViewController()).map();
    }
    // What the link opened the book page with; empty when it opened nothing.
    QVariantMap opened(const QString& link) {
        navigation()->setViewControllers({make<UIViewController>()}, false);
        if (!delegate->openURL(QUrl(link), {})) return {};
        pass(1);
        // Any other page on top gives null here and so counts as nothing opened.
        const auto* page = qobject_cast<BookDetailController*>(navigation()->topViewController());
        return page ? params(*page).map() : QVariantMap();
    }

    const Ref<AppDelegate> delegate = make<AppDelegate>();
};

QVariantMap book(const QString& product, const QString& media, int type) {
    return {{"saleOrProductID", product}, {"mediaID", media}, {"bookType", type}};
}
}

TEST_F(Links, OpenBooks) {
    // Without a mediaID the product's number serves for both, and without a type it is 2.
    EXPECT_EQ(opened("velmora://openPage?productID:123"), book("123", "123", 2));
    EXPECT_EQ(opened("velmora://openPage?productID:1&mediaID:2&type:3"), book("1", "2", 3));
    // The host does not matter, and "product" between slashes names the book as well as productID
    // does.
    EXPECT_EQ(opened("velmora://anything//product//:77"), book("77", "77", 2));
}

TEST_F(Links, NothingHidesWhatTheyOpen) {
    launch();
    // The smallest id in the table is taken so that the book surely exists.
    const auto openAndGoBack = [&] {
        openFromOutside("velmora://openPage?productID:" + seller.world().text("SELECT min(id) FROM books"));
        top<BookDetailController>();
        dontSee("真的吗？");
        goBack();
    };
    // A link has to close the open sheet for good: it must not be there after going back either.
    // The second round does the same with a page presented on top.
    askOnSheet(nullptr, "真的吗？", {{"真的"}});
    see("真的吗？");
    openAndGoBack();
    dontSee("真的吗？");
    navigation()->topViewController()->presentViewController(make<UIViewController>(), true);
    settle();
    openAndGoBack();
}

TEST_F(Links, WhatTheStartAsksWaitsUntilTheirPageHasBeenLeft) {
    launch();
    const auto ask = [](const QString& question) {
        askInTurn([=] { return askInAlert(nullptr, question, "", {{"好"}}); });
    };
    ask("第一问");
    ask("第二问");
    see("第一问");
    openFromOutside("velmora://openPage?productID:" + seller.world().text("SELECT min(id) FROM books"));
    // Time enough for a question to come back if it did not wait for the page to be left.
    pass(5);
    dontSee("第一问");
    dontSee("第二问");
    goBack();
    // The first question was on the screen but had no answer, so it is asked again, and before the
    // second.
    for (const char* question : {"第一问", "第二问"}) {
        see(question);
        tap("好");
    }
}

TEST_F(Links, OpenNothingWithoutAProduct) {
    expectError("miss saleOrProductID");
    EXPECT_EQ(opened("velmora://openPage?mediaID:2"), QVariantMap());
    // openURL() itself says no to each: a link without a query, one with "=" for the colon, a
    // foreign scheme and an empty link.
    for (const char* link :
         {"velmora://openPage", "velmora://openPage?productID=1", "http://example.com/", ""})
        EXPECT_FALSE(delegate->openURL(QUrl(link), {})) << link;
}

TEST_F(Links, OneThatCannotBeOpenedSaysSo) {
    expectError("cannot open");
    launch();
    EXPECT_FALSE(Launch().openURL(QUrl("velmora://openPage?chapter:1")));
    EXPECT_EQ(hud(), "无法打开这个链接");
}

TEST_F(Links, OpenItemsByTheirContentType) {
    const auto info = make<ZQRouteInfo>();
    info->bookType = 1;
    QVariantMap pushed = book("", "", 1);
    pushed["orderSource"] = "push";
    // Type 0 adds where the order came from; type 18 opens with the same values but without that.
    EXPECT_EQ(opened(0, *info), pushed);
    EXPECT_EQ(opened(1, *info), QVariantMap());
    EXPECT_EQ(opened(18, *info), book("", "", 1));
    // info is filled step by step, so each expectation rests on all values set above it.
    info->saleOrProductID = "7";
    EXPECT_EQ(opened(2, *info), book("7", "", 1));
    info->channelID = "c";
    EXPECT_EQ(opened(5, *info), (QVariantMap{{"channelID", "c"}}));
    EXPECT_EQ(opened(6, *info), (QVariantMap{{"channelID", "c"}, {"bookListID", ""}}));
    for (const quint64 none : {3, 4, 9, 10, 13, 14, 19, 21, 99})
        EXPECT_EQ(opened(none, *info), QVariantMap()) << none;

    // The article is passed as an object and not as plain values, so its properties are read one
    // by one.
    const auto article = refIn<Object>(opened(7, *info)["articleInfo"]);
    ASSERT_TRUE(article);
    EXPECT_EQ(article->valueForKey("articleType"), "");
    EXPECT_EQ(article->valueForKey("channelID"), "c");
}

TEST(LinkQuery, IsReadInPairs) {
    // A key that comes several times gathers its values in a list, in their order.
    EXPECT_EQ(AppDelegate::dictionaryFromQuery("a:1&a:2&a:3"),
              (QVariantMap{{"a", QVariantList{"1", "2", "3"}}}));
    // Only the first pair remains, with key and value decoded. The others are dropped: "=" for the
    // colon, a second colon, an escape that is none, a byte that is not UTF-8, and a key without a
    // value.
    EXPECT_EQ(AppDelegate::dictionaryFromQuery("%E4%B9%A6:%E4%B9%A6&b=1&c:1:2&d:%zz&e:%FF&f"),
              (QVariantMap{{"书", "书"}}));
}
