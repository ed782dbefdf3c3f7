#pragma once

#include "app/BookStore/Detail/Buttons/StateButtonsCell.h"

// The trial and the cart button of a paper book. The latter is grey while the book can't be had.
class PaperBookBuyCell : public StateButtonsCell {
    Q_OBJECT
public:
    void setModel(const QVariant& model) override;

protected:
    ButtonMachine machineOfDownload(const ZQEBook& download) const override;
    bool allowsTap(const ButtonMachine& machine) override { return !machine->isDownloading(); }

private:
    void setCanBuy(bool canBuy);

    Subscription availability;
};
