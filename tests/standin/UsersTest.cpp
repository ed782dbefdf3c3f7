/*
 * Sends login, user and merge requests to the seller and compares the answers with the accounts
 * and bells of the test world. The tests change that world directly, by moving its clock or giving
 * bells, and then ask again to see the effect. Most checks look at one status or one field of the
 * answer.
 */
#include "standin/users/Sessions.h"
#include "standin/wallet/Wallet.h"
#include "tests/standin/Seller.h"

namespace standin {
namespace {
using Users = Seller;

TEST_F(Users, SignInWithTheirPasswordUntilTheSessionEnds) {
    const auto [account, password] = credentialsOf(People::lin);
    EXPECT_EQ(status("login", {{"userName", account}, {"passWord", credentialsOf(People::zhou).password}}),
              Status::WrongPassword);
    // An unknown name gets the same status as a wrong password, so the answer does not tell which
    // accounts exist.
    EXPECT_EQ(status("login", {{"userName", "nobody"}, {"passWord", password}}), Status::WrongPassword);
    const QString token = data("login", {{"userName", account}, {"passWord", password}})["token"].toString();
    EXPECT_EQ(data("getUser", {{"token", token}}).value("userInfo")["nickName"], "林晚晴");
    // A day beyond the session's length, so the result does not hang on how the last day is
    // counted.
    world.setNow(world.inDays(daysOfASession + 1));
    EXPECT_EQ(status("getUser", {{"token", token}}), Status::TokenInvalid);
}

TEST_F(Users, SeeOthersWithoutTheirBells) {
    const QJsonValue seen = data("getUser", {{"selfType", 1}, {"pubId", People::lin}}, People::su);
    EXPECT_EQ(seen["userInfo"]["goldNumIos"], 0);
    EXPECT_EQ(seen["relation"]["relationShip"], 0);
}

TEST_F(Users, TakeOverOnlyWhatAGuestOwns) {
    const qint64 guest = newGuest(), before = bellsOf(world, People::lin).gold;
    const QVariantMap fromGuest{{"oldToken", seller.tokenOf(guest)}};
    const auto needsMerge = [&] {
        return data("getNeedMergeAccount", fromGuest, People::lin)["needMerger"].toInt();
    };
    EXPECT_EQ(needsMerge(), 0);
    // These 600 are what turns the answer from 0 to 1; once merged they are added to what the
    // account had before, and the guest has nothing left to take over.
    giveBells(world, guest, Bell::Gold, 600, "充值");
    EXPECT_EQ(needsMerge(), 1);
    data("mergeAuthority", fromGuest, People::lin);
    EXPECT_EQ(bellsOf(world, People::lin).gold, before + 600);
    EXPECT_EQ(needsMerge(), 0);
    for (const QString& token : {seller.tokenOf(People::zhou), QString("made up")})
        EXPECT_EQ(status("mergeAuthority", {{"oldToken", token}}, People::lin), Status::Forbidden);
}
}
}
