/*
 * Shares books, passages, notes, channels, web pages and more through the pop-up, the Weibo editor
 * and the card, and checks what arrives at the other end. A share starts with a record that is
 * offered to the pop-up, a tap picks the channel, and the outcome is read from posts() and from
 * the report sent to the server for experience. Response codes set on Sharing decide whether a
 * post or login succeeds, fails or is cancelled.
 */
#include "tests/app/Share/Sharer.h"

#include "app/Common/UserInfo.h"
#include "app/Common/ZQGlobal.h"
#include "app/Links/WebPage.h"
#include "app/Shared/Sharing/Card/ZQKXShareView.h"
#include "app/Shared/Sharing/SharePopupController.h"
#include "app/Shared/Sharing/ShareView.h"
#include "app/Shared/Sharing/Weibo/ShareToSinaViewController.h"
#include "app/Shared/Sharing/Weibo/WeiboShare.h"
#include "platform/services/Sharing.h"
#include "platform/ui/UIKeyboard.h"
#include "platform/ui/UITextField.h"
#include "standin/StandIn.h"
#include "standin/core/World.h"
#include "standin/users/People.h"
#include "tests/app/support/WebHands.h"

#include <QJsonDocument>

namespace {
using Share = Sharer;

// The parameter is a JSON list, of which the first entry is taken. Text that can't be parsed, or
// an empty list, gives an empty map, so the expectations fail on empty values and nothing crashes.
QVariantMap reportOf(const ServerRequest& request) {
    const QJsonDocument infos = QJsonDocument::fromJson(request.parameter("experienceInfo").toUtf8());
    return infos.toVariant().toList().value(0).toMap();
}

// Stands for a page that can picture itself. Its height of 900 tells the screenshot from a cover,
// which is 150 high.
struct ArticlePage : UIViewController, LongWeiboSource {
    UIImage getScreenshotOfWebview() override { return UIImage(QImage(300, 900, QImage::Format_RGB32)); }
};
}

TEST_F(Share, APassageGoesFromTheReaderToWeChatAsALongPictureAndEarnsSomething) {
    shareAPassageInTheReader();
    tap("分享到微信好友");
    see("分享成功！经验+5，积分+2");
    // Stops here if nothing was posted, as first() needs an entry.
    ASSERT_EQ(posts().size(), 1);
    const Posted post = posts().first();
    EXPECT_EQ(post.fields["kind"].toString(), "picture");
    EXPECT_EQ(post.fields["resource"].toString(), "");
    EXPECT_EQ(post.picture.width(), 750);
    EXPECT_GT(post.picture.height(), 400);
    EXPECT_EQ(seller.world().text("SELECT sourceName FROM shares"), post.fields["content"].toString());
}

TEST_F(Share, ABookGoesAsALinkWithASmallCover) {
    launch();
    offer(record(ContentKind::Book));
    tap("分享到朋友圈");
    see("分享成功！");
    // value(0) gives an empty post if none was made, so the checks below fail in an orderly way.
    const Posted post = posts().value(0);
    EXPECT_EQ(post.fields["platform"].toString(), Sharing::moments);
    EXPECT_EQ(
        post.fields["url"].toString(),
        seller.address("/share/fenxiang/product/product.html?id=19&mediaId=1900000001&mediaType=2&custId=" +
                       UserInfo::sharedInstance().userPubId + "&deviceType=h5"));
    EXPECT_EQ(post.picture.height(), 150);
    const ServerRequest report = seller.requests("shareGiveExperience").value(0);
    EXPECT_EQ(report.parameter("actionTypeCode"), "FXYBS");
    EXPECT_EQ(reportOf(report)["essayType"].toLongLong(), 1900000001);
    EXPECT_EQ(reportOf(report)["channel"].toString(), "微信朋友圈");
}

TEST_F(Share, APictureFromABookGoesItselfAndNotTheCover) {
    launch();
    for (const char* channel : {"分享到微信好友", "分享到QQ空间", "分享到新浪微博"}) {
        const Ref<ShareInfo> info = record(ContentKind::PictureInBook);
        info->image = UIImage(QImage(640, 480, QImage::Format_RGB32));
        offer(info);
        tap(channel);
        // The channel is a plain C string, so it is turned into a QString to compare the text and
        // not the pointers. Weibo has an editor in between, which takes one more tap.
        if (channel == QString("分享到新浪微博")) tap("发送");
        see("分享成功！");
        // Lets the message go away, or the next round could take the old one for its own.
        pass(4);
    }
    ASSERT_EQ(posts().size(), 3);
    for (const Posted& post : posts())
        EXPECT_EQ(post.picture.size(), QSize(640, 480));
}

TEST_F(Share, ANoteFromTheListTakesItsWordsAndThePassageAlong) {
    launch();
    const auto note = [&] {
        const Ref<ShareInfo> info = record(ContentKind::Note);
        // The record carries the reader's words in two places, and both are filled here. WeChat
        // gets them in a fixed sentence with the passage; for Weibo only the parts are checked.
        info->shareReson = info->routeInfo->noteRealize = "写尽世情";
        offer(info);
    };
    note();
    tap("分享到微信好友");
    see("分享成功！");
    EXPECT_EQ(posts().value(0).fields["content"].toString(),
              "读书有感：【写尽世情】【满纸荒唐言，一把辛酸泪。都云作者痴，谁解其中味？】");
    pass(4);
    note();
    tap("分享到新浪微博");
    tap("发送");
    see("分享成功！");
    const QString text = posts().value(1).fields["content"].toString();
    for (const char* part : {"《红楼梦》", "写尽世情", "谁解其中味？"})
        EXPECT_TRUE(text.contains(part)) << qPrintable(text);
}

TEST_F(Share, AChannelAndItsBookListAreShared) {
    signInAs(standin::People::lin);
    open("sb://BookStore/ChannelDetailController", {{"channelID", "602"}});
    tap("分享");
    tap("分享到微信好友");
    see("分享成功！");
    pass(4);
    tap("课本之外的鲁迅");
    tap("分享");
    tap("分享到微信好友");
    see("分享成功！");
    const QVariantMap channel = posts().value(0).fields, list = posts().value(1).fields;
    EXPECT_EQ(channel["title"].toString(), "我发现个很赞的频道《砚秋读经典》!");
    EXPECT_EQ(list["title"].toString(), "我发现个很赞的书单《课本之外的鲁迅》!");
    // Follows the posted link to make sure that it leads to a page with the list's books.
    openWebPage({.title = "书单", .address = list["url"].toString()});
    inPage::see("野草");
}

TEST_F(Share, ACancelledShareOrLoginEarnsAndSaysNothing) {
    launch();
    // Each round cancels one of the two, the post or the login, and lets the other succeed. The
    // result has to be the same: no message, no post and no report.
    for (const auto& [ofPosts, ofLogins] :
         {std::pair(Sharing::success, Sharing::cancelled), std::pair(Sharing::cancelled, Sharing::success)}) {
        Sharing::setResponseCodes(ofPosts, ofLogins);
        offer(record(ContentKind::Book));
        tap("分享到QQ好友");
        pass(0.5);
        EXPECT_EQ(hud(), "");
    }
    EXPECT_TRUE(posts().isEmpty());
    EXPECT_TRUE(seller.requests("shareGiveExperience").isEmpty());
}

TEST_F(Share, WeibosEditorTakes130CharactersAndTheMessageFollowsThePost) {
    launch();
    UIKeyboard::shared().setHeight(250);
    // The report for experience fails here, yet the message of success must still appear, because
    // it depends on the post alone.
    seller.setReply("shareGiveExperience", {{}, 500, "服务器正忙"});
    offer(record(ContentKind::Book));
    tap("分享到新浪微博");
    ShareToSinaViewController& editor = top<ShareToSinaViewController>();
    EXPECT_TRUE(editor.textView->text().startsWith("#Velmora读书app# #好书推荐#红楼梦：满纸"));
    dontSee("生成长微博");
    // The editor ends where the keyboard begins: 667 - 250 = 417.
    EXPECT_EQ(onScreen(editor.textView->superview()).bottom(), 667 - 250);
    // Replaces the suggested text: 131 characters are counted as one too many for 130. Sending is
    // refused until one is deleted. The name and link added after the text don't count.
    type(editor.textView, QString(131, u'书'));
    see("内容已超出1字");
    tap("发送");
    EXPECT_EQ(hud(), "最大字数超过了微博的限制，无法提交");
    press(Qt::Key_Backspace);
    see("0字剩余");
    tap("发送");
    see("分享成功！");
    EXPECT_TRUE(
        posts().value(0).fields["content"].toString().startsWith(QString(130, u'书') + " @Velmora读书 http"));
}

TEST_F(Share, AnArticleGoesToWeiboAsItsScreenshotUnlessThatIsSwitchedOff) {
    launch();
    // The article's page has to be on top, since the screenshot is taken from it.
    push(make<ArticlePage>());
    const auto send = [&](bool switchesOff) {
        offer(record(ContentKind::ChannelArticle));
        tap("分享到新浪微博");
        if (switchesOff) tap("生成长微博");
        tap("发送");
    };
    // The long picture is on unless it is switched off, so the first post has the screenshot's
    // height of 900 and the second the cover's 150.
    send(false);
    send(true);
    EXPECT_EQ(posts().value(0).picture.height(), 900);
    EXPECT_EQ(posts().value(1).picture.height(), 150);
    Sharing::setResponseCodes(Sharing::failed);
    send(false);
    see("分享失败");
}

TEST_F(Share, APostGoesToWeiboWithItsOwnPictureForItsPageMakesNoLongOne) {
    launch();
    offer(record(ContentKind::Post));
    tap("分享到新浪微博");
    dontSee("生成长微博");
    tap("发送");
    EXPECT_EQ(posts().value(0).picture.height(), 150);
}

TEST_F(Share, WeibosPreviewOfAPassageOpensItsLongPicture) {
    shareAPassageInTheReader();
    tap("分享到新浪微博");
    // The preview in the editor is small; the tap opens the passage's picture in the browser,
    // where it has to be more than 200 high.
    tap(top<ShareToSinaViewController>().coverView);
    EXPECT_GT(first<PhotoBrowser>().currentImageView()->height(), 200);
}

TEST_F(Share, ThePopUpOffersWhatTheKindAllows) {
    launch();
    const struct {
        ContentKind type;
        bool toFriend, toBar;
        const char* title;
    } cases[] = {{ContentKind::Plan, false, false, "分享到"},
                 {ContentKind::BookGift, true, false, "赠送给"},
                 {ContentKind::Book, true, true, "分享到"}};
    // The tap above the pop-up closes it, so that the next round finds its own ShareView and not
    // the last one.
    for (const auto& each : cases) {
        offer(record(each.type));
        ShareView& view = first<ShareView>();
        EXPECT_EQ(view.button(ShareChannel::BookFriend)->isEnabled(), each.toFriend) << int(each.type);
        EXPECT_EQ(view.button(ShareChannel::BookBar)->isEnabled(), each.toBar) << int(each.type);
        EXPECT_EQ(view.titleLabel->text(), each.title);
        tap({187, 100});
    }
    // Goes past the pop-up, whose button would be disabled, to show that the controller refuses a
    // plan for the book bar by itself.
    SharePopupController::shareController().shareWithInfo(record(ContentKind::Plan), ShareChannel::BookBar,
                                                          nullptr);
    EXPECT_EQ(hud(), "此模块不支持分享到书吧哦~~~");
}

TEST_F(Share, AGuestSignsInBeforeTheChannelOfTheBookFriends) {
    launch();
    offer(record(ContentKind::Book));
    tap("书友"); // the word below the button
    // The login page has the account in its first field and the password in its second. After it
    // the choice of friends appears without another tap on the channel.
    const auto [account, password] = standin::credentialsOf(standin::People::lin);
    const QList<UITextField*> fields = all<UITextField>();
    type(fields.value(0), account);
    type(fields.value(1), password);
    press(Qt::Key_Return);
    see("选择书友");
}

TEST_F(Share, AWebPagesLinkHoldsNoTokenEvenIfThePageGivesItsOwnAddress) {
    signInAs(standin::People::lin);
    const QString token = UserInfo::sharedInstance().token;
    open("xib://ZQ50InteractiveWebViewController",
         {{"pageTitle", "古典小说"},
          {"pageURL", seller.address("/media/h5/zqreader50/special-page.html?stId=GDXS")}});
    see("分享");
    const QString loaded = inPage::run("location.href");
    // Makes sure that the address handed to the page's own share data really holds the token;
    // otherwise its absence from the post would prove nothing.
    ASSERT_TRUE(loaded.contains(token));
    inPage::call("getShareInfo", {{"shareUrl", loaded}, {"shareDesc", "四大名著"}});
    tap("分享");
    tap("分享到QQ空间");
    see("分享成功！");
    const QVariantMap post = posts().value(0).fields;
    EXPECT_TRUE(post["url"].toString().contains("special-page.html?stId=GDXS"));
    // Searches the whole post as JSON, so that the token can't hide in a field other than the
    // link. The stId stays in the link and also becomes the sourceId of the report.
    EXPECT_FALSE(QJsonDocument::fromVariant(post).toJson().contains(token.toUtf8()));
    EXPECT_EQ(reportOf(seller.requests("shareGiveExperience").value(0))["sourceId"].toString(), "GDXS");
}

TEST_F(Share, TheOwnReadingFiguresGoOutsideOnly) {
    signInAs(standin::People::lin);
    ZQGlobal::setHasShowUserCenterGuide(true);
    tap("我的");
    tap("阅历");
    tap("分享");
    // Both channels inside the application are closed for these figures, while WeChat stays open.
    for (const ShareChannel channel : {ShareChannel::BookFriend, ShareChannel::BookBar})
        EXPECT_FALSE(first<ShareView>().button(channel)->isEnabled());
    tap("分享到微信好友");
    see("分享成功！");
    EXPECT_TRUE(posts().value(0).fields["url"].toString().endsWith("/yueli2016.html?pubCustId=1001"));
}

TEST_F(Share, TheSettingsLeadToRecommendingTheApplication) {
    signInAs(standin::People::lin);
    open("sb://UserCenter/ZQSettingViewController");
    tap("推荐给好友");
    // This button is on a web page, so it needs the hands for pages; the pop-up that follows
    // belongs to the application again.
    inPage::tap("推荐给好友");
    tap("分享到微信好友");
    see("分享成功！");
    const QVariantMap post = posts().value(0).fields;
    EXPECT_EQ(post["url"].toString(), seller.address("/share/zqreader50/load.html"));
    EXPECT_EQ(post["title"].toString(), "Velmora读书");
    EXPECT_EQ(post["content"].toString(), "我在这里读到了很多好书，一起来读吧！");
    EXPECT_FALSE(posts().value(0).picture.isNull());
}

TEST_F(Share, TheCardHandsItsCommentToTheFriendsOrTheBarsBlock) {
    const Ref<ShareInfo> info = record(ContentKind::GuideArticle);
    info->routeInfo->digestID = "77";
    ZQKXShareView& card = showCard(info);
    QVariantList toFriend;
    int toBar = 0;
    card.userId = "zhou";
    // The blocks write into local variables by reference, so the card may only send while this
    // test runs.
    card.sendBlock = [&](const QString& user, const QVariantMap& content, const QString& comment,
                         ContentKind type) {
        toFriend = {user, content["params"], content["shareType"], comment, int(type)};
    };
    card.sendShareToBarBlock = [&](const Ref<ShareInfo>&, const QVariantMap&) { toBar++; };
    const QString comment(60, u'好');
    type(card.msgTextView, comment);
    EXPECT_EQ(card.textViewHeightConstraint->constant(), 46);
    tap("发送");
    const QVariantMap params{{"articalId", "77"}, {"targetSource", "1000"}};
    EXPECT_EQ(toFriend, (QVariantList{"zhou", params, 7, comment, 7}));
    // The card and the test share one record, so the change reaches a card already shown. With a
    // bar set, the same button goes to the bar's block although userId is still there, and the
    // comment is stored in the record.
    info->routeInfo->targetBarID = "5001";
    tap("发送");
    EXPECT_EQ(toBar, 1);
    EXPECT_EQ(info->shareReson, comment);
}
