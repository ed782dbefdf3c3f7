/*
 * Loads blocks, pieces of text that the server keeps under a code, and reads feature switches out
 * of one of them. The named calls go through loadBlockWithCode, which gives each code its own
 * cache key. fetchBlock takes the checkTime block, has blockObject() decode its JSON, and hands
 * the map with the app's version to switchesIn, whose result depends on these two alone.
 */
#include "app/ZQ50API/Block.h"

#include "app/ZQFramework/Network/AskTwice.h"
#include "platform/core/Bundle.h"
#include "platform/core/Log.h"

#include <QJsonDocument>
#include <QJsonObject>

QVariantMap BlockRequest::blockObject() const {
    // An empty map stands for not parsed yet, so a block that is broken or holds nothing is parsed
    // again at each call.
    if (!parsed.isEmpty()) return parsed;
    QJsonParseError problem;
    // Raw line breaks aren't allowed inside JSON strings, so they go first; remove() works in
    // place, hence the copy.
    const auto document = QJsonDocument::fromJson(QString(block).remove("\r\n").toUtf8(), &problem);
    if (problem.error)
        LogWarning("cannot decode object from json string %1. %2", block, problem.errorString());
    // After a failure the document is null and this gives an empty map, so callers see missing
    // keys, not an error.
    parsed = document.object().toVariantMap();
    return parsed;
}

QString BlockRequest::message() const { return rawMessage().replace("<br />", "\r\n"); }

AsyncTask<Ref<BlockRequest>> ZQ50API::loadBlockWithCode(const QString& code) {
    return askTwice([=] { return ZQAPI::get<BlockRequest>("block", {{"code", code}}, "block-" + code); });
}

AsyncTask<Ref<BlockRequest>> ZQ50API::tipForDeliverMethod() { return loadBlockWithCode("send_pay_msg"); }
AsyncTask<Ref<BlockRequest>> ZQ50API::tipForPromotion() { return loadBlockWithCode("promotion_msg"); }
AsyncTask<Ref<BlockRequest>> ZQ50API::tipForPBookPaySuccess() { return loadBlockWithCode("pay_success_msg"); }
AsyncTask<Ref<BlockRequest>> ZQ50API::tipForEBookPaySuccess() {
    return loadBlockWithCode("pay_successd_msg");
}
AsyncTask<Ref<BlockRequest>> ZQ50API::tipForChargeAmount() {
    return loadBlockWithCode("charge_mount_zx_msg");
}
AsyncTask<Ref<BlockRequest>> ZQ50API::fetchPullNewUserActivityInfo() {
    return loadBlockWithCode("laxin_entrance_news");
}
AsyncTask<Ref<BlockRequest>> ZQ50API::fetchBuyVIPRule(bool renewal) {
    return loadBlockWithCode(renewal ? "renewios_msg" : "month_selectios_msg");
}
AsyncTask<Ref<BlockRequest>> ZQ50API::fetchVipPriceInfo() {
    return loadBlockWithCode("monthly_payment_price_ios");
}
AsyncTask<Ref<BlockRequest>> ZQ50API::fetchCommonLayout() { return loadBlockWithCode("commonLayout"); }
AsyncTask<Ref<BlockRequest>> ZQ50API::checkGoldPromotionSwitch() {
    return loadBlockWithCode("paymentSwitch");
}
AsyncTask<Ref<BlockRequest>> ZQ50API::fetchGoldPromotionDesc() {
    return loadBlockWithCode("promotion_pay_msg");
}

AsyncTask<ZQ50API::FeatureSwitches> ZQ50API::fetchBlock() {
    return loadBlockWithCode("checkTime").then(nullptr, [](const Ref<BlockRequest>& answer) {
        return switchesIn(answer->blockObject(), Bundle::version());
    });
}

// "localTime" is three flags and a version in one number: 101561 means the flags 1, 0, 1 from version 5.6.1
// on.
ZQ50API::FeatureSwitches ZQ50API::switchesIn(const QVariantMap& block, const QString& version) {
    const quint64 localTime = block.value("localTime").toULongLong();
    const QStringList parts = version.split('.');
    // "5.6.1" gives 561; a missing part counts as 0, so "5.6" gives 560.
    const quint64 number =
        parts.value(0).toUInt() * 100 + parts.value(1).toUInt() * 10 + parts.value(2).toUInt();
    FeatureSwitches switches{0, 1, 1, block.value("codeSwitch").toULongLong(),
                             block.value("adSwitch").toULongLong()};
    // With 101561, version 560 keeps 0, 1, 1, and 561 reads the flags. Without localTime the limit
    // is 0, so the flags are read and are all 0.
    if (number < localTime % 1000) return switches;
    // The flags are read from the right: 101561 / 1000 is 101, whose last digit 1 is
    // giveBookEnabled; the next two give 0 and 1.
    switches.giveBookEnabled = localTime / 1000 % 10;
    switches.ipadListeningBook = localTime / 10000 % 10;
    switches.iphoneListeningBook = localTime / 100000 % 10;
    return switches;
}

#include "moc_Block.cpp"
