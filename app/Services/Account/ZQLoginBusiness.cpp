/*
 * Signs a user in and settles what becomes of the things he had as a guest. The login's answer is
 * turned into a UserInfo, which is completed with a messaging account if one is to be had, then
 * saved, made current and announced, in that order. The sign-in of a guest also leaves a mark in
 * the UserDefaults. offerMerge does nothing without that mark, and settleMerge removes it, either
 * because there is nothing to merge or because the question has been answered.
 */
#include "app/Services/Account/ZQLoginBusiness.h"

#include "app/Common/Notifications.h"
#include "app/Common/Owner.h"
#include "app/Common/UserInfo.h"
#include "app/Common/UserRows.h"
#include "app/Services/Following/ZQFollowBooksBusiness.h"
#include "app/Services/OpenBooks/Marks/ZQBookMarkDatabaseManager.h"
#include "app/Services/Purchases/Receipts/Receipts.h"
#include "app/ZQ50API/Login.h"
#include "app/ZQFramework/Notifications.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/Now.h"
#include "platform/core/UserDefaults.h"
#include "platform/ui/input/ByHand.h"

namespace {
// The account with the latest date is the current one, also after the clock was put back.
qint64 dateOfNewLogin() {
    const auto latest = UserRows::newestAccount();
    // If the newest account is dated 1000 and the clock now says 900, the new login gets 1001.
    // Without an earlier account the clock alone decides.
    return std::max(qint64(secondsSince1970()), latest ? latest->loginDate + 1 : 0);
}

Ref<UserInfo> userOf(const ZQLoginRequest& login, const QString& account) {
    const auto user = make<UserInfo>();
    user->userId = account;
    user->token = login.token;
    user->unbindNum = login.unbindNum;
    user->uniqueKey = login.uniqueKey;
    user->userPubId = login.userPubId;
    user->displayId = login.displayId;
    user->email = login.email;
    user->headportrait = login.headportrait;
    user->nickName = login.nickName;
    user->phone = login.phone;
    user->registerDate = login.registerDate;
    user->userName = login.userName;
    user->vipType = login.vipType;
    user->loginDate = dateOfNewLogin();
    // The login's answer brings the address of the portrait but not the picture's data, so what an
    // earlier row of this user holds is carried over.
    if (const auto known = UserRows::rowOf(*user)) user->headImgDataString = known->headImgDataString;
    return user;
}

// Without an account for messages, too: the chat asks for one again.
AsyncTask<Ref<UserInfo>> withMessagingAccount(const Ref<UserInfo>& user) {
    return UserInfo::createIMAccountWithPubId(user->userPubId, user->token)
        .continueWith(nullptr, [user](const AsyncTask<Ref<ZQIMAccountModel>>& task) {
            // A failed request has no result; the user is then passed on without these two fields,
            // and the sign-in continues.
            if (const auto messaging = task.result()) {
                user->imAccount = messaging->imAccount;
                user->imPwd = messaging->imPwd;
            }
            return user;
        });
}

QString mergeIsDueKey() { return Owner::key("guestMergeIsDue"); }

AsyncTask<> becomeCurrent(const Ref<UserInfo>& user) {
    // A guest has a token but isn't signed in. This and the next two values must be read before
    // the logout and the save below, which change the answers.
    const bool wasGuest = !UserInfo::isUserLogin() && !UserInfo::sharedInstance().token.isEmpty();
    const auto former = UserRows::newestAccount();
    const bool isStillSignedIn = UserInfo::isUserLogin() && UserInfo::isMe(user->userPubId);
    // Someone who signs in again while her own session still runs is not logged out first, and
    // further down her open pages are not declared outdated.
    if (!isStillSignedIn) UserInfo::userLogout();
    // If the row can't be saved, the sign-in ends as an error before the login has been announced
    // or anything uploaded.
    if (!UserInfo::dbSaveUserinfo(*user))
        return AsyncTask<>::withError({"UserInfo", -1, "无法保存登录信息，请稍后重试"});
    UserDefaults::standard().set("userTokenInvalid", false);
    UserInfo::userLogin();
    UserInfo::updateUserHeadImageWithImageUrl(user->headportrait);
    NotificationCenter::shared().post(UserDidLoginNotification);
    // What lies open may have loaded for somebody else, or for a guest while her login had run out.
    if (former && !isStillSignedIn) NotificationCenter::shared().post(ContentIsOutdatedNotification);
    // The upload notes the current user's id and later compares it, so the new user has to be in
    // place by now.
    ZQFollowBooksBusiness::uploadLocalPursueBooksToService();
    if (wasGuest) {
        // The mark has to be there before the call, since offerMerge returns at once without it.
        // It also outlasts this run of the app, so that an unanswered question can be put again.
        UserDefaults::standard().set(mergeIsDueKey(), true);
        ZQLoginBusiness::offerMerge(true);
    }
    return AsyncTask<>::withValue({});
}
}

AsyncTask<> ZQLoginBusiness::signIn(const QString& account, const QString& password) {
    return ZQ50API::login(account, password)
        .then(nullptr,
              [account](const Ref<ZQLoginRequest>& login) {
                  // The account is what the user typed; it becomes the userId, while userPubId
                  // comes from the server.
                  return withMessagingAccount(userOf(*login, account));
              })
        .then(nullptr, becomeCurrent);
}

void ZQLoginBusiness::offerMerge(bool hasJustSignedIn) {
    const QString newToken = UserInfo::sharedInstance().token;
    if (!UserInfo::isUserLogin() || !UserDefaults::standard().boolean(mergeIsDueKey())) return;
    const QString oldToken = UserInfo::getTouristToken();
    // Without a guest's token there is nothing to merge from, so the mark is removed instead of
    // leading here again.
    if (oldToken.isEmpty()) return settleMerge();
    const ByHand byHand(false);
    ZQ50API::getNeedMergeAccount(oldToken).then(nullptr, [=](const Ref<ZQNeedMergeAccountRequest>& answer) {
        // Another user may have signed in while the request was under way. The question is dropped
        // then, and the mark is not touched.
        if (UserInfo::sharedInstance().token != newToken) return;
        const QString guest = UserInfo::getTouristPubId(); // of these things the server doesn't know
        const bool hasLeftSomething =
            ZQBookMarkDatabaseManager::hasMarksToTakeOver(guest) || Receipts::hasReceiptsOf(guest);
        // One reason is enough to ask: with needMerger 0 but a receipt of the guest still on the
        // device, the notification goes out. Only when both are lacking is the matter settled.
        if (answer->needMerger != 1 && !hasLeftSomething) return settleMerge();
        NotificationCenter::shared().post(
            NeedMergeAuthority, nullptr,
            {{"oldToken", oldToken}, {"newToken", newToken}, {"hasJustSignedIn", hasJustSignedIn}});
    });
}

void ZQLoginBusiness::settleMerge() { UserDefaults::standard().remove(mergeIsDueKey()); }

AsyncTask<> ZQLoginBusiness::mergeAuthority(const QString& oldToken, const QString& newToken) {
    // The answer is in mergeRequest by the time the returned task is done. A caller reads it
    // there, so he has to keep this object until then.
    return ZQ50API::mergAuthority(oldToken, newToken)
        .then(this, [this](const Ref<ZQMergeAuthorityRequest>& answer) { setMergeRequest(answer); });
}

#include "moc_ZQLoginBusiness.cpp"
