#include "app/IM/Chat/ZQChatViewController.h"
#include "app/Links/ChannelPages.h"
#include "app/Links/UserPages.h"
#include "app/Services/Reading/ZQBaseReaderViewController.h"
#include "app/ZQ50API/Comment/CommentRecords.h"
#include "platform/ui/UIApplication.h"
#include "platform/ui/UINavigationController.h"
#include "standin/StandIn.h"
#include "standin/books/Books.h"
#include "standin/books/Ownership.h"
#include "standin/core/World.h"
#include "standin/posts/Posts.h"
#include "standin/users/People.h"
#include "standin/users/Users.h"
#include "standin/wallet/Wallet.h"
#include "tests/app/support/AppTest.h"
#include "tests/app/support/Eyes.h"

namespace People = standin::People;

namespace {
// Whatever the server does while something is on its way, the person finds it again.
class Unsent : public AppTest {
protected:
    static constexpr const char* text = "江水在夜里涨了起来";

    qint64 count(const QString& query) { return seller.world().number(query, {text}); }

    // Each failure leaves the text where it was written, and the last attempt succeeds.
    void outlivesEachFailure(const Steps& send, const QString& arrivals) {
        tolerateErrors();
        const auto fails = [&](const QString& failure) {
            tellStep(failure);
            send();
            EXPECT_NE(hud(), "") << "nothing is said of it";
            pass(4);
            EXPECT_FALSE(hasHUD());
            see(text);
        };
        stopServer();
        fails("no connection");
        startServer();
        for (const char* nonsense :
             {"", "<html>", "{}", "[]", R"({"data": {}})", R"({"status": {}, "data": {}})",
              R"({"status": "?", "data": 7})", R"({"status": {"code": "x"}, "data": []})",
              R"({"status": {"code": 500, "message": 3}})"}) {
            seller.setRawAnswer({200, {{"Content-Type", "application/json"}}, nonsense});
            fails(nonsense);
        }
        seller.clearRawAnswer();
        EXPECT_EQ(count(arrivals), 0);
        seller.server.breakAfter = 10;
        fails("the answer is lost");
        seller.server.breakAfter = -1;
        seller.server.delay = 0.2;
        send();
        pass(4);
        EXPECT_EQ(count(arrivals), 1);
    }

    // The page is left before the connection fails.
    void isThereWhenThePageOpensAgain(const Steps& openPage, const Steps& send) {
        tolerateErrors();
        seller.server.delay = 0.5;
        seller.server.breakAfter = 0;
        withoutWaiting(send);
        withoutWaiting([] { navigation()->popViewController(true); });
        EXPECT_NE(hud(), "") << "nothing is said of it";
        seller.server.delay = 0;
        seller.server.breakAfter = -1;
        openPage();
        see(text);
    }
};
}

TEST_F(Unsent, WhatIsBeingTypedOutlivesACrash) {
    struct Page {
        QString link;
        QVariantMap parameters;
        const char* field;
    };
    const Page pages[]{
        {"xib://PublishPostController", {{"barID", "5001"}}, "内容"},
        {"code://PostContentController", {{"mediaDigestID", standin::Posts::discussed}}, "我有重要的见解！"},
        {"sb://UserCenter/ZQFeedbackViewController", {}, "遇到了什么问题，或者有什么建议？"},
        {"sb://BookPost/CreateVotePostController", {{"barID", "5001"}}, "主题"},
        {"sb://ReadingActivity/PublishReadingActivityController",
         {{"barID", "5001"}},
         "活动标题，20个字以内"},
        {"sb://AddressManager/AddressEditController", {}, "路名、门牌号、楼层"},
        {"code://CreateBarNameController", {}, "输入吧名，吧名称不可修改"},
        {"code://CreateBarBriefController", {{"barName", "夜读"}}, "介绍一下你的书吧，100字以内"},
        {"code://ApplyBarMasterController", {{"barID", "5001"}}, "说说你想怎样打理这个吧，10到100字"},
        {"sb://ReadingPlan/PlanFinishReleaseFeelingViewController",
         {{"trainingId", 7}, {"mediaId", 7}, {"lastSynDate", 7}, {"trainName", "唐诗"}, {"sourceType", 1}},
         "说说你的读书感想吧"}};
    for (const Page& page : pages) {
        life([&] {
            signInAs(People::lin);
            open(page.link, page.parameters);
            type(page.field, text);
            pass(3);
            kill();
        });
        life([&] {
            open(page.link, page.parameters);
            see(text);
        });
    }
}

TEST_F(Unsent, WordsAboutABookAreThereAgainWhenTheApplicationStarts) {
    life([&] {
        signInAs(People::lin);
        open("sb://ReadingPlan/PlanFinishReleaseFeelingViewController", {{"trainingId", 7},
                                                                         {"mediaId", 7},
                                                                         {"lastSynDate", 7},
                                                                         {"trainName", "唐诗"},
                                                                         {"sourceType", 2}});
        type("说说你的读书感想吧", text);
        UIApplication::sharedApplication().setApplicationState(UIApplication::Background);
        kill();
    });
    life([&] {
        launch();
        see("完成《唐诗》的训练");
        see(text);
        tap("返回");
        dontSee(text);
    });
    life([&] {
        launch();
        dontSee(text);
    });
}

TEST_F(Unsent, WhatIsBeingTypedInAPopUpOutlivesAClosedWindow) {
    const auto openIntroduction = [this] {
        open("sb://UserCenter/ZQPersonalInfoController");
        tap("简介");
    };
    life([&] {
        signInAs(People::lin);
        openIntroduction();
        type(text);
        UIApplication::sharedApplication().setApplicationState(UIApplication::Background);
        kill();
    });
    life([&] {
        openIntroduction();
        see(text);
        tap("取消");
        tap("简介");
        dontSee(text);
        tap("取消");
    });
}

TEST_F(Unsent, APostStays) {
    signInAs(People::lin);
    open("xib://ZQBookBarViewController", {{"barID", "5001"}});
    tap("发贴");
    tap("主题帖");
    type("内容", text);
    outlivesEachFailure([] { tap("发布"); }, "SELECT count(*) FROM posts WHERE content = ?");
}

TEST_F(Unsent, ACommentStays) {
    signInAs(People::zhou);
    open("code://PostContentController", {{"mediaDigestID", standin::Posts::discussed}});
    type("我有重要的见解！", text);
    outlivesEachFailure(
        [] {
            tap(text);
            press(Qt::Key_Return);
        },
        "SELECT count(*) FROM comments WHERE content = ?");
}

TEST_F(Unsent, ASentCommentIsNoDraftAfterACrash) {
    const auto openPost = [this] {
        open("code://PostContentController", {{"mediaDigestID", standin::Posts::discussed}});
    };
    life([&] {
        signInAs(People::zhou);
        openPost();
        type("我有重要的见解！", text);
        pass(3);
        press(Qt::Key_Return);
        pass(3);
        kill();
    });
    life([&] {
        openPost();
        see("我有重要的见解！");
    });
}

TEST_F(Unsent, FeedbackStays) {
    signInAs(People::lin);
    open("sb://UserCenter/ZQFeedbackViewController");
    type("遇到了什么问题，或者有什么建议？", text);
    outlivesEachFailure([] { tap("提交"); }, "SELECT count(*) FROM feedback WHERE content = ?");
}

TEST_F(Unsent, WhatFailsOnceItsPageHasGoneIsThereAgain) {
    signInAs(People::zhou);
    const auto openFeedback = [this] { open("sb://UserCenter/ZQFeedbackViewController"); };
    openFeedback();
    type("遇到了什么问题，或者有什么建议？", text);
    isThereWhenThePageOpensAgain(openFeedback, [] { tap("提交"); });

    const auto openArticle = [] {
        openArticlePage({.source = TargetSource::ChannelArticle, .id = "880001"});
    };
    openArticle();
    type("我有重要的见解！", text);
    isThereWhenThePageOpensAgain(openArticle, [] { press(Qt::Key_Return); });
}

TEST_F(Unsent, AnAddressStays) {
    signInAs(People::xu);
    open("sb://AddressManager/AddressManagerController");
    tap("新增收货地址");
    type("姓名", "许一诺");
    type("11位手机号", "13600001012");
    type("路名、门牌号、楼层", text);
    type("6位邮编", "100080");
    for (const char* step : {"省份", "北京", "北京市", "海淀区", "中关村街道"})
        tap(step);
    outlivesEachFailure([] { tap("保存"); }, "SELECT count(*) FROM addresses WHERE street = ?");
}

TEST_F(Unsent, WhatIsTypedInAChatWaitsThereForItsPartner) {
    const auto draftFor = [](qint64 person) {
        openChatPage({.account = standin::imAccountOf(person), .pubId = standin::pubId(person)});
        return top<ZQChatViewController>().inputBar->editor->text();
    };
    life([&] {
        signInAs(People::lin);
        draftFor(People::zhou);
        type(text);
        press(Qt::Key_Escape);
        EXPECT_EQ(draftFor(People::shen), "");
        type("另一句");
        UIApplication::sharedApplication().setApplicationState(UIApplication::Background);
        kill();
    });
    life([&] {
        launch();
        EXPECT_EQ(draftFor(People::shen), "另一句");
        EXPECT_EQ(draftFor(People::zhou), text);
        press(Qt::Key_Return);
        goBack();
        EXPECT_EQ(draftFor(People::zhou), "");
    });
}

TEST_F(Unsent, AChatMessageStaysAlsoAfterARestart) {
    const auto openChat = [this] {
        open("xib://ZQChatViewController", {{"imAccount", standin::imAccountOf(People::zhou)},
                                            {"nickName", "周远山"},
                                            {"custId", standin::pubId(People::zhou)},
                                            {"channelOwner", 0}});
    };
    const auto lettersFromLin = [this] {
        return seller.world().number("SELECT count(*) FROM letters WHERE sender = ?",
                                     {standin::imAccountOf(People::lin)});
    };
    life([&] {
        signInAs(People::lin);
        remember("letters", lettersFromLin());
        openChat();
        seller.relay.stop();
        type(top<ZQChatViewController>().inputBar->editor, text);
        press(Qt::Key_Return);
        see("重新发送");
        kill();
    });
    life([&] {
        openChat();
        see(text);
        tap("重新发送");
        seeGo("重新发送");
        EXPECT_EQ(lettersFromLin(), remembered("letters").toLongLong() + 1);
    });
}

TEST_F(Unsent, ABookWhosePaymentsAnswerIsLostIsPaidOnceAndItsNoteOutlivesTheServer) {
    const auto openPage = [this] {
        const QString id = QString::number(standin::Books::journeyWest);
        open("sb://BookStore/BookDetailController",
             {{"saleOrProductID", id}, {"mediaID", id}, {"bookType", 2}});
    };
    const auto bells = [this] { return standin::bellsOf(seller.world(), People::lin).total(); };
    const auto notesInCloud = [this] {
        return count("SELECT count(*) FROM cloudMarks WHERE record LIKE '%' || ? || '%'");
    };
    life([&] {
        signInAs(People::lin);
        remember("bells", bells());
        openPage();
        tap("全本下载");
        see("确认支付");
        seller.server.breakAfter = 10;
        tap("确认支付");
        EXPECT_EQ(hud(), "连接失败，请检查你的网络");
        kill();
    });
    life([&] {
        openPage();
        tap("阅读");
        EXPECT_EQ(bells(), remembered("bells").toLongLong() - 499);
        top<ZQBaseReaderViewController>();
        tap({350, 333});
        longPress({187, 400});
        tap("笔记");
        type("请输入笔记内容", text);
        tolerateErrors();
        seller.setRawAnswer({200, {}, R"({"status": "?"})"});
        tap("保存");
        tap({187, 20});
        goBack();
        EXPECT_EQ(notesInCloud(), 0);
        kill();
    });
    life([&] {
        launch();
        tap("西游记");
        EXPECT_EQ(notesInCloud(), 1);
    });
}
