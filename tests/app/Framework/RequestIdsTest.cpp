#include "app/ZQ50API/Bar/BarActions.h"
#include "app/ZQ50API/People/Profile.h"
#include "platform/core/Now.h"
#include "standin/StandIn.h"
#include "tests/app/support/AppTest.h"

using RequestIds = AppTest;

TEST_F(RequestIds, AreThoseOfTheRequestWhoseAnswerWasLost) {
    const auto send = [this](const QString& text) {
        ended(ZQ50API::sendFeedback(text));
        return seller.requests("addFeedback").last().parameter("requestId");
    };
    const auto lose = [&](const QString& text) {
        seller.server.breakAfter = 10;
        const QString id = send(text);
        seller.server.breakAfter = -1;
        return id;
    };
    life([&] {
        EXPECT_NE(send("好"), send("好"));
        const QString lost = lose("好");
        EXPECT_NE(send("很好"), lost);
        EXPECT_EQ(send("好"), lost);
        EXPECT_NE(send("好"), lost);
        remember("lost", lose("好"));
    });
    life([&] {
        EXPECT_EQ(lose("好"), remembered("lost"));
        setNow(currentDateTime().addSecs(2 * 3600));
        EXPECT_NE(send("好"), remembered("lost")); // it is meant anew
    });
}

TEST_F(RequestIds, EndWithWhatUndoesTheRequest) {
    seller.setReply("barMember", {});
    const auto send = [this](BarMemberAction action) {
        ended(ZQ50API::joinBar("5001", action, {}));
        return seller.requests("barMember").last().parameter("requestId");
    };
    seller.server.breakAfter = 10;
    const QString lost = send(BarMemberAction::Join);
    seller.server.breakAfter = -1;
    send(BarMemberAction::Quit);
    EXPECT_NE(send(BarMemberAction::Join), lost);
}
