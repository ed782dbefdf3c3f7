/*
 * Drives the article page the way a reader does, by visible texts, against a simulated server
 * whose records the tests can read and alter. Rows and prepared replies are put in place first,
 * then the page is opened and used, and the outcome is checked on the screen, in the server's
 * records or in the requests it received. Prepared replies, delays and broken connections are
 * lifted before the step that is meant to succeed. The tests cover comments, collecting, deletion,
 * late pictures, recovery from errors and tips; the price texts at the end are checked without a
 * page.
 */
#include "app/BookStore/Detail/Page/BookDetailController.h"
#include "app/Discover/Tipping/DaShangViewController.h"
#include "app/Shared/Web/ZQ50InteractiveWebViewController.h"
#include "app/UserCenter/Login/ZQLoginController.h"
#include "app/UserCenter/Wallet/Recharge/RechargeViewController.h"
#include "app/ZQ50API/Discover/MediaPriceRecords.h"
#include "platform/core/Now.h"
#include "platform/ui/UINavigationController.h"
#include "standin/articles/Articles.h"
#include "standin/comments/Comments.h"
#include "standin/wallet/Wallet.h"
#include "tests/app/Discover/Discoverer.h"
#include "tests/app/PostPage/PickPhotos.h"
#include "tests/app/support/LatePicture.h"
#include "tests/app/support/WebHands.h"

namespace {
struct Article : Discoverer {
    // Writes straight into the server's records, past the page, so call it before read() if the
    // comment is to be there on the first load. With `answered` left at 0 the comment answers no
    // other.
    qint64 commentAs(qint64 user, const QString& text, qint64 answered = 0) {
        standin::World& world = seller.world();
        return standin::addComment(world, {4000, snow}, user, text, world.find("comments", answered));
    }
    static QString count() { return header().reviewCnt->text(); }
    static void comment(const QString& text) {
        tap(article().inputView->textView);
        send(text);
    }
    // Read from the server, so that a tip is judged by what was booked and not by what the page
    // shows.
    qint64 gold() { return standin::bellsOf(seller.world(), standin::People::lin).gold; }
};
}

TEST_F(Article, CommentsAreWrittenAnsweredUnfoldedDeletedAndReported) {
    life([&] {
        const qint64 talk = commentAs(standin::People::han, "雪景写得好");
        for (int number = 1; number <= 12; ++number)
            commentAs(standin::People::su, QString("第%1条回复").arg(number), talk);
        signInAs(standin::People::lin);
        read(snow);
        // The replies are folded at first; the twelfth comes into view after this tap.
        tap("显示更多");
        see("第12条回复");
        tap("雪景写得好");
        see("回复韩牧野");
        send("同感");
        // One comment, twelve replies to it and the answer just sent: 1 + 12 + 1 = 14.
        EXPECT_EQ(count(), "14");

        seller.setReply("addReport", {{}, 1, "稍后再试"});
        // The first round meets the prepared refusal, which is then cleared, so the second reaches
        // the server's own handling. A refused report must leave the comment open to another try.
        for (const char* answer : {"稍后再试", "举报成功！"}) {
            tap("举报");
            tap("广告");
            EXPECT_EQ(hud(), answer);
            seller.clearReply("addReport");
            // Gives the message time to go, so that the next round doesn't read the old one.
            pass(3.5);
        }

        comment("写错了");
        EXPECT_EQ(count(), "15");
        // The reader's earlier answer is theirs to delete as well, so the button is picked by the
        // text beside it.
        tap(the("删除").near("写错了"));
        tap("确定");
        EXPECT_EQ(count(), "14");
        pickPhotos(1);
        comment("我家窗外的雪");
        see("神评论发布成功！");
    });
    // Another phone has none of the first one's local state, so the 15 comments and the picture
    // must come from the server: 14 were left after the deletion, and the one with the photo was
    // added.
    lifeOnSecondPhone([&] {
        signInAs(standin::People::zhou);
        read(snow);
        EXPECT_EQ(count(), "15");
        see("我家窗外的雪");
        EXPECT_EQ(seller.world().number("SELECT count(*) FROM comments WHERE targetId = ? AND pictures != ''",
                                        {snow}),
                  1);
    });
}

TEST_F(Article, RefusedWordsStayAndALargeCountStaysLarge) {
    QJsonObject answer = seller.ask("getDigestDetail", {{"digestId", snow}}).data;
    // Keeps the real answer and changes just the count. 123456 is shown in ten thousands as 12.3W,
    // and the one comment sent below doesn't alter that text.
    answer["digestDetail"] = standin::joined(answer["digestDetail"].toObject(), {{"reviewCnt", 123456}});
    seller.setReply("getDigestDetail", {answer});
    signInAs(standin::People::lin);
    read(snow);
    comment("好文");
    EXPECT_EQ(count(), "12.3W");
    seller.setReply("addComment", {{{"isIllegalWords", "坏词"}}, 40003});
    comment("有坏词");
    EXPECT_EQ(hud(), "评论内容不合法!");
    // Refused words stay in the field so that the writer can mend them instead of typing them
    // again.
    EXPECT_EQ(article().inputView->textView->text(), "有坏词");
}

TEST_F(Article, RefusedWordsAreMarkedInACommentAndInAReply) {
    commentAs(standin::People::han, "雪景写得好");
    signInAs(standin::People::lin);
    read(snow);
    const Ref<UITextView> input = article().inputView->textView;
    // Gathers the characters drawn in the warning red, in order and without gaps, so two marked
    // words such as 盗版 and 刷单 come back as one string.
    const auto marked = [&] {
        const NSAttributedString text = input->attributedText();
        QString letters;
        for (int place = 0; place < text.length(); ++place)
            if (text.attribute(NSForegroundColorAttributeName, place) == QColor(255, 78, 78))
                letters += text.string()[place];
        return letters;
    };
    comment("有盗版和刷单吗");
    see("评论内容不合法!");
    EXPECT_EQ(marked(), "盗版刷单");
    pass(3.5);
    tap("雪景写得好");
    EXPECT_EQ(article().inputView->textView->placeholder(), "回复韩牧野");
    // Selects what the field still holds, so the typing that follows replaces it.
    press(Qt::Key_A, Qt::ControlModifier);
    send("又是刷单的");
    see("评论内容不合法!");
    // A parent other than "0" shows that the refused text went out as a reply and not as a new
    // comment.
    EXPECT_NE(lastSent("addComment", "commentParentId"), "0");
    EXPECT_EQ(marked(), "刷单");
    // Neither refused text was counted; the 1 is the comment by the other user.
    EXPECT_EQ(count(), "1");

    pass(3.5);
    type(input, "改好了");
    // Marks belong to the refused text and must not colour what is typed in its place.
    EXPECT_EQ(marked(), "");
    press(Qt::Key_Return);
    EXPECT_EQ(count(), "2");
}

TEST_F(Article, ItsAuthorStaysAtTheCommentsWhenOneIsNoLongerPinned) {
    commentAs(standin::People::han, "旧的");
    commentAs(standin::People::han, "新的");
    signInAs(standin::People::shen);
    read(snow);
    tap(the("置顶").near("旧的"));
    // Taken after the pinning, so that the comparison below covers the unpinning alone.
    const qsizetype articles = seller.requests("getDigestDetail").size();
    const double place = article().tableView->contentOffset().y();
    tap("取消置顶");
    // Unpinning may reload the comments but not the article, since a fresh article would throw the
    // author back to the top.
    EXPECT_EQ(seller.requests("getDigestDetail").size(), articles);
    // Without this the nearness check below would also pass on a page that had never been
    // scrolled.
    EXPECT_GT(place, 0);
    EXPECT_NEAR(article().tableView->contentOffset().y(), place, 100);
    // Once nothing is pinned the newer comment stands above the older one again.
    EXPECT_LT(onScreen(see("新的")).y(), onScreen(see("旧的")).y());
}

TEST_F(Article, CommentsArePagedByCursorAlone) {
    for (int number = 0; number < 25; ++number)
        commentAs(standin::People::su, QString("评论%1").arg(number));
    read(snow);
    const qsizetype rows = article().proxy->cellViewModels.size();
    scrollToEnd();
    // The first load holds 20 of the 25 comments, so the end of the list brings the remaining 5.
    EXPECT_EQ(article().proxy->cellViewModels.size(), rows + 5);
    // The page number stays at "0" even for the second page; the place in the list is told to the
    // server by other means.
    EXPECT_EQ(lastSent("getCommentListV2", "pageNum"), "0");
    // A guest who taps one of these is led to the login, and going back returns to the article for
    // the next tap.
    for (const char* needsAccount : {"我有重要的见解！", "收藏", "订阅"}) {
        tap(needsAccount);
        see("登录");
        goBack();
    }
}

TEST_F(Article, ItIsCollectedAndLeadsToItsChannelBooksAndNeighbours) {
    signInAs(standin::People::lin);
    // Starts the channel without subscribers, so the counts below can be absolute.
    seller.world().run("DELETE FROM channelSubscribers WHERE channelId = 604");
    read(channelArticle);
    see("攻略详情");
    tap("收藏");
    EXPECT_EQ(hud(), "收藏成功");
    EXPECT_TRUE(seller.world().has("SELECT 1 FROM storeUps WHERE targetId = ?", {channelArticle}));
    // The second tap merely opens the choice to cancel, so the count stays at 1 until the third
    // tap confirms it.
    for (const auto& [button, followers] : {std::pair{"订阅", 1}, {"已订阅", 1}, {"取消订阅", 0}}) {
        tap(button);
        EXPECT_EQ(seller.world().number("SELECT count(*) FROM channelSubscribers WHERE channelId = 604"),
                  followers);
    }
    EXPECT_TRUE(header().bookPrice->text().startsWith("￥"));
    tap("查看详情");
    top<BookDetailController>();
    goBack();
    see(header().detailView);
    // Gives the web page a click handler that calls the app through its bridge. The tap on the
    // native view below then travels through the web content and back into the app, which opens
    // the product.
    inPage::run("document.body.onclick = () => JavaScriptBridge.callHandler('toProduct', "
                "{id: '1900000003', mediaId: '1900000003', mediaType: 2})");
    tap(header().detailView);
    see("西游记");
    goBack();
    tap("你是在看，而我是在观察");
    awaitBody();
    EXPECT_EQ(article().enterFrom, 9u);
    tap(header().channelTitle);
    tap("十四年牢狱是一所学校");
    awaitBody();
    // The channel's title leads to the list in which the article stands, with no article page left
    // in view.
    tap(header().channelTitle);
    see("十四年牢狱是一所学校");
    dontSee("文章详情");
}

TEST_F(Article, AGuideAmongItsNeighboursOpensAsAGuide) {
    const QString neighbour = "你是在看，而我是在观察";
    // The kind of an article is read from its row, so changing the type there is enough to turn
    // the neighbour into a guide.
    seller.world().run("UPDATE articles SET type = ? WHERE title = ?",
                       {standin::ArticleType::Guide, neighbour});
    read(channelArticle);
    tap(neighbour);
    awaitBody();
    see("攻略详情");
    // Comments have to be asked for under the guide's own source, or the page would show those of
    // another target.
    EXPECT_EQ(lastSent("getCommentListV2", "targetSource"), "7000");
}

TEST_F(Article, ItsOwnerDeletesItAndThenItSaysSo) {
    signInAs(standin::People::shen);
    read(snow);
    see(header().channelTitle);
    // Aims 150 points to the right of the band's centre. The owner is answered with a refusal
    // where another reader could cancel the subscription.
    tap(onScreen(header().bgView.get()).center() + QPointF(150, 0));
    EXPECT_EQ(hud(), "您是道主，不能取消订阅哦~");
    pass(3.5);
    tap("删除文章");
    tap("确定");
    EXPECT_EQ(hud(), "文章删除成功，经验0，积分-5");
    // The page closes after the deletion, and the list beneath it must already have dropped the
    // article.
    see("栊翠庵的茶，为什么难喝到");
    dontSee("红楼梦里的一场雪");
    // Opened by its id, as the list no longer offers it. What remains is a notice without the
    // button in the bar.
    openArticlePage({.source = TargetSource::ChannelArticle, .id = QString::number(snow)});
    see("文章已经被删除");
    EXPECT_FALSE(article().navigationItem()->rightBarButtonItem());
}

TEST_F(Article, ACommentOnADeletedOneIsOfferedOnTheNext) {
    signInAs(standin::People::zhou);
    read(snow);
    // Removed behind the open page, so that the comment is refused for its target and not for its
    // words.
    seller.world().remove("articles", snow);
    comment("我家窗外的雪");
    EXPECT_EQ(hud(), "文章已被删除");
    goBack();
    openArticlePage({.source = TargetSource::ChannelArticle, .id = QString::number(channelArticle)});
    // The unsent text isn't bound to the article it was written for, or it would be lost together
    // with that article.
    see("我家窗外的雪");
}

TEST_F(Article, ACommentThatWasBegunOnADeletedOneIsOfferedOnTheNext) {
    signInAs(standin::People::zhou);
    read(snow);
    tap(article().inputView->textView);
    // Typed but never sent, so the draft has to be kept on leaving the page and not on a refusal.
    type("我家窗外的雪");
    goBack();
    seller.world().remove("articles", snow);
    // Visiting the deleted article in between must not use up the draft, as there is no place on
    // that page to finish it.
    openArticlePage({.source = TargetSource::ChannelArticle, .id = QString::number(snow)});
    goBack();
    openArticlePage({.source = TargetSource::ChannelArticle, .id = QString::number(channelArticle)});
    see("我家窗外的雪");
}

TEST_F(Article, AGuestWhoSignsInSeesWhatIsTheirs) {
    commentAs(standin::People::lin, "我写过的");
    standin::addPraise(seller.world(), {4000, snow}, standin::People::lin);
    read(snow);
    // To a guest even lin's own comment is a stranger's and can be reported. After the login the
    // same comment offers deletion, so the list must have been brought up to date for the account.
    see(the("举报").near("我写过的"));
    const double place = article().tableView->contentOffset().y();
    tap("收藏");
    const standin::Credentials lin = standin::credentialsOf(standin::People::lin);
    type("请输入账号", lin.account);
    type("请输入密码", lin.password);
    tap(top<ZQLoginController>().loginButton);
    see(the("删除").near("我写过的"));
    EXPECT_TRUE(article().inputView->bCollect());
    // Bringing the comments up to date after the login must not move the page under the reader.
    EXPECT_EQ(article().tableView->contentOffset().y(), place);
}

TEST_F(Article, ItsTextDoesNotWaitForItsPicturesWhichLeaveTheCommentsInSight) {
    LatePicture picture;
    seller.world().run("UPDATE articles SET picture = ? WHERE id = ?", {picture.address(), snow});
    commentAs(standin::People::han, "雪景写得好");
    // The picture is held back on purpose, so the helpers must not wait here for loading to end.
    withoutWaiting([&] {
        open("sb://Discover");
        openArticlePage(
            {.source = TargetSource::ChannelArticle, .id = QString::number(snow), .showsComments = true});
        const UIView& body = *header().detailView;
        // The body already has its height while the picture is asked for but hasn't come, which
        // shows that the text doesn't wait for it.
        EXPECT_TRUE(waitUntil([&] { return picture.isAskedFor() && body.height() > 200 && !hasHUD(); }));
        EXPECT_TRUE(isInSight("雪景写得好"));
        const double height = body.height();
        picture.arrive({300, 900});
        // The 900 points of picture push the comments down by more than 850, so the scroll
        // position has to move along for the comment to stay in sight.
        EXPECT_TRUE(waitUntil([&] { return body.height() > height + 850; }));
        EXPECT_TRUE(isInSight("雪景写得好"));
    });
}

TEST_F(Article, APictureThatBreaksOffLeavesNoRoomBehind) {
    LatePicture picture;
    seller.world().run("UPDATE articles SET picture = ? WHERE id = ?", {picture.address(), snow});
    withoutWaiting([&] {
        open("sb://Discover");
        openArticlePage({.source = TargetSource::ChannelArticle, .id = QString::number(snow)});
        EXPECT_TRUE(waitUntil([&] { return picture.isAskedFor() && !hasHUD(); }));
        // The size is announced as 300 by 4000 before the connection breaks, so the page may
        // already have made room for it.
        picture.begin({300, 4000});
        picture.breakOff();
    });
    settle();
    const auto heightOf = [](const QString& element) {
        return inPage::run(element + ".getBoundingClientRect().height").toDouble();
    };
    // The image that failed has no natural height; what is left of it must be smaller than 50 and
    // nowhere near the announced 4000.
    EXPECT_LT(heightOf("[...document.images].find(image => !image.naturalHeight)"), 50);
    // The native view has to shrink together with the document, or blank space would remain below
    // the text.
    EXPECT_NEAR(header().detailView->height(), heightOf("document.documentElement"), 1);
}

TEST_F(Article, ALinkInItsBodyOpensOnAPageOfItsOwn) {
    const QString address = seller.address("/media/h5/zqreader50/special-page.html?stId=GDXS");
    read(snow);
    // Puts a link into the loaded body, so the test doesn't depend on an article that has one.
    inPage::run("document.body.insertAdjacentHTML('afterbegin', \"<a href='" + address + "'>专题</a>\")");
    inPage::tap("专题");
    EXPECT_EQ(top<ZQ50InteractiveWebViewController>().pageURL, address);
    goBack();
    // The article's own text is still there on return: the link opened a new page and didn't
    // replace the content of this one.
    inPage::see("芦雪庵");
}

TEST_F(Article, NoEmptyBandStaysWhereNoBooksCome) {
    const auto hasStrip = [] {
        return std::ranges::any_of(article().proxy->cellViewModels,
                                   [](const auto& row) { return row->reuseIdentifier == "AlsoViewCell"; });
    };
    read(snow);
    EXPECT_TRUE(hasStrip());
    goBack();
    // An empty success and a refusal come to the same: no strip of books, and no spacer row at
    // index 1 where it would have stood.
    for (const StandIn::Reply& reply : {StandIn::Reply{}, StandIn::Reply{{}, 200, "忙"}}) {
        seller.setReply("recommendBase", reply);
        read(snow);
        EXPECT_FALSE(hasStrip());
        EXPECT_NE(article().proxy->cellViewModels[1]->reuseIdentifier, "SpaceCell");
    }
}

TEST_F(Article, AMissingBodyIsToldAndARefreshBringsIt) {
    QJsonObject answer = seller.ask("getDigestDetail", {{"digestId", snow}}).data;
    // The article itself arrives, but its address for the body leads nowhere, so only the body
    // fails. The refresh must ask for the details again to get the proper address.
    answer["digestDetail"] =
        standin::joined(answer["digestDetail"].toObject(), {{"cardUrl", "article/body?id=1"}});
    seller.setReply("getDigestDetail", {answer});
    open("sb://Discover");
    // Not opened through read(), which waits for a body.
    openArticlePage({.source = TargetSource::ChannelArticle, .id = QString::number(snow)});
    see("正文加载失败");
    seller.clearReply("getDigestDetail");
    pullToRefresh();
    inPage::see("芦雪庵");
}

TEST_F(Article, ItRecoversFromNonsenseAndFromAStoppedServer) {
    commentAs(standin::People::han, "雪景写得好");
    // A page without an article offers a refresh and nothing that needs the article: no spinner
    // and no button in the bar.
    const auto expectPrompt = [] {
        see("刷新");
        EXPECT_FALSE(hasHUD());
        EXPECT_FALSE(article().navigationItem()->rightBarButtonItem());
    };
    // One refresh has to restore the body, the bar and the comments together, and the prompt has
    // to go.
    const auto recover = [] {
        tap("刷新");
        awaitBody();
        dontSee("刷新");
        EXPECT_FALSE(hasHUD());
        inPage::see("芦雪庵");
        see("收藏");
        see("雪景写得好");
        EXPECT_EQ(count(), "1");
    };
    open("sb://Discover");
    // Announces the parser's complaint about the HTML answer as expected.
    expectError("json parse error");
    seller.setRawAnswer({200, {}, "<html>"});
    openArticlePage({.source = TargetSource::ChannelArticle, .id = QString::number(snow)});
    expectPrompt();
    seller.clearRawAnswer();
    seller.setReply("getDigestDetail", {}); // a success without an article
    tap("刷新");
    expectPrompt();
    seller.clearReply("getDigestDetail");
    recover();

    // Compared after the reload at the end, so that rows are neither lost nor doubled when the
    // server returns.
    const qsizetype rows = article().proxy->cellViewModels.size();
    stopServer();
    see(header().chapterTitle);
    pullToRefresh();
    EXPECT_EQ(hud(), "连接失败，请检查你的网络");
    see("收藏"); // the article stays
    inPage::see("芦雪庵");
    startServer();
    pullToRefresh();
    awaitBody();
    EXPECT_EQ(article().proxy->cellViewModels.size(), rows);
}

TEST_F(Article, ATipIsPaidOnceAndOneAboveTheBalanceOpensRecharge) {
    signInAs(standin::People::lin);
    read(snow);
    const qint64 before = gold();
    tap("打赏");
    tap("50铃铛");
    // The delay keeps the first payment unanswered while the second tap falls on the same spot.
    // Just one of them may be booked, so the gold drops by 50 and not by 100.
    seller.server.delay = 0.2;
    withoutWaiting([] {
        tap("确认打赏");
        tap(onScreen(top<DaShangViewController>().confirm.get()).center());
    });
    see("打赏成功，感谢您的支持");
    seller.server.delay = 0;
    EXPECT_EQ(gold(), before - 50);

    tap("打赏");
    const Ref<ZQTextView> input = top<DaShangViewController>().inputLingdang;
    // The field keeps digits alone, takes no leading zero and stops at six places: "12a3" becomes
    // "123", "0" is dropped and "1234567" ends as "123456".
    for (const auto& [typed, kept] : {std::pair{"12a3", "123"}, {"0", ""}, {"1234567", "123456"}}) {
        type(input, typed);
        EXPECT_EQ(input->text(), kept);
    }
    type(input, QString::number(gold() + 30) + "\n");
    tap("确认打赏");
    // What is passed on is the shortfall, not the sum: a tip of the balance plus 30 lacks 30.
    EXPECT_EQ(params(top<RechargeViewController>())["needMoney"], 30);
    goBack();

    // Spends all but 4 behind the page's back, so the balance it showed is out of date. A tip of
    // 10 then lacks 10 - 4 = 6.
    standin::takeBells(seller.world(), standin::People::lin, standin::Bell::Gold, gold() - 4, "别处花掉");
    tap("10铃铛");
    tap("确认打赏");
    EXPECT_EQ(params(top<RechargeViewController>())["needMoney"], 6);
}

TEST_F(Article, ATipWhoseAnswerWasLostIsPaidOnceAndOneOfAnotherSumIsAnother) {
    signInAs(standin::People::lin);
    read(snow);
    const qint64 before = gold();
    tap("打赏");
    const auto tip = [](const char* amount) {
        tap(amount);
        tap("确认打赏");
    };
    // Cuts the connection while the answer is under way: the server has booked the tip but the
    // page reports a failure. Moving the clock on by a day shows that the retry is still
    // recognised as the same tip.
    const auto lose = [&] {
        seller.server.breakAfter = 10;
        tip("50铃铛");
        seeGo("连接失败，请检查你的网络");
        seller.server.breakAfter = -1;
        setNow(currentDateTime().addDays(1));
    };
    lose();
    tip("50铃铛");
    see("打赏成功，感谢您的支持");
    // The lost tip and its repeat count as one.
    EXPECT_EQ(gold(), before - 50);
    tap("打赏");
    lose();
    EXPECT_EQ(gold(), before - 100);
    // Another sum can't be a repeat of the lost 50, so it is booked by itself: 50 + 50 + 10 = 110.
    tip("10铃铛");
    see("打赏成功，感谢您的支持");
    EXPECT_EQ(gold(), before - 110);
    tap("打赏");
    tip("50铃铛");
    see("打赏成功，感谢您的支持");
    EXPECT_EQ(gold(), before - 110); // it is the one whose answer was lost
}

TEST_F(Article, ATipNeedsNoKnownBalance) {
    signInAs(standin::People::lin);
    read(snow);
    const qint64 before = gold();
    // The balance can't be fetched, yet whether it suffices is for the server to decide, so the
    // tip must go through.
    seller.setReply("getAccount", {{}, 1, "忙"});
    tap("打赏");
    tap("50铃铛");
    tap("确认打赏");
    see("打赏成功，感谢您的支持");
    EXPECT_EQ(gold(), before - 50);
}

TEST_F(Article, TheAmountsOnOfferWorkWithoutTheServersWhichAreAskedAgain) {
    signInAs(standin::People::lin);
    read(snow);
    stopServer();
    tap("打赏");
    const DaShangViewController& page = top<DaShangViewController>();
    tap("50铃铛");
    EXPECT_EQ(page.inputLingdang->text(), "50");
    dontSee("我的余额");
    startServer();
    // The page asks again by itself once the server is back; nothing is tapped here.
    EXPECT_TRUE(waitUntil([] { return isInSight("我的余额"); }));
    // The amounts that arrive late must not wipe out the choice already made.
    EXPECT_EQ(page.inputLingdang->text(), "50");
    const qint64 before = gold();
    tap("确认打赏");
    see("打赏成功，感谢您的支持");
    EXPECT_EQ(gold(), before - 50);
}

TEST_F(Article, NobodyTipsHimself) {
    signInAs(standin::People::shen);
    read(snow);
    see("文章详情");
    dontSee("打赏");
    // Hiding the button isn't enough; the server must refuse the request too.
    EXPECT_NE(seller.ask("reward", {{"digestId", snow}, {"cons", 10}}, standin::People::shen).code, 0);
}

TEST_F(Article, ATipIsConfirmedAlsoWhenItsPageWasLeft) {
    signInAs(standin::People::lin);
    read(snow);
    const qint64 before = gold();
    tap("打赏");
    tap("50铃铛");
    seller.server.delay = 0.5;
    withoutWaiting([] {
        tap("确认打赏");
        // Leaves while the answer is still half a second away. The thanks must then appear over
        // the article, so they can't depend on the page that sent the tip.
        navigation()->popViewController(false);
    });
    see("打赏成功，感谢您的支持");
    see("文章详情");
    EXPECT_EQ(gold(), before - 50);
}

TEST(ArticlePrice, GoesByTheKindOfBook) {
    // Type 2 counts in hundredths, so 1990 is ￥19.90, while type 3 takes 39.6 as it is. Type 1
    // shows the price for a whole book if isFull is set and the unit price per thousand characters
    // if not. Type 4 goes by the unit alone and is free at 0, even with a price of 9. Promotion
    // "3" makes the type 2 book free, and the unlisted type 9 yields an empty text.
    const struct {
        int type;
        double price;
        int unit, isFull;
        const char *promotion, *text;
    } cases[] = {{2, 1990, 0, 0, "", "￥19.90"},  {2, 1990, 0, 0, "3", "免费"},
                 {3, 39.6, 0, 0, "", "￥39.60"},  {1, 30, 5, 1, "", "30铃铛/本"},
                 {1, 30, 5, 0, "", "5铃铛/千字"}, {4, 0, 8, 0, "", "8铃铛/话"},
                 {4, 9, 0, 0, "", "免费"},        {9, 1, 1, 0, "", ""}};
    for (const auto& each : cases) {
        const auto media = make<MediaList>();
        media->price = each.price;
        media->priceUnit = each.unit;
        media->isFull = each.isFull;
        media->promotionId = each.promotion;
        EXPECT_EQ(DiscoverDetailBusiness::priceText(each.type, *media), each.text);
    }
}
