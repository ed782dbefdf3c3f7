#pragma once

#include "platform/ui/UIViewController.h"

#include <QPointer>

// What an account needs whichever page is in sight: it offers to merge a guest's things after a login, and
// ends a session that the server no longer knows.
//
// Announces MergeAuthorityComplete.
class AccountWatch : public Object {
    Q_OBJECT
public:
    static void start();
    AccountWatch();

private:
    void checkSession();
    void endSession();
    void letWriterSignInAgain();

    QPointer<UIViewController> openLogin; // over what is being written
    bool isChecking = false;
    double lastRenewal = 0; // of the guest, in seconds since 1970
};
