#pragma once

#include "app/ZQFramework/Business/ZQBusiness.h"
#include "app/ZQFramework/Network/RawAnswer.h"

// What a draw has brought.
class ZQPersonShakeGiftModel : public Object {
    Q_OBJECT
    FIELD(int, lotteryStatus)
    FIELD(qint64, recordId)
    FIELD(QString, remind) // the consolation of a draw without a prize
    FIELD(QString, prizeType)
    FIELD(QString, key) // signs the claim
    FIELD(qint64, timestamp)
    FIELD(qint64, bellValue)
    FIELD(QString, imgUrl) // from here on an e-book's
    FIELD(double, price)
    FIELD(qint64, productId)
    FIELD(QString, title)
public:
    enum Status { Lost, Won };
    enum Kind { NoPrize, SilverBell, EBook, OneTime, Unknown };

    static Ref<ZQPersonShakeGiftModel> initWithDictionary(const QVariantMap& data);
    Kind kind() const;
    bool waitsForClaim() const; // the server books the bells of whoever has a token at once
};

// The three actions of shaking. Their callers read the answers' status.
class ShakeBusiness : public ZQBusiness {
    Q_OBJECT
public:
    AsyncTask<RawAnswer> loadDrawsLeft(); // "canDoNum"
    AsyncTask<RawAnswer> draw();          // the prize, and "canDoNum"
    static AsyncTask<RawAnswer> receiveOrGiveUp(const ZQPersonShakeGiftModel& prize, bool receives);
};
