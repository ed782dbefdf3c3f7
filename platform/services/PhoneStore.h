#pragma once

#include "platform/core/AsyncTask.h"

#include <QList>

// The phone's own store, played by Checkout. Main thread only.
namespace PhoneStore {
inline const QString domain = "PhoneStore";
enum Failure { Failed, Cancelled };

struct Transaction {
    QString productId;
    QString receipt;
};

// The real store knows what its products cost; this one learns it from whoever offers them.
void learnPrice(const QString& productId, double yuan);

// A transaction that is paid is kept, also across runs, until it is finished.
AsyncTask<Transaction> buy(const QString& productId);
QList<Transaction> unfinishedTransactions();
void finish(const Transaction& transaction);

// What the store's account has bought for good, such as books.
AsyncTask<QList<Transaction>> restoreCompletedTransactions();
void addCompletedTransaction(const QString& productId); // as if bought on another phone
}
