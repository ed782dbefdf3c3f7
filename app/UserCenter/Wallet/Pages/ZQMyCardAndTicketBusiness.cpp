/*
 * Loads gift cards and tickets, leaves out those that can't be used, and adds up the rest into the
 * total. Both loaders end in listOf, so rows and total come from the same selection. The two
 * activations send a number with its password and give back only whether it worked.
 */
#include "app/UserCenter/Wallet/Pages/ZQMyCardAndTicketBusiness.h"

#include "app/ZQ50API/Wallet/Cards.h"
#include "app/ZQFramework/Business/Sending.h"
#include "app/ZQFramework/Category/NSDate/Compare.h"
#include "platform/core/DateFormat.h"

AsyncTask<> ZQMyCardAndTicketBusiness::loadMyGiftCard() {
    return loadPage({}, ZQ50API::loadMyGiftCard(), [this](const auto& answer) {
        CellViewModels rows;
        double sum = 0;
        for (const Ref<GiftCardModel>& card : answer->giftCardList) {
            // Skipped before both the row and the sum: cards of 50 and 20.5 beside an expired one
            // of 30 give two rows and "70.50".
            if (isExpiredDate(card->endDate)) continue;
            rows << ZQ50TableViewCellViewModel::modelWithReuseIdentifier("ZQMyGiftCardCell", card);
            sum += card->remainValue.toDouble();
        }
        return listOf(rows, sum);
    });
}

AsyncTask<> ZQMyCardAndTicketBusiness::loadMyGiftTicket() {
    return loadPage({}, ZQ50API::loadMyGiftTicket(), [this](const auto& answer) {
        CellViewModels rows;
        double sum = 0;
        for (const Ref<GiftTicketModel>& ticket : answer->giftTicketList) {
            // A ticket must also be marked by the server with exactly "true"; any other text, even
            // an empty one, drops it.
            if (isExpiredDate(ticket->endDate) || ticket->isCurrentValid != "true") continue;
            rows << ZQ50TableViewCellViewModel::modelWithReuseIdentifier("ZQMyGiftTicketCell", ticket);
            sum += ticket->couponMoney.toDouble();
        }
        return listOf(rows, sum);
    });
}

ListPart ZQMyCardAndTicketBusiness::listOf(const CellViewModels& rows, double sum) {
    // Rounded to two places only here, after adding, so single roundings don't pile up.
    remainingSumRMB = QString::number(sum, 'f', 2);
    setTotal(remainingSumRMB);
    return ListPart::byNumber(rows, false);
}

AsyncTask<> ZQMyCardAndTicketBusiness::activeGiftCardWithCardNum(const QString& number,
                                                                 const QString& password) {
    // Cards and tickets use the same key, so sendOnce can't tell one activation from the other.
    // The function holds references to the arguments and may run only until this method returns.
    return sendOnce(*this, "activate",
                    [&] { return ZQ50API::activeGiftCardWithCardNum(number, password).withoutValue(); });
}

AsyncTask<> ZQMyCardAndTicketBusiness::activeGiftTicketWithTicketNum(const QString& number,
                                                                     const QString& password) {
    return sendOnce(*this, "activate",
                    [&] { return ZQ50API::activeGiftTicketWithTicketNum(number, password).withoutValue(); });
}

bool ZQMyCardAndTicketBusiness::isExpiredDate(const QString& date) {
    const QDateTime end = DateFormat::date(date, "yyyy-MM-dd HH:mm:ss");
    // A date that can't be read counts as expired, so such a card is neither shown nor added.
    // Times before 1970 would be negative and are raised to 0.
    return !end.isValid() || NSDate::isExpired(std::max<qint64>(0, end.toMSecsSinceEpoch()));
}

#include "moc_ZQMyCardAndTicketBusiness.cpp"
