/*
 * Checks when a refused request is told to the user. The server refuses every "deed", and
 * toldAfter() runs a piece of code as the action of a real tap and returns the message then on
 * screen. A failure caused by a tap is told unless somebody takes its error, the request is
 * stopped or it was sent aside.
 */
#include "app/ZQ50UI/Popup/Asking.h"
#include "app/ZQFramework/Business/Sending.h"
#include "app/ZQFramework/Business/ZQBusiness.h"
#include "app/ZQFramework/Network/RawAnswer.h"
#include "platform/ui/UIButton.h"
#include "platform/ui/input/ByHand.h"
#include "standin/StandIn.h"
#include "tests/app/support/AppTest.h"

namespace {
struct Failures : AppTest {
    const Ref<ZQBusiness> business = make<ZQBusiness>();

    Failures() { seller.setReply("deed", {{}, 7, "不行"}); }

    static AsyncTask<Ref<ZQ50Request>> send() { return ZQAPI::post<ZQ50Request>("deed"); }
    static AsyncTask<QVariant> sendRaw() { return ZQAPI::get<QVariant>("deed"); }

    // What the phone says to somebody whose tap does this.
    QString toldAfter(const Block& deed) {
        // All cases give the same text, so a message left from the case before would hide a
        // missing one, or look like one where none should be.
        pass(4); // the message before has gone
        const auto button = make<UIButton>();
        button->addTarget(button.get(), deed, UIControl::TouchUpInside);
        put(button, {100, 300, 100, 40});
        tap(button.get());
        button->removeFromSuperview();
        return hud();
    }
};
}

TEST_F(Failures, WhatATapHasSentIsToldUnlessSomebodyTakesItsError) {
    const auto ignore = [](const auto&) {};
    // A map runs its cases in the order of their names, not as written here; none may rely on
    // another.
    const std::map<std::string, Block> told{
        {"nothing follows", [] { send(); }},
        {"only success was thought of", [&] { send().then(business, ignore); }},
        {"it is written to the log",
         [] { send().continueWith(nullptr, [](const auto& task) { task.error(); }); }},
        {"the end is awaited", [&] { send().continueWith(business, ignore); }},
        {"it is taken back",
         [&] {
             changeAhead(*business, {{"objectName", "x"}}, send);
         }},
        {"its page has gone", [] { send().continueWith(make<Object>(), [](const auto& t) { t.error(); }); }},
        {"a refusal in a raw answer", [] { RawAnswer::accepted(sendRaw()); }},
        {"another error took its place",
         [] {
             // The error is only read here, and the new one carries the same text, so the message
             // still appears.
             send().continueWithError(nullptr, [](const auto& task) {
                 return AsyncTask<Ref<ZQ50Request>>::withError({"test", task.error().code, "不行"});
             });
         }},
    };
    for (const auto& [how, deed] : told)
        EXPECT_EQ(toldAfter(deed), "不行") << how;

    const std::map<std::string, Block> untold{
        {"somebody has told it",
         [] { send().continueWith(nullptr, [](const auto& task) { task.takeError(); }); }},
        {"a business has asked", [&] { business->ask(send()).then(business, ignore); }},
        {"it is sent aside",
         [] {
             // Switches the mark of the tap off for this scope, so the request counts as nobody's.
             const ByHand byHand(false);
             send();
         }},
        {"it is stopped", [] { send().stop(); }},
    };
    for (const auto& [how, deed] : untold)
        EXPECT_EQ(toldAfter(deed), "") << how;
    send(); // by nobody's tap
    settle();
    EXPECT_FALSE(hasHUD());
}

TEST_F(Failures, AnAnswerIsATapThoughItsQuestionHasGone) {
    window();
    // The request starts from the alert's answer, with no owner given, and still counts as the
    // user's tap.
    askInAlert(nullptr, "删除？", "", {{"取消"}, {"确定", [] { send(); }}});
    tap("确定");
    EXPECT_EQ(hud(), "不行");
}
