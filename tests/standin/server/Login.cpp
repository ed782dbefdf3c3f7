/*
 * Answers the guest login and the questions about a user and a messaging account. The login stores
 * the device's password and the owner of the token in the seller's state, and getUser looks the
 * owner up there. Tokens and ids are digests of the input, so the same input gives the same values
 * in another run.
 */
#include "tests/standin/server/StandIn.h"

#include <QCryptographicHash>

namespace {
// The length counts hexadecimal digits, of which SHA-256 gives 64; a greater length gives no more
// than these.
QString digest(const QString& text, int length) {
    return QString::fromLatin1(
        QCryptographicHash::hash(text.toUtf8(), QCryptographicHash::Sha256).toHex().left(length));
}
}

// A device always gets the same guest account, for the password that it came with first.
STANDIN_ACTION(touristsLogin, [](StandIn& seller, const ServerRequest& request) {
    const QString device = request.parameter("deviceSerialNo"), password = request.parameter("passWord");
    if (device.isEmpty() || password.isEmpty()) return StandIn::Reply{{}, 10001, "参数错误"};
    const QString known = "guest " + device;
    // The first login sets the password and later ones leave it alone, so a different password for
    // the same device ends in 10002.
    if (!seller.state.contains(known)) seller.state[known] = password;
    if (seller.state[known] != password) return StandIn::Reply{{}, 10002, "密码错误"};
    // The token depends on device and password, the id on the device alone. A repeated login
    // therefore returns the same token and writes the same owner again.
    const QString token = "guest-" + digest(device + password, 32);
    const QString pubId = digest(device, 16);
    seller.state["user " + token] = pubId;
    return StandIn::Reply{{{"token", token}, {"userPubId", pubId}, {"isTourst", "1"}}};
})

// The personal information of the token's owner.
STANDIN_ACTION(getUser, [](StandIn& seller, const ServerRequest& request) {
    const QString token = request.parameter("token");
    if (token.isEmpty()) return StandIn::Reply{{}, 10003, "请重新登录"};
    // A token that no guest login has stored is accepted as well: its owner's id is then the first
    // 16 digits of the token's digest, and stays the same from call to call.
    const QString pubId = seller.state.value("user " + token, digest(token, 16)).toString();
    const QString name = "读者" + pubId.left(4);
    const QJsonObject user{{"pubCustId", pubId}, {"custId", pubId},     {"displayId", pubId},
                           {"nickName", name},   {"nickNameAll", name}, {"custImg", ""},
                           {"gender", 0},        {"level", 1},          {"experience", 0},
                           {"integral", 0},      {"introduct", ""},     {"honor", ""},
                           {"barOwnerLevel", 0}, {"channelOwner", 0},   {"createBar", false}};
    return StandIn::Reply{
        {{"userInfo", user}, {"rewardHead", "0"}, {"rewardNickName", "0"}, {"rewardIntroduct", "0"}}};
})

STANDIN_ACTION(getImUser, [](StandIn&, const ServerRequest& request) {
    const QString customer = request.parameter("custId");
    if (customer.isEmpty()) return StandIn::Reply{{}, 10001, "参数错误"};
    // The words in front of the customer keep the values apart: without "im " the password would
    // equal the digits in the account's name.
    const QJsonObject account{{"id", digest("id " + customer, 8)},
                              {"custId", customer},
                              {"imAccount", "im-" + digest(customer, 16)},
                              {"imPwd", digest("im " + customer, 16)}};
    return StandIn::Reply{{{"imUser", account}}};
})
