/*
 * Asks the server for the draws left, draws a prize, and claims it or gives it up. The draw and
 * the claim carry a request id, and the answers come back as RawAnswer. A won prize read by
 * initWithDictionary keeps the key and timestamp that receiveOrGiveUp later sends back.
 */
#include "app/Discover/Shake/ShakeBusiness.h"

#include "app/Common/UserInfo.h"
#include "app/ZQFramework/Network/RequestIds.h"

namespace {
AsyncTask<RawAnswer> shakeAction(const QString& action, const QVariantMap& parameters = {}) {
    return ZQAPI::get<QVariant>(action, parameters).then(nullptr, [](const QVariant& json) {
        return RawAnswer(json);
    });
}
}

// Reads only what the result needs and leaves the other fields at their defaults. A lost draw has
// just its remark, a OneTime prize stops after its type, a SilverBell adds its value, and an EBook
// the details of the book.
Ref<ZQPersonShakeGiftModel> ZQPersonShakeGiftModel::initWithDictionary(const QVariantMap& data) {
    const auto prize = make<ZQPersonShakeGiftModel>();
    prize->lotteryStatus = data["lotteryStatus"].toInt();
    prize->recordId = data["recordId"].toLongLong();
    if (prize->lotteryStatus == Lost) prize->remind = data["remind"].toString();
    if (prize->lotteryStatus != Won) return prize;

    // kind() is worked out from this field, so it must be set before the tests below.
    prize->prizeType = data["prizeType"].toString();
    if (prize->kind() == OneTime) return prize;
    prize->key = data["key"].toString();
    prize->timestamp = data["timestamp"].toLongLong();
    if (prize->kind() == SilverBell) prize->bellValue = data["bellValue"].toLongLong();
    if (prize->kind() != EBook) return prize;

    const QVariantMap book = data["ebook"].toMap();
    prize->imgUrl = book["imgUrl"].toString();
    prize->price = book["price"].toDouble();
    prize->productId = book["productId"].toLongLong();
    prize->title = book["title"].toString();
    return prize;
}

ZQPersonShakeGiftModel::Kind ZQPersonShakeGiftModel::kind() const {
    static const QHash<QString, Kind> kinds{
        {"", NoPrize}, {"silverbell", SilverBell}, {"ebook", EBook}, {"onetime", OneTime}};
    // Case doesn't matter: "EBook" and "ebook" are the same kind. A word that isn't in the table
    // gives Unknown.
    return kinds.value(prizeType.toLower(), Unknown);
}

bool ZQPersonShakeGiftModel::waitsForClaim() const {
    // An ebook always has to be claimed, silver bells only while there is no user token.
    return kind() == EBook || (kind() == SilverBell && UserInfo::sharedInstance().token.isEmpty());
}

AsyncTask<RawAnswer> ShakeBusiness::loadDrawsLeft() { return ask(shakeAction("getClienInfo")); }

AsyncTask<RawAnswer> ShakeBusiness::draw() {
    return shakeAction("getLotteryResultWithBell", withRequestId({}, "shake"));
}

AsyncTask<RawAnswer> ShakeBusiness::receiveOrGiveUp(const ZQPersonShakeGiftModel& prize, bool receives) {
    QVariantMap parameters{{"recordId", prize.recordId},
                           {"code", int(receives)},
                           {"timestamp", prize.timestamp},
                           {"prizeType", prize.prizeType}};
    if (prize.kind() == ZQPersonShakeGiftModel::EBook)
        parameters.insert({{"productId", prize.productId}, {"sign", prize.key}});
    if (prize.kind() == ZQPersonShakeGiftModel::SilverBell)
        parameters.insert({{"bellValue", prize.bellValue}, {"sign", prize.key}});
    // The record id is part of the name, so two prizes, say 41 and 42, never share one.
    const QString deed = QString("prize %1").arg(prize.recordId);
    return shakeAction("recivedOrCancelPrize", withRequestId(parameters, deed));
}

#include "moc_ShakeBusiness.cpp"
