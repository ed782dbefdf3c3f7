#pragma once

#include "app/ZQ50API/Authority.h"
#include "app/ZQFramework/Business/ZQBusiness.h"

// Makes an account the current user, and brings over what a guest owned.
class ZQLoginBusiness : public ZQBusiness {
    Q_OBJECT
    OBSERVED(Ref<ZQMergeAuthorityRequest>, mergeRequest, setMergeRequest)
public:
    // Announces UserDidLoginNotification. The password is kept nowhere.
    static AsyncTask<> signIn(const QString& account, const QString& password);

    // After the sign-in of a guest: announces NeedMergeAuthority if he owns something, here or at the server.
    // Until the question is settled, each start asks again.
    static void offerMerge(bool hasJustSignedIn = false);
    static void settleMerge();

    AsyncTask<> mergeAuthority(const QString& oldToken, const QString& newToken);
};
