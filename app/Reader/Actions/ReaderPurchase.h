#pragma once

#include "app/Services/Purchases/IapManager.h"

class ZQBaseReaderViewController;

// Buying the open book with bells, and putting the whole of it in the place of its trial.
class ReaderPurchase : public Object {
public:
    explicit ReaderPurchase(ZQBaseReaderViewController& reader);

    Block willPay;
    Block batchBuy; // for a serial that isn't sold whole
    Block didOwn;   // the book is the user's: bought now, or before

    void payBtnClicked();
    void showRechargeView();

private:
    void buyUnlessMember();
    void buyBook();
    void purchaseEnded(const IapManager::Result& purchase);
    void shelveBook();
    void takeBook(const QString& title, const QString& question);
    void downloadWholeBook();

    ZQBaseReaderViewController& reader;
};
