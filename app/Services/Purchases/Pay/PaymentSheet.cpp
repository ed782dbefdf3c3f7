/*
 * Shows simulated payments in the application's own popups. install hands Checkout the sheet, the
 * waiting display and a way to deliver links, which go to the application's delegate and are
 * dropped while there is none.
 */
#include "app/Services/Purchases/Pay/PaymentSheet.h"

#include "app/ZQ50UI/Popup/Offering.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "platform/services/Checkout.h"
#include "platform/ui/UIApplication.h"

namespace {
AsyncTask<Checkout::Outcome> showPaymentSheet(const Checkout::Bill& bill) {
    AsyncTask<Checkout::Outcome> outcome;
    const QString what = bill.amount.isEmpty() ? bill.subject : bill.subject + "  ￥" + bill.amount;
    const auto end = [outcome](Checkout::Outcome how) {
        return [outcome, how]() mutable { outcome.complete(how); };
    };
    ZQHUD::hide(); // a real one lies above all of the application
    const auto question = plainQuestion(bill.service + "（模拟）");
    question->messageLabel->setText(what + "\n这是模拟支付，不会扣除真实款项。");
    const auto sheet = offerInPopup(nullptr, question, {{"取消"}, {"支付", end(Checkout::Outcome::Paid)}});
    // A close reports Cancelled however it came about, so after 支付 the task must already hold Paid
    // and keep it.
    QObject::connect(sheet.get(), &PopupController::closed, sheet.get(), end(Checkout::Outcome::Cancelled));
    return outcome;
}

// A second payment must not begin meanwhile.
void showWaiting(const AsyncTask<Checkout::Outcome>& payment) {
    const Ref<ZQHUD> hud = ZQHUD::loadingWithMessage();
    // Runs however the payment ends, so that a failed or cancelled one doesn't leave the HUD over
    // the screen.
    payment.continueWith(nullptr, [hud](const auto&) {
        if (hud) hud->hide(false);
    });
}
}

void PaymentSheet::install() {
    Checkout::connect(showPaymentSheet, showWaiting, [](const QUrl& link) {
        if (const auto delegate = UIApplication::sharedApplication().delegate()) delegate->openURL(link, {});
    });
}
