/*
 * Asks whether an old login has to be merged, and merges it into a new one; both logins are named
 * by their tokens.
 */
#include "app/ZQ50API/Authority.h"

AsyncTask<Ref<ZQNeedMergeAccountRequest>> ZQ50API::getNeedMergeAccount(const QString& oldToken) {
    return ZQAPI::post<ZQNeedMergeAccountRequest>("getNeedMergeAccount", {{"oldToken", oldToken}});
}

AsyncTask<Ref<ZQMergeAuthorityRequest>> ZQ50API::mergAuthority(const QString& oldToken,
                                                               const QString& newToken) {
    // The new token is passed explicitly under "token", beside the old one.
    const auto param =
        ZQNetworkParam::paramForAPI("mergeAuthority", {}, {{"oldToken", oldToken}, {"token", newToken}});
    return ZQAPI::postWithParam<ZQMergeAuthorityRequest>(param);
}

#include "moc_Authority.cpp"
