#pragma once

#include "app/ZQFramework/Network/ZQAPI.h"

// A piece of wording or configuration that the server keeps under a code: a text, mostly with JSON in it.
class BlockRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QString, block, "data.block")
public:
    QVariantMap blockObject() const; // empty when the text is no JSON
    QString rawMessage() const { return blockObject().value("msg").toString(); }
    QString message() const; // with line breaks

private:
    mutable QVariantMap parsed;
};

namespace ZQ50API {
AsyncTask<Ref<BlockRequest>> loadBlockWithCode(const QString& code);

AsyncTask<Ref<BlockRequest>> tipForDeliverMethod();
AsyncTask<Ref<BlockRequest>> tipForPromotion();
AsyncTask<Ref<BlockRequest>> tipForPBookPaySuccess();
AsyncTask<Ref<BlockRequest>> tipForEBookPaySuccess();
AsyncTask<Ref<BlockRequest>> tipForChargeAmount();
AsyncTask<Ref<BlockRequest>> fetchPullNewUserActivityInfo();
AsyncTask<Ref<BlockRequest>> fetchBuyVIPRule(bool renewal);
AsyncTask<Ref<BlockRequest>> fetchVipPriceInfo();
AsyncTask<Ref<BlockRequest>> fetchCommonLayout();
AsyncTask<Ref<BlockRequest>> checkGoldPromotionSwitch();
AsyncTask<Ref<BlockRequest>> fetchGoldPromotionDesc();

// Which features are switched on, as the server says for this version of the application.
struct FeatureSwitches {
    int giveBookEnabled = 0;
    int ipadListeningBook = 0;
    int iphoneListeningBook = 0;
    quint64 loginVerify = 0;
    quint64 adSwitch = 0;
    friend bool operator==(const FeatureSwitches&, const FeatureSwitches&) = default;
};
AsyncTask<FeatureSwitches> fetchBlock();
FeatureSwitches switchesIn(const QVariantMap& block, const QString& version);
}
