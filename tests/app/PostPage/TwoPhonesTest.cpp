#include "standin/users/Users.h"
#include "tests/app/PostPage/PickPhotos.h"
#include "tests/app/PostPage/PostPage.h"

namespace People = standin::People;

namespace {
struct TwoPhones : PostPageTest {
    static constexpr const char* title = "园中十景";

    qint64 post() { return seller.world().number("SELECT id FROM posts WHERE title = ?", {title}); }

    // Praises, comments and whether the heart is full, in each list that has the post and on its page; then
    // the comments themselves.
    QStringList seen() {
        const std::pair<QString, QVariantMap> lists[] = {
            {"xib://ZQBookBarViewController", {{"barID", "5001"}}},
            {"sb://Discover/DiscoverBookFriendMomentsController", {}},
            {"sb://UserCenter/TheirsUserCenterController", {{"userPubID", standin::pubId(People::han)}}}};
        QStringList all;
        for (const auto& [link, parameters] : lists) {
            open(link, parameters);
            see(title);
            QStringList counts; // what has been praised, commented and looked at
            for (const auto& view : see(the("点赞").near(title))->superview()->subviews())
                if (const auto* button = qobject_cast<UIButton*>(view.get())) counts << button->title();
            all << counts.first(2);
            goBack();
        }
        openPost(post());
        all << header().praiseLable->text() << countText();
        if (bar().bCollect()) all << "praised by me";
        scrollToEnd();
        scrollToEnd();
        return all + rows();
    }
};
}

TEST_F(TwoPhones, ShowTheSameWordsCountsAndHearts) {
    life([&] {
        signInAs(People::han);
        open("xib://PublishPostController", {{"barID", "5001"}});
        type("标题", title);
        type("内容", "一步一景");
        pickPhotos(5);
        pickPhotos(5);
        tap("发布");
        see("经验+5");
        for (int number = 1; number <= 30; ++number) {
            const qint64 comment =
                addComment(post(), People::su, QString("第%1景").arg(number), 0, {{"isTop", number == 7}});
            if (number % 3 == 0) addComment(post(), People::han, QString("答%1").arg(number), comment);
        }
        for (const qint64 reader : {People::xu, People::su})
            seller.world().run("INSERT OR IGNORE INTO follows VALUES (?, ?, 0)", {reader, People::han});
    });
    const Steps slowly = [&] {
        seller.server.delay = 0.05;
        seller.server.bytesPerSecond = 400'000;
    };
    lifeOnSecondPhone([&] {
        slowly();
        signInAs(People::xu);
        openPost(post());
        tap("点赞");
        comment("我也数过");
        comment("写错了");
        tap(the("删除").near("写错了"));
        tap("确定");
        tap("第30景");
        send("灯景最好");
        remember("seen by xu", seen());
    });
    life([&] {
        signInAs(People::su);
        QStringList expected = remembered("seen by xu").toStringList();
        EXPECT_EQ(expected.removeAll("praised by me"), 1);
        EXPECT_EQ(seen(), expected);
        openPost(post());
        tap("点赞");
        tap("我也数过");
        send("数对了吗");
        remember("seen by su", seen());
    });
    lifeOnSecondPhone([&] {
        slowly();
        EXPECT_EQ(seen(), remembered("seen by su").toStringList());
    });
}
