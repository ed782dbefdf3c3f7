#pragma once

#include "app/ZQFramework/Business/ZQBusiness.h"

// The books that were bought with the account of the phone's store.
class ZQAppStoreBookManager : public ZQBusiness {
    Q_OBJECT
public:
    // The codes of its errors.
    enum Failure { RequestFailed, SenselessAnswer, RestoreFailed, NoReceipt, Refused };
    struct Synced {
        qint64 successCount = 0;
        qint64 failCount = 0;
    };

    AsyncTask<QVariantList> updateAppStoreBookList();   // the server's "ebookList"
    AsyncTask<Synced> syncAppStoreBooksToCurrentUser(); // those of the last list
    void cancelAllNetworkTasks();                       // their tasks are cancelled

private:
    AsyncTask<QVariantMap> send(const QString& action, QVariantMap parameters);

    QString receiptData;
};
