/*
 * Shares articles out of the app by way of its own pages and checks that what arrives leads back
 * to the same article. The first three tests run through one table of article kinds and send each
 * to WeChat, to a friend's chat and to a book bar. The last one sends a long article to Weibo,
 * where it becomes a picture, and examines the pixels. Each test signs in and opens the article
 * before it touches the share pop-up.
 */
#include "app/Common/ZQGlobal.h"
#include "tests/app/Discover/Discoverer.h"
#include "tests/app/Share/Sharer.h"
#include "tests/app/support/WebHands.h"

#include <QUrlQuery>

namespace {
struct SharedArticle : Discoverer {
    // What identifies an article after sharing: its id, the number expected both as articleType
    // and as the link's targetSource, and the file name of the linked page.
    struct Kind {
        qint64 id;
        int source;
        const char* page;
    };
    // Two rows share a page, so the file name alone can't tell them apart and the source has to be
    // compared too.
    static constexpr Kind kinds[] = {{snow, 4000, "channelartical.html"},
                                     {longArticle, 2000, "discover-page.html"},
                                     {channelArticle, 7000, "channelartical.html"}};

    // Expects the article page to be on top already. It compares id and type first and then waits
    // for the body, so a wrong article is reported as such.
    static void expectOpen(const Kind& kind) {
        EXPECT_EQ(valueAtPath(article().articleInfo, "articleID"), QString::number(kind.id));
        EXPECT_EQ(valueAtPath(article().articleInfo, "articleType").toInt(), kind.source);
        awaitBody();
    }
};
}

TEST_F(SharedArticle, ItsLinkGoesByItsKind) {
    signInAs(standin::People::lin);
    for (const Kind& each : kinds) {
        read(each.id);
        tap("分享");
        tap("分享到微信好友");
        see("分享成功！");
        // The pointer difference is the row's index. It finds the right post because each round
        // adds one and posts() keeps them in the order of their file names.
        const QVariantMap post = Sharer::posts().value(&each - kinds).fields;
        const QUrl link(post["url"].toString());
        EXPECT_EQ(link.fileName(), each.page);
        EXPECT_EQ(QUrlQuery(link).queryItemValue("digestId").toLongLong(), each.id);
        EXPECT_EQ(QUrlQuery(link).queryItemValue("targetSource").toInt(), each.source);
        EXPECT_TRUE(post["title"].toString().contains(header().chapterTitle->text()));
        pass(3.5);
        goBack();
    }
}

TEST_F(SharedArticle, AFriendOpensItFromTheChat) {
    signInAs(standin::People::lin);
    ZQGlobal::setHasShowUserCenterGuide(true);
    ZQGlobal::setHasShowBookFriendGuideView(true);
    for (const Kind& each : kinds) {
        read(each.id);
        // Read while the article is still open, because the message in the chat is later found by
        // this title.
        const QString title = header().chapterTitle->text();
        tap("分享");
        tap("分享到书友");
        tap("沈书瑶");
        type("说点什么吧", "读读看");
        tap("发送");
        see("分享成功！");
        pass(3.5);
        open("sb://UserCenter");
        tap("书友");
        tap("沈书瑶");
        tap("私信");
        see("读读看");
        tap(title);
        expectOpen(each);
    }
}

TEST_F(SharedArticle, ABarsReadersOpenItFromItsPost) {
    signInAs(standin::People::lin);
    for (const Kind& each : kinds) {
        read(each.id);
        tap("分享");
        tap("分享到书吧");
        tap("唐诗宋词");
        type("说点什么吧", "读读看");
        tap("发送");
        EXPECT_EQ(hud(), "分享成功");
        seeGo("我的书吧");
        pass(3.5);
        open("code://PostContentController",
             {{"mediaDigestID", seller.world().number("SELECT max(id) FROM posts")}});
        inPage::see("读读看");
        // The bar words its link by the kind: source 7000 is offered as a 攻略, the other two as a
        // 文章.
        tap(each.source == 7000 ? "查看攻略" : "查看文章");
        expectOpen(each);
    }
}

TEST_F(SharedArticle, ALongOneGoesToWeiboAsAPictureWithTextToItsEnd) {
    signInAs(standin::People::lin);
    read(longArticle);
    // Measured before sharing, as the picture must keep the proportions of the whole body. One
    // that stopped early would be too short for its width.
    const QSizeF body = header().detailView->size();
    tap("分享");
    tap("分享到新浪微博");
    tap("发送");
    see("分享成功！");
    const QImage picture = Sharer::posts().value(0).picture;
    ASSERT_FALSE(picture.isNull());
    EXPECT_NEAR(double(picture.height()) / picture.width(), body.height() / body.width(), 0.1);
    EXPECT_EQ(picture.pixelColor(0, 0).alpha(), 255);
    // The picture is cut into eight bands, and one pixel column at a third of the width is read in
    // each. In a picture 800 high, band 0 covers rows 0 to 99. Plain background has one or two
    // colours there, while the smoothed edges of text bring more.
    constexpr int bands = 8;
    for (int band = 0; band < bands; ++band) {
        QSet<QRgb> colors;
        for (int y = picture.height() * band / bands; y < picture.height() * (band + 1) / bands; ++y)
            colors << picture.pixel(picture.width() / 3, y);
        EXPECT_GT(colors.size(), 2) << "band " << band << " is blank";
    }
}
