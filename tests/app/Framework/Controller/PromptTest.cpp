/*
 * Checks the prompt that a page shows when its load fails: which words and picture belong to which
 * error, and what makes the prompt go away. The Prompts fixture scripts the server's replies,
 * opens a page whose load fails and then changes the reply, so that a tap, a returning server or a
 * login can lead to a load that succeeds. WordedPage stands in where a test sets errors directly
 * and only counts the loads that follow. Replies have to be set before the page asks for them.
 */
#include "app/Common/UserInfo.h"
#include "app/Examples/ExamplePromptController.h"
#include "app/UserCenter/Login/ZQLoginController.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/UserDefaults.h"
#include "platform/ui/UINavigationController.h"
#include "platform/ui/input/Finger.h"
#include "standin/StandIn.h"
#include "tests/app/support/AppTest.h"

#include <thread>

namespace {
const QString noConnection = "连接失败，请检查你的网络";

class Prompts : public AppTest {
protected:
    Prompts() { navigation(); }

    void answerWith(const QString& notice) {
        // The inner value is JSON written as text. The notice goes in unescaped, so it must hold
        // no quotation marks or backslashes.
        seller.setReply("block", {{{"block", QString(R"({"msg": "%1"})").arg(notice)}}});
    }
    void refuseWith(int code) { seller.setReply("block", {{}, code, "服务器自己的话"}); }

    // Opens the page, whose first load fails.
    ZQPromptView* failedLoad() {
        // The reply that refuses, or the stopped server, must be arranged before this call,
        // because opening the page starts its load. It also sets page, which comesToShow() reads.
        open("sb://Examples/ExamplePromptController");
        page = &top<ExamplePromptController>();
        EXPECT_TRUE(waitUntil([this] { return bool(page->error()); }));
        settle();
        return page->promptView();
    }
    bool comesToShow(const QString& notice) {
        return waitUntil([&] { return page->noticeLabel->text() == notice; });
    }

    ExamplePromptController* page = nullptr;
};

struct WordedPage : ZQViewController {
    // With words left empty the page adds nothing of its own, and the standard texts are used.
    ZQPromptMetadata promptMetadataForError(int) override { return words; }
    void loadData(const QVariant&) override { loads++; }

    ZQPromptMetadata words;
    int loads = 0;
};
}

TEST_F(Prompts, TellEachErrorAndLoadAgainWithTheirButton) {
    const struct {
        int code;
        // Only 500 shows the sentence the server sent; the others replace it with words of the
        // app. 3 and -1004 lead to the same prompt.
        QString image, text;
    } cases[] = {{3, "network_none", noConnection},
                 {-1004, "network_none", noConnection},
                 {500, "blank_404", "服务器自己的话"},
                 {4, "network_broken", "网络质量太差，请稍后重试"},
                 {200, "network_server_error", "抱歉，服务器故障，请稍后重试"},
                 {2, "example_empty", "还没有公告"}};
    for (const auto& [code, image, text] : cases) {
        SCOPED_TRACE(code);
        refuseWith(code);
        // The Ref keeps the prompt alive after the page has taken it out of its view, so that
        // superview() can still be asked below.
        const Ref<ZQPromptView> prompt = failedLoad();
        EXPECT_EQ(prompt->metadata().imageName, image);
        EXPECT_TRUE(prompt->imageView->image());
        EXPECT_EQ(prompt->textLabel->text(), text);
        EXPECT_EQ(prompt->actionButton->title(), "刷新");
        EXPECT_EQ(onScreen(prompt.get()), QRectF(0, 64, 375, 603));

        answerWith("好了");
        Finger::tap(prompt->actionButton.get());
        EXPECT_TRUE(comesToShow("好了"));
        EXPECT_FALSE(prompt->superview());
    }
}

TEST_F(Prompts, ComeBackWhileTheServerIsAway) {
    stopServer();
    const Ref<ZQPromptView> prompt = failedLoad();
    EXPECT_EQ(prompt->textLabel->text(), noConnection);

    startServer();
    refuseWith(404);
    // The second failure changes the text of the same prompt instead of adding another. This one
    // hides its button and must lie above the page's other views.
    Finger::tap(prompt->actionButton.get());
    EXPECT_TRUE(waitUntil([&] { return prompt->textLabel->text() == "抱歉，页面找不到了"; }));
    EXPECT_TRUE(prompt->actionButton->isHidden());
    EXPECT_EQ(page->view()->subviews().last(), prompt.get());
}

TEST_F(Prompts, GoByThemselvesWhenTheServerIsBack) {
    stopServer();
    const Ref<ZQPromptView> prompt = failedLoad();
    // Time alone does not remove the prompt while the server is away.
    pass(600);
    EXPECT_EQ(prompt->textLabel->text(), noConnection);
    startServer();
    answerWith("好了");
    // Nobody taps here: the page has to load again by itself.
    EXPECT_TRUE(comesToShow("好了"));
    EXPECT_FALSE(prompt->superview());
}

TEST_F(Prompts, LeadToTheLoginAndLoadAgainAfterIt) {
    for (const int code : {10003, -1003}) {
        SCOPED_TRACE(code);
        refuseWith(code);
        const Ref<ZQPromptView> prompt = failedLoad();
        EXPECT_EQ(prompt->textLabel->text(), "请重新登录");
        // Either code marks the user's token as invalid. The login notification below clears the
        // mark and makes the page load again, with no second tap.
        EXPECT_TRUE(UserInfo::isUserTokenInvalid());
        Finger::tap(prompt->actionButton.get());
        settle();
        EXPECT_TRUE(qobject_cast<ZQLoginController*>(navigation()->topViewController()));

        answerWith("欢迎回来");
        NotificationCenter::shared().post("UserDidLoginNotification");
        EXPECT_FALSE(UserInfo::isUserTokenInvalid());
        EXPECT_TRUE(comesToShow("欢迎回来"));
        EXPECT_FALSE(prompt->superview());
    }
}

TEST_F(Prompts, WaitForOneLoginOnlyWhileTheyAskForIt) {
    auto& center = NotificationCenter::shared();
    const auto worded = make<WordedPage>();
    int heard = 0;
    center.addObserver(worded, "UserDidLoginNotification", [&](const Notification&) { heard++; });
    push(worded);
    worded->setError({"ZQAPI", 10003});
    // The same error twice must still lead to one load after the login, not two.
    worded->setError({"ZQAPI", 10003});
    center.post("UserDidLoginNotification");
    EXPECT_EQ(worded->loads, 1);
    // Clearing the error ends the wait, so the second login loads nothing.
    worded->setError({});
    center.post("UserDidLoginNotification");
    EXPECT_EQ(worded->loads, 1);
    EXPECT_EQ(heard, 2); // what the page listens to for itself stays

    worded->setError({"ZQAPI", 10003});
    // Another error replaces the request for a login, and the mark on the token goes with it.
    worded->setError({"ZQAPI", 4});
    EXPECT_FALSE(UserInfo::isUserTokenInvalid());
}

TEST_F(Prompts, TakeThePagesOwnWordsAndMargins) {
    WordedPage* worded = push(make<WordedPage>());
    // Only a colour is given, so the text still falls back to the standard one.
    worded->words = {.buttonColor = "#FF8800"};
    worded->setError({"ZQAPI", 3});
    EXPECT_EQ(worded->promptView()->textLabel->text(), noConnection);

    // With words of its own the page takes over the login error: the token is not marked, and the
    // button starts no load.
    worded->words = {.promptContent = "先去登录", .button = {"好"}};
    worded->promptEdgeInsets = makeInsets(40, 0, 50, 0);
    worded->setError({"ZQAPI", 10003});
    settle();
    EXPECT_EQ(worded->promptView()->textLabel->text(), "先去登录");
    // The margins of 40 above and 50 below shrink the usual area: 64 + 40 = 104 and 603 - 90 =
    // 513.
    EXPECT_EQ(onScreen(worded->promptView()), QRectF(0, 104, 375, 513));
    EXPECT_FALSE(UserInfo::isUserTokenInvalid());
    Finger::tap(worded->promptView()->actionButton.get());
    EXPECT_EQ(worded->loads, 0);
}

TEST_F(Prompts, ShowAnErrorOfAnotherThreadOnTheMainOne) {
    const auto worded = make<WordedPage>();
    worded->business = make<ZQBusiness>();
    push(worded);
    // join() makes sure the error is set before the next line. The prompt is still hidden then,
    // because the main thread shows it only once it gets to run its events in waitUntil().
    std::thread([&] { worded->business->setError({"ZQAPI", 4}); }).join();
    EXPECT_TRUE(worded->promptView()->isHidden());
    EXPECT_TRUE(waitUntil([&] { return !worded->promptView()->isHidden(); }));
}

TEST(PromptView, ReadsColoursOfSixDigits) {
    // Spaces and "#" are dropped, then pairs are read as hex: 22, 76, B7 give 34, 118, 183. A
    // wrong length gives black, and so does a pair that is no number: "zz10-1" leaves only 0x10 =
    // 16 for green.
    const std::pair<const char*, QColor> cases[] = {{" #ff8800\n", {255, 136, 0}},
                                                    {"2276B7", {34, 118, 183}},
                                                    {"#FFF", {0, 0, 0}},
                                                    {"zz10-1", {0, 16, 0}}};
    for (const auto& [text, color] : cases)
        EXPECT_EQ(ZQPromptView::hexStringToColor(text), color) << text;
}
