#pragma once

#include "app/ZQ50API/Authority.h"
#include "app/ZQFramework/Business/ZQBusiness.h"

// Makes an account the current user, and brings over what a guest owned.
class ZQLoginBusiness : public ZQBusiness {
    Q_OBJECT
    OBSERVED(Ref<ZQMergeAuthorityRequest>, mergeRequest, setMergeRequest)
public:
    // Announces "UserDidLoginNotification". "NeedMergeAuthority" follows when the earlier user owns
    // something, with "oldToken" and "newToken" in its user information.
    static AsyncTask<> signIn(const QString& account, const QString& password);

    AsyncTask<> mergeAuthority(const QString& oldToken, const QString& newToken);
};
