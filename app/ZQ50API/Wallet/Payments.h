#pragma once

#include "app/ZQ50API/Wallet/Purchase.h"

// The names of these three actions are our own: the seller's servers may call them otherwise.
namespace ZQ50API {
// The server refuses any other price than the one that the user has agreed to.
struct AgreedPrice {
    qint64 bells = 0;
    bool isPromotion = false;
};
AsyncTask<Ref<PurchaseRequest>> payForEbooks(const QStringList& productIds, const QStringList& channelIds,
                                             const AgreedPrice& price, const QVariantMap& buryPointDict);
// A key pays for one renewal, however often it is sent.
AsyncTask<Ref<PurchaseRequest>> renewLoan(const QString& productId, qint64 dayNum, qint64 price,
                                          const QString& key);

// A receipt is credited once, however often it is sent. The referer says where buying a membership began.
AsyncTask<Ref<ZQ50Request>> creditReceipt(const QString& receipt, const QString& productId,
                                          const QString& referer);
inline constexpr int worthlessReceipt = 10021; // the one refusal that is final
}
