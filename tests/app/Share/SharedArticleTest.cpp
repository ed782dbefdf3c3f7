#include "tests/app/Discover/Discoverer.h"
#include "tests/app/Share/Sharer.h"

#include <QUrlQuery>

using SharedArticle = Discoverer;

TEST_F(SharedArticle, ItsLinkGoesByItsKind) {
    signInAs(standin::People::lin);
    const struct {
        qint64 id;
        int source;
        const char* page;
    } cases[] = {{snow, 4000, "channelartical.html"},
                 {longArticle, 2000, "discover-page.html"},
                 {channelArticle, 7000, "channelartical.html"}};
    for (const auto& each : cases) {
        read(each.id, each.source);
        tap("分享");
        tap("分享到微信好友");
        see("分享成功！");
        const QVariantMap post = Sharer::posts().value(&each - cases).fields;
        const QUrl link(post["url"].toString());
        EXPECT_EQ(link.fileName(), each.page);
        EXPECT_EQ(QUrlQuery(link).queryItemValue("digestId").toLongLong(), each.id);
        EXPECT_EQ(QUrlQuery(link).queryItemValue("targetSource").toInt(), each.source);
        EXPECT_TRUE(post["title"].toString().contains(header().chapterTitle->text()));
        pass(3.5);
        goBack();
    }
}

TEST_F(SharedArticle, ALongOneGoesToWeiboAsAPictureWithTextToItsEnd) {
    signInAs(standin::People::lin);
    read(longArticle, 2000);
    // The engine draws by the real clock, a while after the body has got its height.
    ASSERT_TRUE(waitUntil([] { return colorAt({187, 360}) != QColor(Qt::white); }));
    const QSizeF body = header().detailView->size();
    tap("分享");
    tap("分享到新浪微博");
    tap("发送");
    see("分享成功！");
    const QImage picture = Sharer::posts().value(0).picture;
    ASSERT_FALSE(picture.isNull());
    EXPECT_NEAR(double(picture.height()) / picture.width(), body.height() / body.width(), 0.1);
    EXPECT_EQ(picture.pixelColor(0, 0).alpha(), 255);
    constexpr int bands = 8;
    for (int band = 0; band < bands; ++band) {
        QSet<QRgb> colors;
        for (int y = picture.height() * band / bands; y < picture.height() * (band + 1) / bands; ++y)
            colors << picture.pixel(picture.width() / 3, y);
        EXPECT_GT(colors.size(), 2) << "band " << band << " is blank";
    }
}
