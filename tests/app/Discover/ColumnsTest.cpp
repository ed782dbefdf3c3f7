/*
 * Follows the unread marks and article cards of the Discover tab and its columns. Counts from the
 * server become badges, opening a column clears its badge, and reading an article greys its card;
 * several tests run the app more than once to see what survives a restart. Cards must also take up
 * what happens elsewhere, such as a praise, a comment or a deletion on the article's page. The
 * remaining tests cover channels, empty columns and recovery from errors.
 */
#include "app/Common/TabBadgeBusiness.h"
#include "app/Common/UserInfo.h"
#include "app/Discover/Columns/DiscoverChapterListController.h"
#include "app/Discover/Columns/DiscoverChapterListItemCell.h"
#include "app/Discover/Tab/DiscoverChannelController.h"
#include "app/Shared/Comments/CommentItemCell.h"
#include "app/ZQFramework/Controller/ZQTabBarController.h"
#include "platform/ui/components/BadgeView.h"
#include "platform/ui/photos/PhotoBrowser.h"
#include "tests/app/Discover/Discoverer.h"
#include "tests/app/support/Logged.h"

namespace {
struct Columns : Discoverer {
    static bool tabHasDot() {
        // The dot is found by its tag; a null view turns into false.
        return TabBadgeBusiness::currentTabBarController()->tabBar->viewWithTag(-10003);
    }
    static QStringList badges() {
        QStringList counts;
        for (const BadgeView* badge : all<BadgeView>())
            counts << badge->text();
        return counts;
    }
    static DiscoverChapterListItemCell& card() { return first<DiscoverChapterListItemCell>(); }
    // Counts the rows the list knows, including those without a cell on the screen.
    static qsizetype cardCount() { return top<DiscoverChapterListController>().proxy->cellViewModels.size(); }
};
}

TEST_F(Columns, AnArticleThatWasReadStaysGreyAndItsColumnSeen) {
    life([&] {
        launch();
        EXPECT_TRUE(waitUntil(tabHasDot));
        tap("发现");
        EXPECT_FALSE(tabHasDot());
        // 23 belongs to the daily column and disappears once that is opened; 25 belongs to
        // another.
        EXPECT_EQ(badges(), (QStringList{"23", "25"}));
        signInAs(standin::People::lin);
        enter("每日一文");
        const int praises = card().praiseButton->title().toInt();
        // The list grows page by page up to 23, the number its badge had promised.
        for (const int count : {20, 23}) {
            scrollToEnd();
            EXPECT_EQ(cardCount(), count);
        }
        tap("把杜甫从头读一遍");
        awaitBody();
        EXPECT_GT(header().detailView->height(), 5 * article().tableView->height());
        // The point has to lie on a picture of the article; the browser that opens holds both of
        // its pictures.
        tap({187, 260});
        EXPECT_EQ(first<PhotoBrowser>().imageCount, 2);
        tap({187, 330});
        tap("点赞");
        EXPECT_EQ(hud(), "点赞成功！经验+1");
        tap(article().inputView->textView);
        send("读完了");
        goBack();
        auto* shown = all<DiscoverChapterListItemCell>().first();
        EXPECT_EQ(shown->praiseButton->title().toInt(), praises + 1);
        // Compared with the server's records, as the article may have had comments before this
        // one.
        EXPECT_EQ(shown->commentButton->title().toInt(),
                  seller.world().number("SELECT count(*) FROM comments WHERE targetId = ?", {longArticle}));
        EXPECT_EQ(shown->chapterTitle->textColor().name(), "#666666");
    });
    // A second run of the app: the opened column and the read article must have been stored. The
    // last card stays black, so the grey follows the article and not the column.
    life([&] {
        open("sb://Discover");
        EXPECT_FALSE(badges().contains("23"));
        tap("每日一文");
        EXPECT_EQ(card().chapterTitle->textColor().name(), "#666666");
        EXPECT_EQ(all<DiscoverChapterListItemCell>().last()->chapterTitle->textColor().name(), "#000000");
    });
}

TEST_F(Columns, WhatNobodyHasOpenedIsStillNewAfterARestart) {
    const auto seeAllAsNew = [&] {
        open("sb://Discover");
        EXPECT_EQ(badges(), (QStringList{"23", "25"}));
    };
    // Seeing the badges doesn't count as opening the columns, so both runs must find the same
    // numbers.
    life(seeAllAsNew);
    life(seeAllAsNew);
}

TEST_F(Columns, WhoSignsInForTheFirstTimeFindsNewWhatTheGuestHasNotRead) {
    for (const qint64 person : {standin::People::lin, standin::People::zhou}) {
        life([&] {
            launch();
            signInAs(person);
        });
        life([&] {
            open("sb://Discover");
            EXPECT_EQ(badges(), (QStringList{"23", "25"}));
            // Logs out so that the next person signs in from a guest's state again, not from that
            // of the person before.
            UserInfo::userLogout();
            settle();
        });
    }
}

TEST_F(Columns, ACountThatComesLateDoesNotMarkAnOpenedColumn) {
    open("sb://Discover");
    tap("书架");
    // Holds back the counts so that the column is opened before they arrive. The late answer still
    // speaks of 23 new articles and must not restore the badge.
    seller.server.delay = 0.3;
    withoutWaiting([] {
        tap("发现");
        tap("每日一文");
    });
    see("把杜甫从头读一遍");
    // With the server gone, no fresh count can put the badges right on return; what shows is what
    // the late answer left.
    stopServer();
    goBack();
    EXPECT_EQ(badges(), QStringList{"25"});
}

TEST_F(Columns, ABadgeIsTappedOrDraggedAway) {
    open("sb://Discover");
    // A pull of 20 points is too short and the badge springs back; the longer one below tears it
    // off.
    drag("23", {-20, 0});
    EXPECT_EQ(badges().size(), 2);
    drag("23", {-120, 30});
    tap("25");
    EXPECT_EQ(badges(), QStringList());
    // Changing tabs must not bring back badges that were dismissed by hand.
    tap("书架");
    tap("发现");
    EXPECT_EQ(badges(), QStringList());
    tap("书友圈");
    see("登录");
}

TEST_F(Columns, ACardPraisesOnceAndOpensAtTheComments) {
    signInAs(standin::People::lin);
    enter("每日一文");
    const int praises = card().praiseButton->title().toInt();
    tap(card().praiseButton);
    // The second tap is answered with a notice and adds nothing, so the count rises by one.
    tap(card().praiseButton);
    EXPECT_EQ(hud(), "您已赞过");
    EXPECT_EQ(card().praiseButton->title().toInt(), praises + 1);
    tap(card().commentButton);
    awaitBody();
    // Comment cells are there without any scrolling, so the page has opened at the comments.
    EXPECT_FALSE(all<CommentItemCell>().isEmpty());
}

TEST_F(Columns, AnArticleThatWasDeletedElsewhereLeavesItsColumn) {
    enter("每日一文");
    const QString title = card().chapterTitle->text();
    // Deleted on the server while the card is still listed; opening it reveals this, and the
    // column must drop the card on return.
    seller.world().remove("articles", card().card()->digestId.toLongLong());
    tap(title);
    see("文章已经被删除");
    goBack();
    dontSee(title);
}

TEST_F(Columns, WhatWasPraisedOnAnotherPhoneStaysPraised) {
    signInAs(standin::People::lin);
    enter("每日一文");
    const QString praises = card().praiseButton->title();
    // The server says the praise was given before. The heart turns pink, but the number stays,
    // since that praise is already part of it.
    seller.setReply("praiseComment", {{}, PraiseCommentRequest::praisedBefore, "您已赞过"});
    tap(card().praiseButton);
    EXPECT_EQ(hud(), "您已赞过");
    EXPECT_EQ(card().praiseButton->image(), UIImage::imageNamed("faxian_like_pink"));
    EXPECT_EQ(card().praiseButton->title(), praises);
}

TEST_F(Columns, ChannelsAreSwipedAndChosenByTitle) {
    enter("频道");
    see("红楼夜话");
    swipe(leftwards);
    EXPECT_EQ(top<DiscoverChannelController>().segmentedControl->selectedSegmentIndex(), 1);
    tap("生活");
    EXPECT_EQ(top<DiscoverChannelController>().current(), 3);
    see("睡前十分钟");
}

TEST_F(Columns, PagesRecoverFromNonsenseAndFromAStoppedServer) {
    // Needed because one of the pages below asks a guest to sign in.
    signInAs(standin::People::lin);
    const QMap<QString, QString> pages{{"频道", "红楼夜话"},
                                       {"每日一文", "把杜甫从头读一遍"},
                                       {"书友圈", "发布了一篇"},
                                       {"附近的人", "半夏"}};
    for (const auto [entry, content] : pages.asKeyValueRange()) {
        open("sb://Discover");
        expectError("json parse error");
        // First an answer that can't be parsed, then no server at all: each time the refresh must
        // remain on offer, without a spinner left behind, until a proper answer brings the
        // content.
        seller.setRawAnswer({200, {}, "<html>"});
        tap(entry);
        see("刷新");
        seller.clearRawAnswer();
        stopServer();
        tap("刷新");
        EXPECT_FALSE(hasHUD());
        startServer();
        tap("刷新");
        see(content);
        goBack();
    }
}

TEST_F(Columns, OneWithoutArticlesSaysSo) {
    // A success with an empty list is no failure and has its own text, yet a refresh must still be
    // possible.
    seller.setReply("getDigestHomePageList", {{{"digestList", QJsonArray()}, {"hasNext", false}}});
    enter("新书试读");
    see("现在还没有文章");
    seller.clearReply("getDigestHomePageList");
    tap("刷新");
    EXPECT_GT(cardCount(), 0);
    dontSee("现在还没有文章");
}
