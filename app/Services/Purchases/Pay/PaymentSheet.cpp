#include "app/Services/Purchases/Pay/PaymentSheet.h"

#include "app/ZQ50UI/Popup/AlertPopupController.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "platform/services/Checkout.h"
#include "platform/ui/UIApplication.h"

namespace {
AsyncTask<Checkout::Outcome> showPaymentSheet(const Checkout::Bill& bill) {
    AsyncTask<Checkout::Outcome> outcome;
    const QString what = bill.amount.isEmpty() ? bill.subject : bill.subject + "  ￥" + bill.amount;
    const QVariantMap texts{{"title", bill.service + "（模拟）"},
                            {"message", what + "\n这是模拟支付，不会扣除真实款项。"},
                            {"left", "取消"},
                            {"right", "支付"}};
    const auto pay = AlertContentView::buttonCommand(nullptr, [outcome](auto button) mutable {
        if (button == AlertContentView::RightButton) outcome.complete(Checkout::Outcome::Paid);
    });
    const auto cancel = Command::withBlock(
        [outcome](const QVariant&) mutable { outcome.complete(Checkout::Outcome::Cancelled); });
    ZQHUD::hide(); // a real one lies above all of the application
    AlertPopupController::showView(AlertPopupController::confirmView, texts, pay, cancel);
    return outcome;
}
}

void PaymentSheet::install() {
    Checkout::connect(showPaymentSheet, [](const QUrl& link) {
        if (const auto delegate = UIApplication::sharedApplication().delegate()) delegate->openURL(link, {});
    });
}
