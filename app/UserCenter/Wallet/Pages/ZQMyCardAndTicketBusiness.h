#pragma once

#include "app/UserCenter/Wallet/Pages/WalletListController.h"

// Gift cards and tickets. A load makes rows of those that can be used.
class ZQMyCardAndTicketBusiness : public WalletListBusiness {
    Q_OBJECT
    FIELD(QString, remainingSumRMB) // of those rows, with two decimals
public:
    AsyncTask<> loadMyGiftCard();
    AsyncTask<> loadMyGiftTicket();
    AsyncTask<> activeGiftCardWithCardNum(const QString& number, const QString& password);
    AsyncTask<> activeGiftTicketWithTicketNum(const QString& number, const QString& password);

    static bool isExpiredDate(const QString& date); // also one that can't be read

private:
    ListPart listOf(const CellViewModels& rows, double sum);
};
