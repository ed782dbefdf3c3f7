#pragma once

#include "app/ZQFramework/Network/ZQAPI.h"

// Prepaid money. Dates are "yyyy-MM-dd HH:mm:ss", amounts are yuan.
class GiftCardModel : public ZQModel {
    Q_OBJECT
    JSON_FIELD(QString, cardId, "id")
    FIELD(QString, endDate)
    FIELD(QString, faceValue)
    FIELD(QString, moneyType) // the currency's sign
    FIELD(QString, remainValue)
};

// A discount coupon.
class GiftTicketModel : public ZQModel {
    Q_OBJECT
    FIELD(QString, endDate)
    FIELD(QString, isCurrentValid) // "true": it can be used now
    FIELD(QString, couponMoney)
    JSON_FIELD(QString, couponName, "?")
    JSON_FIELD(QString, couponMinUseValue, "?") // the least amount of an order
};

class GiftCardListRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QList<Ref<GiftCardModel>>, giftCardList, "data.moneyList")
};

class GiftTicketListRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QList<Ref<GiftTicketModel>>, giftTicketList, "data.result")
};

namespace ZQ50API {
AsyncTask<Ref<GiftCardListRequest>> loadMyGiftCard();
AsyncTask<Ref<GiftTicketListRequest>> loadMyGiftTicket();
AsyncTask<Ref<ZQ50Request>> activeGiftCardWithCardNum(const QString& number, const QString& password);
AsyncTask<Ref<ZQ50Request>> activeGiftTicketWithTicketNum(const QString& number, const QString& password);
}
