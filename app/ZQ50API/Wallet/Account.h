#pragma once

#include "app/ZQFramework/Network/ZQAPI.h"

// The user's bells.
class Account : public ZQModel {
    Q_OBJECT
    FIELD(qint64, masterAccountMoney) // gold
    FIELD(qint64, attachAccountMoney) // silver
public:
    qint64 total() const { return masterAccountMoney + attachAccountMoney; }
    QString balance() const; // both, in words
};

class AccountRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(Ref<Account>, account, "data.account")
};

// Gold bells that were bought.
class GoldenBellDetailModel : public ZQModel {
    Q_OBJECT
    FIELD(QString, consumeMoney)
    FIELD(QString, creationDate) // in milliseconds since 1970
};

// Silver bells that were given.
class SilverBellDetailModel : public ZQModel {
    Q_OBJECT
    JSON_FIELD(QString, activityName, "?")
    JSON_FIELD(QString, faceValue, "?")
    JSON_FIELD(QString, surplusMoney, "?")
    JSON_FIELD(QString, status, "?")
    JSON_FIELD(QString, creationDateString, "?") // "yyyy-MM-dd HH:mm:ss"
    JSON_FIELD(QString, effectiveDate, "?")      // when they expire, in milliseconds since 1970
public:
    enum Kind { Available, UsedUp, Expired }; // in the order in which they are listed
    Kind kind() const;
};

class GoldenBellModel : public ZQModel {
    Q_OBJECT
    JSON_FIELD(QString, accountTotal, "?")
    JSON_FIELD(QList<Ref<GoldenBellDetailModel>>, bellDetailArray, "result?")
};

class SilverBellModel : public ZQModel {
    Q_OBJECT
    JSON_FIELD(QString, accountTotal, "?")
    JSON_FIELD(QList<Ref<SilverBellDetailModel>>, bellDetailArray, "result?")
};

class GoldenBellRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(Ref<GoldenBellModel>, bellModel, "data")
};

class SilverBellRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(Ref<SilverBellModel>, bellModel, "data")
};

// What can be bought on the recharge page.
class ActivityInfos : public ZQModel {
    Q_OBJECT
    FIELD(qint64, depositMoney)         // the price in fen
    FIELD(qint64, depositReadPrice)     // gold bells
    FIELD(qint64, depositGiftReadPrice) // silver bells that come with them
    FIELD(QString, relationProductId)   // in the phone's store
};

class RechargeRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QList<Ref<ActivityInfos>>, activityInfos, "data.activityInfos?")
};

namespace ZQ50API {
AsyncTask<Ref<AccountRequest>> getAccount();
AsyncTask<Ref<GoldenBellRequest>> fetchGoldenBellInfo();
AsyncTask<Ref<SilverBellRequest>> fetchSilverBellInfo();
AsyncTask<Ref<RechargeRequest>> loadGetDepositShowView();
}
