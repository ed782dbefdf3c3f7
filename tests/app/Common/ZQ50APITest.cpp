/*
 * Checks what requests tell the server, how its answers are read and what stays on the device. A
 * reply is set with seller.setReply() before the request it is meant for, and ended() gives the
 * finished answer. Several tests ask twice, since the second answer shows what was stored or
 * whether two requests disturb each other.
 */
#include "app/ZQ50API/ZQ50API.h"

#include "app/ZQ50API/Block.h"
#include "app/ZQ50API/DynamicResource.h"
#include "app/ZQ50API/TouristLogin.h"
#include "app/ZQFramework/Network/ZQAppMode.h"
#include "app/ZQFramework/Network/ZQNetworkConfigure.h"
#include "platform/core/Sandbox.h"
#include "platform/core/UserDefaults.h"
#include "standin/StandIn.h"
#include "tests/app/support/AppTest.h"

#include <QDir>

using Catalogue = AppTest;

TEST_F(Catalogue, EveryRequestTellsOfTheInstallation) {
    // Mode 0 comes last, so the checks after the loop see the parameters of that mode.
    for (const auto& [mode, channel, platform] :
         {std::tuple(1, "20020", "102"), {2, "19000", "111"}, {0, "10020", "101"}}) {
        ZQAppMode::setMode(mode);
        ZQ50API::initializeCommonParams();
        EXPECT_EQ(ZQNetworkParam::commonParameters().value("channelId"), channel);
        EXPECT_EQ(ZQNetworkParam::commonParameters().value("fromPlatform"), platform);
    }
    const QVariantMap common = ZQNetworkParam::commonParameters();
    // The exact number makes a parameter added or dropped by accident show up here.
    EXPECT_EQ(common.size(), 15);
    EXPECT_EQ(common["deviceType"], "iphone");
    EXPECT_EQ(common["resolution"], "750x1334");
    EXPECT_EQ(common["clientOs"], "iPhone OS9.3");
    EXPECT_EQ(common["token"], "");
    EXPECT_EQ(common["deviceSerialNo"].toString().size(), 36);

    const QString identifier = ZQ50API::getPermanentId();
    EXPECT_EQ(identifier.size(), 35);
    EXPECT_EQ(ZQ50API::getPermanentId(), identifier);
    // An empty stored identifier counts as none: a new one of full length has to be made, not the
    // empty one returned.
    UserDefaults::standard().set("permanentId", "");
    EXPECT_EQ(ZQ50API::getPermanentId().size(), 35);
}

TEST_F(Catalogue, SignsAGuestIn) {
    ZQ50API::initializeCommonParams();
    const QString host = ZQNetworkConfigure::sharedConfigure().logHost();
    const auto answer = ended(ZQ50API::touristLoginWithHost(host, "12345678", "device"));
    ASSERT_TRUE(answer.succeeded()) << answer.error().text().toStdString();
    const auto login = answer.result()->loginModel;
    EXPECT_FALSE(login->token.isEmpty());
    EXPECT_FALSE(login->userPubId.isEmpty());
    EXPECT_EQ(login->isTourist, "1");
    EXPECT_EQ(seller.requests().last().path, "/log");

    // The same password on the same device gives the same guest again, while another password for
    // that device is refused.
    const auto again = ended(ZQ50API::touristLoginWithHost(host, "12345678", "device"));
    EXPECT_EQ(again.result()->loginModel->userPubId, login->userPubId);
    EXPECT_TRUE(ended(ZQ50API::touristLoginWithHost(host, "87654321", "device")).error());
}

TEST_F(Catalogue, BlocksAreReadOnceAndNeverCancelEachOther) {
    // The line break is a real one inside the JSON string, which strict JSON forbids, so it is
    // removed before parsing: b and c become "bc". The <br /> stays in rawMessage() and turns into
    // a line break in message().
    seller.setReply("block", {{{"block", "{\"msg\": \"a<br />b\r\nc\"}"}}});
    // Both start before either has ended, and both must get their answer although they ask for the
    // same block.
    const auto first = ZQ50API::tipForDeliverMethod(), second = ZQ50API::tipForDeliverMethod();
    EXPECT_EQ(ended(first).result()->message(), "a\r\nbc");
    EXPECT_EQ(ended(second).result()->rawMessage(), "a<br />bc");
    EXPECT_EQ(seller.requests("block").last().parameter("code"), "send_pay_msg");

    seller.setReply("block", {{{"block", "no JSON"}}});
    // Text that is no JSON does not fail the request; it gives an empty block and a line in the
    // log.
    EXPECT_TRUE(ended(ZQ50API::tipForDeliverMethod()).result()->blockObject().isEmpty());
    EXPECT_TRUE(logged("cannot decode object from json string"));
}

TEST_F(Catalogue, SwitchesDependOnTheVersion) {
    // The advertising switch comes as text and must still be read as the number 2.
    const QVariantMap block{{"localTime", 101561}, {"codeSwitch", 1}, {"adSwitch", "2"}};
    using Switches = ZQ50API::FeatureSwitches;
    EXPECT_EQ(ZQ50API::switchesIn(block, "5.6.1"), (Switches{1, 0, 1, 1, 2}));
    // With only two parts, 5.7 must still rank with 5.6.1. For 5.5.9 the first two switches are
    // reversed and the rest stay.
    EXPECT_EQ(ZQ50API::switchesIn(block, "5.7"), (Switches{1, 0, 1, 1, 2}));
    EXPECT_EQ(ZQ50API::switchesIn(block, "5.5.9"), (Switches{0, 1, 1, 1, 2}));
}

TEST_F(Catalogue, AStoredResourceIsThereAtOnceAndRenewed) {
    // Removes what earlier runs stored, since the first load has to start without a file.
    QDir(Sandbox::caches() + "/dynamic-resource").removeRecursively();
    const auto load = [] { return ended(DynamicResource::loadResourceWithName("prices")); };
    seller.setReply("block", {{{"block", "{}"}}});
    EXPECT_TRUE(load().succeeded());
    EXPECT_TRUE(DynamicResource::getDataWithName("prices").isEmpty());
    seller.setReply("block", {{{"block", R"({"price": 1})"}}});
    // What is stored so far is empty and does not count, so this load waits for the server and
    // returns 1.
    EXPECT_EQ(load().result().value("price"), 1);
    seller.setReply("block", {{{"block", R"({"price": 2})"}}});
    // The stored 1 is returned although the server already says 2; the renewal goes on behind it
    // and is awaited on the next line.
    EXPECT_EQ(load().result().value("price"), 1);
    EXPECT_TRUE(waitUntil([] { return DynamicResource::getDataWithName("prices").value("price") == 2; }));
    seller.server.stop();
    EXPECT_EQ(load().result().value("price"), 2);
    // With the server stopped and nothing stored under this name, there is nothing to fall back
    // on, so the load fails.
    EXPECT_TRUE(ended(DynamicResource::loadResourceWithName("unknown")).error());
}
