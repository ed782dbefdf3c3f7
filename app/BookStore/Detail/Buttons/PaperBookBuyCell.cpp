/*
 * Builds the buttons of a paper book and keeps the buying ones in step with whether it can go into
 * the cart.
 */
#include "app/BookStore/Detail/Buttons/PaperBookBuyCell.h"

#include "platform/core/Classes.h"

REGISTER_CLASS(PaperBookBuyCell)

void PaperBookBuyCell::setModel(const QVariant& model) {
    StateButtonsCell::setModel(model);
    // Cancelled before the test for a book, so a cell left without one no longer follows the last.
    availability.cancel();
    if (!book()) return;
    buildButtons(book()->actionButtons());
    availability =
        observe(book().get(), "canAddToCart", this, [this](const QVariant& can) { setCanBuy(can.toBool()); });
}

void PaperBookBuyCell::setCanBuy(bool canBuy) {
    for (UIView* button : {downloadButton.get(), downloadButtonFull.get()})
        button->setBackgroundColor(canBuy ? QColor(255, 78, 78) : QColor(195, 195, 195));
    // Colour and state change together, so a grey button takes no taps.
    downloadButton->setEnabled(canBuy);
    downloadButtonFull->setEnabled(canBuy);
}

ButtonMachine PaperBookBuyCell::machineOfDownload(const ZQEBook& download) const {
    // Only the paper trial moves a button here.
    return startedBy(download) == StartedBy::PaperTrial ? machines.read : nullptr;
}

#include "moc_PaperBookBuyCell.cpp"
