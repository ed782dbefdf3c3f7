/*
 * Checks when a request carries the requestId of an earlier one and when it gets a new one. An id
 * is bound to the request's parameters, or to a named deed, and is used again while its outcome is
 * unknown. Some tests send real calls to the test server and read the id from what arrived there;
 * others call withRequestId and feed the answers to RequestIds::takeAnswer by hand.
 */
#include "app/ZQFramework/Network/RequestIds.h"
#include "app/ZQ50API/Bar/BarActions.h"
#include "app/ZQ50API/People/Profile.h"
#include "platform/core/Now.h"
#include "standin/StandIn.h"
#include "tests/app/support/AppTest.h"

namespace {
class Repetitions : public AppTest {};
}

TEST_F(Repetitions, AreThoseOfTheRequestWhoseAnswerWasLost) {
    const auto send = [this](const QString& text) {
        ended(ZQ50API::sendFeedback(text));
        return seller.requests("addFeedback").last().parameter("requestId");
    };
    // The server still records a request whose answer breaks off, so send can read its id. Setting
    // breakAfter back to -1 lets later answers through whole.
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
        // The same text takes up the lost id. This time the answer arrives, which ends the id, so
        // the next sending is a new request.
        EXPECT_EQ(send("好"), lost);
        EXPECT_NE(send("好"), lost);
        remember("lost", lose("好"));
    });
    life([&] {
        // Ids that wait for an answer outlast the life in which they were made. Losing this answer
        // too keeps the id waiting, so that the next check depends on the time alone.
        EXPECT_EQ(lose("好"), remembered("lost"));
        setNow(currentDateTime().addSecs(2 * 3600));
        EXPECT_NE(send("好"), remembered("lost")); // it is meant anew
    });
}

TEST_F(Repetitions, OfANamedDeedLastUntilTheServerHasDoneIt) {
    // The deed's name decides, not the parameters: 10 and 20 bells under "tip 7" share one id,
    // even 40 days apart.
    const auto idOf = [](int bells) { return withRequestId({{"cons", bells}}, "tip 7")["requestId"]; };
    const QVariant id = idOf(10);
    setNow(currentDateTime().addDays(40));
    EXPECT_EQ(idOf(20), id);
    // An answer with code 15801 leaves the id in use; code 0 ends it.
    RequestIds::takeAnswer({{"requestId", id}},
                           R"({"status": {"code": 15801}})"); // the first may have arrived
    EXPECT_EQ(idOf(10), id);
    RequestIds::takeAnswer({{"requestId", id}}, R"({"status": {"code": 0}})");
    EXPECT_NE(idOf(10), id);
}

TEST_F(Repetitions, OfADraftGivesWayToTheOneUnderWhichAnEarlierVersionHasSentIt) {
    const QVariantMap words{{"content", "好"}};
    const QVariant earlier = withRequestId(words)["requestId"];
    QVariantMap drafts = words;
    // A draft brings an id of its own, yet the id already waiting for the same words goes first.
    // Once that one is answered with code 0, the draft's own id is used.
    drafts["requestId"] = "of its draft";
    EXPECT_EQ(withRequestId(drafts)["requestId"], earlier);
    RequestIds::takeAnswer({{"requestId", earlier}}, R"({"status": {"code": 0}})");
    EXPECT_EQ(withRequestId(drafts)["requestId"], "of its draft");
}

TEST_F(Repetitions, BelongToTheUser) {
    const auto idFor = [](const char* user, const char* deed) {
        RequestIds::setUser(user);
        return withRequestId({{"cons", 10}}, deed)["requestId"];
    };
    for (const char* deed : {"tip 7", ""}) {
        const QVariant anns = idFor("ann", deed), bobs = idFor("bob", deed);
        EXPECT_NE(bobs, anns);
        // Ends Bob's id alone; Ann's, for the same deed and parameters, is still waiting.
        RequestIds::takeAnswer({{"requestId", bobs}}, R"({"status": {"code": 0}})");
        EXPECT_EQ(idFor("ann", deed), anns);
        RequestIds::setUser("bob"); // her answer comes when he has signed in
        // The answer is matched by its id and not by who is signed in, so Ann's id ends although
        // Bob is the current user.
        RequestIds::takeAnswer({{"requestId", anns}}, R"({"status": {"code": 0}})");
        EXPECT_NE(idFor("ann", deed), anns);
    }
}

TEST_F(Repetitions, EndWithWhatUndoesTheRequest) {
    seller.setReply("barMember", {});
    const auto send = [this](BarMemberAction action) {
        ended(ZQ50API::joinBar("5001", action, {}));
        return seller.requests("barMember").last().parameter("requestId");
    };
    seller.server.breakAfter = 10;
    const QString lost = send(BarMemberAction::Join);
    seller.server.breakAfter = -1;
    // Quitting ends the waiting id of the lost Join, so the Join after it counts as a new deed and
    // not as a repetition.
    send(BarMemberAction::Quit);
    EXPECT_NE(send(BarMemberAction::Join), lost);
}
