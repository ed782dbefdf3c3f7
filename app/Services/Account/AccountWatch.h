#pragma once

#include "platform/ui/UIViewController.h"

#include <QPointer>

// What an account needs whichever page is in sight: it offers to merge a guest's things after a login, ends a
// session that the server no longer knows, and leaves no page of an account to the next one.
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
    void noteFormerUser();
    void closePagesOfFormerUser();

    QString formerUser;                         // who signed out last, or whose login ran out
    QList<QPointer<UIViewController>> herPages; // that were open then
    QPointer<UIViewController> openLogin;       // over what is being written
    bool isChecking = false;
    double lastRenewal = 0; // of the guest, in seconds since 1970
};
