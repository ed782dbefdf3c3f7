/*
 * Sharing into a bar is followed from three starting points: the reader, the share pop-up and the
 * business classes themselves. A test picks a bar from the list, may add a remark, sends, and then
 * reads the stored post through latestPost. The list is also tested for paging, search and order,
 * and the last test checks, kind by kind, how a ShareInfo becomes a post.
 */
#include "tests/app/BookBar/BarVisitor.h"

#include "app/BookBar/Sharing/ShareToBarBusiness.h"
#include "app/BookBar/Sharing/ShareToBarListController.h"
#include "app/Shared/Sharing/ShareChannel.h"
#include "app/Shared/Sharing/SharePopupController.h"
#include "platform/ui/UINavigationController.h"

namespace {
struct ShareToBar : BarVisitor {
    void pickBars() {
        offerNote();
        tap("分享到书吧");
    }
    // The taps near the right edge turn three pages, to a place where the tests find text under
    // their long press.
    void openThePoemsAs(qint64 person) {
        signInAs(person);
        tap("唐诗三百首");
        for (int page = 0; page < 3; page++)
            tap({330, 330});
    }
    static QStringList listedBars() { return listed(*top<ShareToBarListController>().proxy, "barName"); }
    // The highest id comes first, so this is the post made last.
    standin::Row latestPost() { return seller.world().row("SELECT * FROM posts ORDER BY id DESC"); }
};
}

TEST_F(ShareToBar, ANoteBecomesAPostAndItsBarComesFirstAfterARestart) {
    life([&] {
        openThePoemsAs(People::lin);
        longPress({120, 300});
        tap("笔记");
        type("请输入笔记内容", "读到这里停了很久");
        tap("保存");
        pass(6); // until the tip has gone
        tap({120, 298});
        tap("分享");
        tap("分享到书吧");
        tap("鲁迅");
        type("说点什么吧", "值得一读");
        tap("发送");
        EXPECT_EQ(hud(), "分享成功");
        // The post is put together from the remark, the note and the passage, in that order. The
        // remark was typed without its full stop, which is added on the way.
        EXPECT_TRUE(latestPost().text("content").startsWith(
            "分享给大家的理由：“值得一读。”\n读书有感：【读到这里停了很久】\n【有二"));
        seeGo("我的书吧");
        openBar(Bars::luXun);
        see("值得一读");
    });
    life([&] {
        launch();
        pickBars();
        // The bar shared to in the first life leads the list, so that choice outlives the restart.
        EXPECT_EQ(listedBars().first(), "鲁迅");
    });
}

TEST_F(ShareToBar, APassageGoesFromTheReaderIntoABar) {
    openThePoemsAs(People::lin);
    longPress({120, 300});
    tap("分享");
    tap("分享到书吧");
    tap("唐诗宋词");
    tap("发送");
    seeGo("我的书吧");
    EXPECT_EQ(latestPost().number("barId"), Bars::poetry);
    // Without a remark or a note, the post begins directly with the passage in its brackets.
    EXPECT_TRUE(latestPost().text("content").startsWith("【"));
}

TEST_F(ShareToBar, APictureIsUploadedFirstAndAFailureKeepsTheList) {
    signInAs(People::lin);
    const auto picture = make<ShareInfo>();
    picture->moduleType = ContentKind::PictureInBook;
    picture->image = UIImage::imageNamed("logo-bar");
    // The channel is named here, so the list of bars opens without a tap in the pop-up.
    SharePopupController::shareController().shareWithInfo(picture, ShareChannel::BookBar,
                                                          navigation()->topViewController());
    // Only the sending fails; the upload of the picture is left to work.
    seller.setReply("shareToBar", {{}, 1, "吧里太挤了"});
    tap("连载追更");
    type("说点什么吧", "好图");
    tap("发送");
    see("分享失败~~~");
    see("吧里太挤了");
    seller.clearReply("shareToBar");
    pass(4);
    tap("连载追更");
    // The remark typed before the failure is still there and need not be typed again.
    see("好图");
    tap("发送");
    EXPECT_TRUE(latestPost().text("pictures").contains("upload"));
}

TEST_F(ShareToBar, BarsComeByPagesAndCanBeSearched) {
    signInAs(People::chen);
    pickBars();
    EXPECT_EQ(listedBars().size(), 20);
    scrollToEnd();
    QStringList bars = listedBars();
    EXPECT_EQ(bars.size(), 40);
    // Nothing is removed if the check holds, so the list can serve below as the expected order of
    // all 40 bars.
    EXPECT_EQ(bars.removeDuplicates(), 0);

    // Cancelling has to restore both loaded pages, whether nothing was typed or a search found no
    // bar. The line break at the end acts as the return key that starts the search.
    for (const char* nothing : {"", "没有这个吧\n"}) {
        tap("搜索我的吧");
        type(nothing);
        tap("取消");
        dontSee("没有搜到您想要的结果！");
        EXPECT_EQ(listedBars(), bars);
    }
    tap("搜索我的吧");
    type(&first<UITextField>(), "没有这个吧\n");
    see("没有搜到您想要的结果！");
    type(&first<UITextField>(), "红楼\n");
    EXPECT_EQ(listedBars(), QStringList{"红楼梦"});
    tap("红楼梦");
    see("发送");
    // A tap beside the dialog closes it and leaves the list open.
    tap({20, 600});
    dontSee("发送");
    see("我的书吧");
}

TEST_F(ShareToBar, WhoHasNoBarIsToldSo) {
    signInAs(People::xu);
    pickBars();
    see("您还没有加入书吧呢，去书吧广场看看吧！");
    EXPECT_FALSE(hasHUD());
}

TEST_F(ShareToBar, CreatedAndJoinedBarsAreCountedApartAndABriefCanBeChanged) {
    signInAs(People::chen);
    const auto mine = make<ZQMyBarBusiness>();
    ended(mine->loadMyJoinedBarAtPageIndex(0));
    EXPECT_TRUE(mine->hasMoreData());
    // The same object now loads the created bars. Its model, total and hasMoreData follow the
    // latest load, so the joined bars, which had more pages, no longer show in them.
    const auto created = ended(mine->loadMyInstalledBarAtPageIndex(0)).result();
    EXPECT_EQ(mine->model().value<CellViewModels>().size(), 2);
    EXPECT_EQ(mine->totalCount(), 2);
    EXPECT_FALSE(mine->hasMoreData());

    MyBarModel& bar = *created->barList.first();
    bar.barDesc = "新的简介";
    ended(ZQMyBarBusiness::editMyBarInfo(bar));
    EXPECT_EQ(seller.world().get("bars", bar.barId.toLongLong()).text("brief"), "新的简介");
}

TEST(SharedPost, HasTheKindTheCardTheSourceAndTheTextOfWhatIsShared) {
    struct Case {
        ContentKind module;
        QString mediaID, picture, summary;
        int column;
        QString post; // kind, card, source, book type, column, picture, text
    };
    // Fields are joined by single blanks, so an empty one leaves two in a row. The note with the
    // mediaID local-1, for instance, gives "42 1  0 - a.png 【句】" because its source stays empty.
    // The first case shows that a picture address loses everything from the question mark on, and
    // a dash means that no column was set: 7000 gives 5 for a guide article, while 5000 gives none
    // for a discover article.
    const Case cases[] = {
        {ContentKind::Book, "19", "a.jpg?x=b.jpg", "简", 0, "41 1 19 2 - a.jpg "},
        {ContentKind::Passage, "19", "", "句", 0, "42 0 19 0 -  【句】"},
        {ContentKind::Note, "local-1", "a.png", "句", 0, "42 1  0 - a.png 【句】"},
        {ContentKind::PictureInBook, "19", "a.jpg", "", 0, "50 1 19 0 - a.jpg "},
        {ContentKind::Channel, "", "", "", 0, "43 1 channel 0 -  "},
        {ContentKind::BookList, "", "", "", 0, "47 1 list 0 -  "},
        {ContentKind::GuideArticle, "", "", "", 7000, "49 0 digest 0 5  "},
        {ContentKind::DiscoverArticle, "", "a.jpg", "", 5000, "44 1 digest 0 - a.jpg "},
        {ContentKind::WebPage, "", "", "简", 0, "48 1 0 0 -  简"},
        {ContentKind::Bar, "", "", "简", 0, "45 1 bar 0 -  "},
        {ContentKind::Post, "", "a.jpg", "", 0, "46 2 digest 0 - a.jpg "},
        {ContentKind::Post, "", "", "简", 0, "46 0 digest 0 -  "},
    };
    for (const Case& each : cases) {
        const auto info = make<ShareInfo>();
        info->moduleType = each.module;
        info->imageURL = each.picture;
        info->summary = each.summary;
        // Each id is a different word, so the source in the result tells which of them was taken
        // for that kind.
        info->routeInfo = ZQRouteInfo::routeWithChannelID("channel", "digest", each.column, "list", "sale",
                                                          each.mediaID, 0, {}, {}, "bar");
        const ShareToBarInfo post = ShareToBarBusiness::postFor(*info);
        const QStringList fields{QString::number(post.postType),
                                 QString::number(post.cardType),
                                 post.shareSourceId,
                                 QString::number(post.bookType),
                                 post.targetSource ? QString::number(*post.targetSource) : "-",
                                 post.imgUrls,
                                 post.content};
        EXPECT_EQ(fields.join(' '), each.post);
    }
}
