#pragma once

#include "app/BookStore/CheckVipValidationBusiness.h"
#include "platform/ui/UIAlertView.h"

// Reminds the user of a membership that ends. The start goes on when the reminder is closed, or not due.
class VipValidationObserver : public Object, public UIAlertViewDelegate {
    Q_OBJECT
public:
    void showVipRemindDialogIfNeeded();
    void showVipValidationDialogWithMessage(const QString& message);
    void finishObserver();

    void alertViewClickedButton(UIAlertView* alert, int index) override;
    void alertViewDidDismiss(UIAlertView*, int) override { finishObserver(); }

private:
    const Ref<CheckVipValidationBusiness> checkBusiness = make<CheckVipValidationBusiness>();
};
