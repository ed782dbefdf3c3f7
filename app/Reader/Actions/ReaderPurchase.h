#pragma once

#include "platform/core/AsyncTask.h"

#include <QVariantMap>

class ZQReaderViewController;

// Buying the open book with bells, and putting the whole of it in the place of its trial.
class ReaderPurchase : public QObject {
public:
    explicit ReaderPurchase(ZQReaderViewController& reader) : reader(reader) {}

    std::function<void()> batchBuy; // of a reader for serials: for one that isn't sold whole

    void payBtnClicked();
    void dealBuyTask(const AsyncTask<QVariantMap>& purchase);
    void showRechargeView();

private:
    void showFailure(const Error& error);
    void takeBook(const QString& title, const QString& question);
    void downloadWholeBook();

    ZQReaderViewController& reader;
};
