#pragma once

#include "app/BookStore/CheckVipValidationBusiness.h"

// Reminds the user of a membership that ends. The start goes on when the reminder is closed, or not due.
class VipValidationObserver : public Object {
    Q_OBJECT
public:
    void showVipRemindDialogIfNeeded();
    void showVipValidationDialogWithMessage(const QString& message);
    void finishObserver();

private:
    const Ref<CheckVipValidationBusiness> checkBusiness = make<CheckVipValidationBusiness>();
};
