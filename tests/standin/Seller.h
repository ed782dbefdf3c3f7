#pragma once

#include "standin/StandIn.h"
#include "standin/core/Call.h"
#include "standin/users/People.h"

#include <gtest/gtest.h>

namespace standin {
// A fresh world, whose actions are asked without the network.
struct Seller : testing::Test {
    StandIn seller;
    // Refers into seller, so it must be declared after it.
    World& world = seller.world();

    // The data of an action that must succeed.
    QJsonObject data(const QString& action, const QVariantMap& parameters = {}, qint64 user = 0) {
        const StandIn::Reply reply = seller.ask(action, parameters, user);
        EXPECT_EQ(reply.code, 0) << qPrintable(action + ": " + reply.message);
        return reply.data;
    }
    // For refusals that a test expects: no code fails by itself.
    int status(const QString& action, const QVariantMap& parameters = {}, qint64 user = 0) {
        return seller.ask(action, parameters, user).code;
    }
    qint64 newGuest(const QString& device = "phone") {
        const QJsonObject login = data("touristsLogin", {{"deviceSerialNo", device}, {"passWord", "1"}});
        return login["userPubId"].toString().toLongLong();
    }
};
}
