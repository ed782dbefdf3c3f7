#pragma once

#include "app/BookStore/CheckVipValidationBusiness.h"

// Reminds the user of a membership that ends. The start goes on as soon as that is known to be due or not.
class VipValidationObserver : public Object {
    Q_OBJECT
public:
    void showVipRemindDialogIfNeeded();
    void showVipValidationDialogWithMessage(const QString& message);
    void finishObserver();

private:
    const Ref<CheckVipValidationBusiness> checkBusiness = make<CheckVipValidationBusiness>();
};
