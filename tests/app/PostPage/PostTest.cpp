#include "app/BookBar/Bar/ZQBookBarViewController.h"
#include "app/BookStore/Detail/Page/BookDetailController.h"
#include "app/Common/Owner.h"
#include "app/Services/Posting/PictureStore.h"
#include "app/Services/Posting/Praising.h"
#include "app/Services/WebPages/Body/HTMLBody.h"
#include "app/Shared/Posts/SharedItem.h"
#include "app/Shared/Web/ZQ50InteractiveWebViewController.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCell.h"
#include "app/ZQFramework/Category/NSString/Digest.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/PropertyList.h"
#include "platform/core/UserDefaults.h"
#include "platform/core/network/ImageCache.h"
#include "platform/ui/UINavigationController.h"
#include "platform/ui/photos/PhotoBrowser.h"
#include "platform/ui/web/WebHost.h"
#include "tests/app/PostPage/PickPhotos.h"
#include "tests/app/PostPage/PostPage.h"
#include "tests/app/support/LatePicture.h"
#include "tests/app/support/WebHands.h"

#include <QDir>

#include <csignal>
#include <ranges>

namespace People = standin::People;
namespace Posts = standin::Posts;

INSTANTIATE_TEST_SUITE_P(Pages, EitherPostPage,
                         testing::Values(PostPageTest::InContainer, PostPageTest::FromBar));

TEST_F(PostPageTest, OneOpeningOfAPostIsOneRead) {
    const auto reads = [&](qint64 post) { return seller.world().get("posts", post).number("browseCount"); };
    signInAs(People::lin);
    for (const int type : {33, 32, 31, 60}) {
        const qint64 post = seller.world().number("SELECT id FROM posts WHERE type = ?", {type});
        const qint64 before = reads(post), asked = seller.requests("queryArticleInfoV2").size();
        openPost(post);
        EXPECT_EQ(reads(post), before + 1) << type;
        EXPECT_EQ(seller.requests("queryArticleInfoV2").size(), asked + 1) << type;
        pullToRefresh();
        EXPECT_EQ(reads(post), before + 1) << type;
    }
}

TEST_P(EitherPostPage, WhatAReaderDoesShowsInTheListAndHoldsAfterARestart) {
    const QString title = "在江南的园子里走了一天";
    const auto showList = [&] { openInSquare(GetParam() == FromBar ? "红楼梦" : "热贴"); };
    const auto countsInRow = [&] {
        const UIView* row = see(title);
        while (!qobject_cast<const UITableViewCell*>(row))
            row = row->superview();
        const auto* cell = static_cast<const ZQ50TableViewCell*>(row);
        const auto post = refIn<BarPostListModel>(cell->model());
        EXPECT_EQ(post->deeds->readCount(),
                  seller.world().number("SELECT browseCount FROM posts WHERE title = ?", {title}));
        return QList<qint64>{post->deeds->praiseCount(), post->deeds->commentCount(),
                             post->deeds->isPraise()};
    };
    life([&] {
        signInAs(People::xu);
        showList();
        EXPECT_EQ(countsInRow(), (QList<qint64>{5, 4, false}));
        tap(title);
        EXPECT_EQ(page().inherits("NewPostDetailController"), GetParam() == FromBar);
        tap("点赞");
        EXPECT_EQ(hud(), "点赞成功！经验+1");
        tap("点赞");
        EXPECT_EQ(hud(), "您已赞过");
        EXPECT_EQ(header().praiseLable->text(), "赞：6");
        tap("收藏");
        EXPECT_EQ(hud(), "收藏成功");
        pass(4);

        pickPhotos(3);
        comment("我也去过");
        EXPECT_EQ(hud(), "神评论发布成功！经验+2，积分+1");
        EXPECT_EQ(lastSent("addComment", "images").split(';').size(), 3);
        EXPECT_TRUE(QDir(PictureStore::folder()).isEmpty());
        EXPECT_EQ(countText(), "评论：5");

        tap("带孩子去合适吗？");
        see("回复唐果果：");
        send("很合适");
        EXPECT_EQ(rows()[1], "带孩子去合适吗？|合适，早上开门就去，人少。|很合适");
        EXPECT_EQ(countText(), "评论：6");
        longPress(endOf("许一诺:很合适"));
        tap("确定");
        EXPECT_EQ(hud(), "删除评论成功");
        goBack();
        EXPECT_EQ(countsInRow(), (QList<qint64>{6, 5, true}));
    });
    life([&] {
        showList();
        EXPECT_EQ(countsInRow(), (QList<qint64>{6, 5, true}));
        tap(title);
        EXPECT_TRUE(bar().bCollect());
        EXPECT_EQ(countText(), "评论：5");
        EXPECT_EQ(rows().first(), "我也去过");
        EXPECT_EQ(page().proxy->cellViewModels.first()->nib, "CommentItemCell-Images");
        tap("收藏");
        EXPECT_EQ(hud(), "取消收藏成功");
    });
}

TEST_P(EitherPostPage, APraiseShowsInEveryListThatIsOpenBelow) {
    const QString title = "园中一日";
    const qint64 post =
        newPost({{"userId", People::han}, {"title", title}, {"isWonderful", 1}, {"browseCount", 99999}});
    seller.world().run("INSERT OR IGNORE INTO follows VALUES (?, ?, 0)", {People::xu, People::han});
    signInAs(People::xu);
    const std::pair<QString, QVariantMap> lists[] = {
        {"xib://ZQBookBarViewController", {{"barID", "5001"}}},
        {"sb://Discover/DiscoverBookFriendMomentsController", {}},
        {"sb://UserCenter/TheirsUserCenterController", {{"userPubID", QString::number(People::han)}}},
        {"sb://BookStore/BookDetailController",
         {{"saleOrProductID", "1900000001"}, {"mediaID", "1900000001"}, {"bookType", 2}}}};
    const auto praises = [&] {
        see(title);
        return qobject_cast<UIButton*>(see(the("点赞").near(title)))->title().toInt();
    };
    for (const auto& [link, parameters] : lists) {
        open(link, parameters);
        EXPECT_EQ(praises(), 0) << qPrintable(link);
    }
    openPost(post);
    tap("点赞");
    comment("我也去过");
    for (const auto& [link, parameters] : lists | std::views::reverse) {
        goBack();
        EXPECT_EQ(praises(), 1) << qPrintable(link);
    }
}

// Their addresses are a stranger's choice.
TEST_F(PostPageTest, PicturesThatNeverEndHoldUpNoOthers) {
    HTTPServer stranger([](const ServerRequest&) { return ServerAnswer{200, {}, QByteArray(1 << 20, 'x')}; });
    stranger.start();
    stranger.bytesPerSecond = 50;
    const QString endless = QString("http://127.0.0.1:%1/%2").arg(stranger.port());
    for (int number = 0; number < 9; ++number)
        ImageCache::shared().load(endless.arg(number));
    const auto avatar = ImageCache::shared().load(seller.address("/drawn/60x60/bridge.jpg"));
    withoutWaiting([&] { EXPECT_TRUE(waitUntil([&] { return avatar.isCompleted(); })); });
    EXPECT_TRUE(avatar.succeeded());
}

TEST_P(EitherPostPage, TheBodyHasItsFullHeightAndOpensItsPictures) {
    openPost(Posts::withPictures);
    UIWebView& body = *header().contentWebView;
    const auto measure = [&](const QString& what) {
        return body.stringByEvaluatingJavaScript(what).toDouble();
    };
    EXPECT_GE(body.height(), measure("document.images[2].getBoundingClientRect().bottom"));
    EXPECT_GT(header().height(), body.height());

    tap(onScreen(&body).topLeft() + QPointF(100, 20));
    EXPECT_TRUE(all<PhotoBrowser>().isEmpty());
    tap(onScreen(&body).topLeft() + QPointF(187, measure("document.images[0].offsetTop") + 30));
    see("1/3");
    swipe(leftwards);
    see("2/3");
    tap(QPointF(187, 333));
    seeGo("2/3");
    EXPECT_NEAR(page().tableView->contentOffset().y(),
                body.y() + measure("document.images[1].offsetTop") - 64, 1.5);
}

TEST_P(EitherPostPage, TheTextDoesNotWaitForItsPictures) {
    LatePicture picture;
    answerWithBody("<p>正文</p><img src='" + picture.address() + "'><p>后记</p>");
    withoutWaiting([&] {
        openPost(Posts::rules);
        const UIWebView& body = *header().contentWebView;
        EXPECT_TRUE(waitUntil([&] { return picture.isAskedFor() && body.height() > 50; }));
        EXPECT_FALSE(hasHUD());
        const double height = body.height();
        picture.arrive({300, 400});
        EXPECT_TRUE(waitUntil([&] { return body.height() > height + 350; }));
    });
}

// Each as a block of its own, they would need more memory than a page gets.
TEST_P(EitherPostPage, ABodyThatIsLostSaysSoAndAPullBringsIt) {
    openPost(Posts::rules);
    for (const int time : {1, 2}) {
        ASSERT_GT(WebHost::runningProcess(), 0);
        ::kill(WebHost::runningProcess(), SIGKILL);
        if (time == 1) inPage::see("欢迎来到大观园"); // by itself, once
    }
    see("正文加载失败");
    pullToRefresh();
    inPage::see("欢迎来到大观园");
}

TEST(PostBody, VeryManyParagraphsAreLinesOfOne) {
    const QString page = HTMLBody().pageOf(QString("<p>行</p>").repeated(200'000));
    EXPECT_EQ(page.count("</p>"), 1);
    EXPECT_EQ(page.count("行\n\n"), 199'999);
}

TEST_F(PostPageTest, NothingInABodyIsCutAtTheEdge) {
    const QString word(90, 'x'), line(60, QChar(u'字'));
    const QString picture = "<img src='data:image/svg+xml,<svg xmlns=\"http://www.w3.org/2000/svg\" "
                            "width=\"800\" height=\"400\"/>' ";
    const QStringList bodies{"<p>见 https://example.com/" + word + "</p>",
                             word,
                             "<p style='white-space: nowrap'>" + line + "</p>",
                             "<pre>" + line + " int main() { return 0; }" + word + "</pre>",
                             "<table><tr><td>价格</td><td>" + word + "</td></tr></table>",
                             "<table width=900><tr><td width=600>一</td><td>二</td></tr></table>",
                             "<div style='width: 700px'><p>" + line + "</p></div>",
                             "<section style='width: 100%; padding: 20px'>一</section>",
                             picture + "width=800 height=400>",
                             picture + "style='width: 800px; height: 400px'>"};
    for (const QString& body : bodies) {
        answerWithBody(body);
        openPost(Posts::rules);
        UIWebView& shown = *header().contentWebView;
        const auto measure = [&](const QString& what) {
            return shown.stringByEvaluatingJavaScript(what).toDouble();
        };
        EXPECT_LE(measure("document.documentElement.scrollWidth"), shown.width()) << qPrintable(body);
        const double ratio =
            measure("const [image] = document.images; image ? image.width / image.height : 0");
        EXPECT_NEAR(ratio, body.startsWith("<img") ? 2 : 0, 0.05) << qPrintable(body);
    }
}

TEST_P(EitherPostPage, TheMasterPinsMarksAndDeletes) {
    signInAs(People::shen);
    const qint64 post = newPost();
    const auto deeds = deedsOf(post);
    int deletions = 0;
    NotificationCenter::shared().addObserver(
        deeds, DeletionNotification, [&](const Notification&) { ++deletions; }, deeds.get());
    openPost(post);
    tap("加精");
    EXPECT_EQ(hud(), "加精成功");
    goBack();
    EXPECT_TRUE(deeds->isWonderful());

    openPost(post);
    see("取消加精");
    tap("置顶");
    EXPECT_EQ(hud(), "置顶成功");
    see("取消置顶");
    EXPECT_TRUE(seller.world().get("posts", post).flag("isTop"));
    EXPECT_TRUE(deeds->isTop());

    seller.setReply("delArticle", {{}, 7, "不行"});
    tap("删除");
    tap("确定");
    EXPECT_EQ(hud(), "不行");
    EXPECT_EQ(deletions, 0);
    seller.setReply("delArticle", {}); // accepted, without an id
    tap("删除");
    tap("确定");
    EXPECT_EQ(hud(), "删贴成功...");
    EXPECT_TRUE(all<ZQInputBarView>().isEmpty());
    EXPECT_EQ(deletions, 1);
}

TEST_F(PostPageTest, ABarsListFollowsItsMaster) {
    const QString title = "在江南的园子里走了一天";
    const auto change = [&](const QStringList& buttons) {
        tap(title);
        for (const QString& button : buttons)
            tap(the(button).at(0));
        if (!all<ZQInputBarView>().isEmpty()) goBack();
        pass(4);
    };
    const auto listed = [] {
        for (const auto& row : top<ZQBookBarViewController>().proxy->cellViewModels)
            if (const auto post = refIn<BarPostListModel>(row->model))
                if (post->mediaDigestId == Posts::withPictures) return post;
        return Ref<BarPostListModel>();
    };
    signInAs(People::shen);
    openInSquare("红楼梦");
    change({"加精"});
    EXPECT_TRUE(listed()->deeds->isWonderful());
    change({"置顶"});
    EXPECT_TRUE(listed()->deeds->isTop());
    const auto& rows = top<ZQBookBarViewController>().proxy->cellViewModels;
    EXPECT_TRUE(std::ranges::any_of(rows, [&](const auto& row) {
        return row->reuseIdentifier == "MakeTopCell" && refIn<BarPostListModel>(row->model) == listed();
    }));
    change({"删除", "确定"});
    EXPECT_FALSE(listed());
}

TEST_F(PostPageTest, AMastersDeedOnADeletedPostSaysSoAndNoMoreAreOffered) {
    signInAs(People::shen);
    openPost(Posts::withPictures);
    see("置顶");
    seller.world().remove("posts", Posts::withPictures);
    tap(the("加精").at(0));
    see("贴子被删除");
    dontSee("置顶");
}

TEST_P(EitherPostPage, TheAuthorDeletesAndThePostIsGone) {
    signInAs(People::lin);
    const qint64 post = newPost();
    openPost(post);
    dontSee("置顶");
    tap("删除");
    tap("确定");
    pass(4);
    openPost(post);
    see("贴子被删除");
    EXPECT_EQ(first<ZQPromptView>().metadata().imageName, "blank_shuba");
    EXPECT_FALSE(hasHUD());
}

TEST_P(EitherPostPage, OthersReportThePostAndItsComments) {
    signInAs(People::zhou);
    const qint64 post = newPost();
    const qint64 comment = addComment(post, People::su, "买粉吗");
    openPost(post);
    tap(the("举报").at(0));
    tap("版权");
    EXPECT_EQ(hud(), "举报提交成功");
    tap(the("举报").at(1));
    tap("其他");

    QStringList reports;
    for (const standin::Row& row : seller.world().rows("SELECT * FROM reports ORDER BY id"))
        reports << row.text("reportType") + row.text("targetType") + row.text("targetId") +
                       row.text("targetContent");
    EXPECT_EQ(reports,
              (QStringList{QString("BQARTICLE%1正文").arg(post), QString("QTCOMMENT%1买粉吗").arg(comment)}));
}

TEST_P(EitherPostPage, AGuestGetsTheLoginPage) {
    openPost(Posts::rules);
    for (const char* target : {"点赞", "收藏", "我有重要的见解！", "第一次读"}) {
        tap(target);
        EXPECT_EQ(navigation()->topViewController()->metaObject()->className(), QString("ZQLoginController"))
            << target;
        goBack();
    }
    EXPECT_EQ(bar().textView->placeholder(), "我有重要的见解！");
    EXPECT_TRUE(seller.requests("praiseComment").isEmpty());
}

TEST_P(EitherPostPage, APostThatDoesNotComeLeavesNoHUDAndIsAskedForAgain) {
    const auto deeds = deedsOf(Posts::rules);
    deeds->setPraiseCount(77);
    seller.setReply("queryArticleInfoV2", {});
    openPost(Posts::rules);
    see("刷新");
    EXPECT_FALSE(hasHUD());
    goBack();
    EXPECT_EQ(deeds->praiseCount(), 77); // the list keeps its own

    openPost(Posts::rules);
    seller.clearReply("queryArticleInfoV2");
    tap("刷新");
    see("新朋友请先看这里");
    EXPECT_EQ(rows().size(), 1);
}

TEST_F(PostPageTest, AVoteOrActivityThatDidNotComeAtFirstIsOneWhenItComes) {
    const qint64 activity = seller.world().number("SELECT id FROM posts WHERE type = 60");
    for (const auto& [post, title, content] :
         {std::tuple{Posts::wordVote, "投票详情", "［投票］"}, {activity, "活动详情", "活动介绍"}}) {
        seller.setReply("queryArticleInfoV2", {{}, 200, "忙"});
        openPost(post);
        see("主题");
        seller.clearReply("queryArticleInfoV2");
        tap("刷新");
        see(title);
        see(content);
        EXPECT_FALSE(hasHUD());
        goBack();
    }
}

TEST_P(EitherPostPage, AnUnsentTextWaitsInTheNextPost) {
    signInAs(People::lin);
    openPost(Posts::rules);
    type(bar().textView, "还没想好");
    goBack();
    openPost(Posts::discussed);
    EXPECT_EQ(bar().textView->text(), "还没想好");
    type(bar().textView, "想好了");
    pickPhotos(1); // covers the page
    EXPECT_EQ(bar().textView->text(), "想好了");
}

TEST_P(EitherPostPage, WhoDeletesAFailedCommentKeepsTheHalfWrittenOneOfAnotherPost) {
    signInAs(People::lin);
    openPost(Posts::rules);
    seller.setReply("addComment", {{}, 7, "忙"});
    comment("错");
    EXPECT_EQ(hud(), "忙");
    seller.clearReply("addComment");
    goBack();
    openPost(Posts::discussed);
    type(bar().textView, "还没想好");
    goBack();
    openPost(Posts::rules);
    EXPECT_EQ(bar().textView->text(), "错");
    tap(bar().textView);
    pressQuickly(Qt::Key_Backspace);
    press(Qt::Key_Backspace); // held a little too long
    EXPECT_EQ(bar().textView->text(), "");
    bar().textView->resignFirstResponder();
    EXPECT_EQ(bar().textView->text(), "还没想好");
}

TEST_F(PostPageTest, PicturesThatAnEarlierVersionKeptAreThere) {
    signInAs(People::lin);
    const auto kept = [](int count) {
        PictureStore pictures;
        for (int i = 0; i < count; i++)
            pictures.add(UIImage::imageNamed("star"));
        return PictureStore::archive(pictures.pictures());
    };
    const QString comment = QString("picturesOn %1 %2").arg(TargetSource::Post).arg(Posts::discussed);
    UserDefaults::standard().set(Owner::key(comment), QVariantMap{{"pictures", kept(2)}});
    openPost(Posts::discussed);
    EXPECT_EQ(bar().imageModels().size(), 2);

    const QVariantMap post{{"postTitle", ""}, {"postContent", "写了一半"}, {"postImages", kept(3)}};
    QFile file(PictureStore::folder() + "/undoPost-" + md5Digest(Owner::current()));
    ASSERT_TRUE(file.open(QFile::WriteOnly));
    file.write(*PropertyList::write(post));
    file.close();
    open("xib://PublishPostController", {{"barID", "5001"}});
    see("写了一半");
    see("3/10");
}

TEST_P(EitherPostPage, ASentTextIsNoDraftThoughThePageWasLeftBeforeItArrived) {
    signInAs(People::lin);
    openPost(Posts::rules);
    tap(bar().textView);
    seller.server.delay = 0.5;
    withoutWaiting([] {
        send("说完就走");
        navigation()->popViewController(false);
    });
    settle();
    seller.server.delay = 0;
    EXPECT_EQ(seller.requests("addComment").size(), 1);
    openPost(Posts::discussed);
    EXPECT_EQ(bar().textView->text(), "");
}

TEST_P(EitherPostPage, KnowsWhoSignsInOnIt) {
    openPost(newPost());
    see("举报");
    signInAs(People::lin);
    see("删除");
}

TEST_F(PostPageTest, ABodyGetsNoLocalFileButOpensABook) {
    const QString book = seller.world().text("SELECT shareSourceId FROM posts WHERE type = 41");
    const QString call =
        QString("JavaScriptBridge.callHandler('toProduct', {mediaId: '%1', mediaType: 2})").arg(book);
    answerWithBody("<p onclick=\"" + call +
                   "\">书</p><img src='file:///etc/hostname'><script>var found = '';"
                   "for (const file of ['file:///etc/passwd', '../../../../../../etc/passwd', "
                   "'network-configure.plist'])"
                   "  try { const r = new XMLHttpRequest(); r.open('GET', file, false); r.send();"
                   "        found += r.responseText } catch (e) {}</script>");
    openPost(Posts::rules);
    UIWebView& body = *header().contentWebView;
    EXPECT_EQ(body.stringByEvaluatingJavaScript("'[' + found + ']' + location.search"),
              "[]?deviceType=iphone");

    body.evaluateJavaScript(call + ";document.querySelector('p').click()"); // nobody has tapped
    EXPECT_EQ(body.stringByEvaluatingJavaScript("1"), "1");
    settle();
    EXPECT_EQ(navigation()->viewControllers().size(), 2);
    inPage::tap("书");
    EXPECT_EQ(params(top<BookDetailController>())["orderSource"], "bookList");
    EXPECT_EQ(navigation()->viewControllers().size(), 3);
}

TEST_P(EitherPostPage, ALinkInTheBodyOpensOnAPageOfItsOwn) {
    const QString address = seller.address("/media/h5/zqreader50/special-page.html?stId=GDXS");
    answerWithBody("<p>正文</p><a href='" + address + "'>专题</a>");
    openPost(Posts::rules);
    inPage::tap("专题");
    EXPECT_EQ(top<ZQ50InteractiveWebViewController>().pageURL, address);
    goBack();
    inPage::see("正文");
}

TEST_F(PostPageTest, APostLeadsToWhatItSharesAndIsSharedItself) {
    openPost(seller.world().number("SELECT id FROM posts WHERE type = 41"));
    tap("查看书籍");
    EXPECT_EQ(params(top<BookDetailController>())["orderSource"], "bar");
    goBack();
    goBack();

    openPost(newPost({{"type", 46}, {"shareSourceId", Posts::rules}}));
    tap("查看贴子");
    see("新朋友请先看这里");
    dontSee("查看");
    tap("分享");
    see("微信");
}

TEST(SharedItem, IsNamedByThePostsType) {
    const std::tuple<int, const char*, const char*> cases[] = {
        {41, "7", "查看书籍"}, {50, "", ""}, {45, "7", "查看吧"}, {49, "7", "查看攻略"}, {51, "7", ""}};
    for (const auto& [type, source, title] : cases) {
        const auto post = make<BarPostListModel>();
        post->type = type;
        post->shareSourceId = source;
        EXPECT_EQ(sharedItemTitle(*post), title) << type;
    }
}

TEST_F(PostPageTest, CollectingIsToldAlsoWhenThePageHasGone) {
    signInAs(People::xu);
    openPost(Posts::rules);
    const auto deeds = deedsOf(Posts::rules);
    seller.server.delay = 1;
    withoutWaiting([] {
        tap("收藏");
        navigation()->popViewController(false);
    });
    see("收藏成功");
    EXPECT_TRUE(deeds->isStoreUp());
}

TEST_F(PostPageTest, ADeletionIsToldAndLeavesTheListsAlsoWhenThePageHasGone) {
    signInAs(People::lin);
    const qint64 post = newPost();
    openPost(post);
    bool isAnnounced = false;
    NotificationCenter::shared().addObserver(nullptr, DeletionNotification,
                                             [&](const Notification&) { isAnnounced = true; });
    tap("删除");
    seller.server.delay = 1;
    withoutWaiting([] {
        tap("确定");
        navigation()->popViewController(false);
    });
    see("删贴成功...");
    EXPECT_TRUE(isAnnounced);
}

TEST(Gains, LeaveOutWhatIsZero) {
    EXPECT_EQ(gainsText("0", "0"), "");
    EXPECT_EQ(gainsText("", "3"), "积分+3");
    EXPECT_EQ(gainsText("5", "3"), "经验+5，积分+3");
}
