/*
 * Keeps the one shared user in step with the database and the server. At the start userLogin takes
 * up the newest stored account, or else touristsLogin takes up the stored guest or signs a new one
 * in. Each goes through takeUp, which fills the shared user, switches the reading states and tells
 * the network layer whose token to send. Personal information follows later from the server, with
 * the stored copy as a fallback. As the user can change while an answer is on its way, the
 * callbacks compare the token or id before they store it.
 */
#include "app/Common/UserInfo.h"

#include "app/Common/Notifications.h"
#include "app/Common/ReadingStates.h"
#include "app/Common/UserRows.h"
#include "app/Common/ZQ50AppSettings.h"
#include "app/ZQFramework/Category/DeviceInfo.h"
#include "app/ZQFramework/Category/ZQUtilities.h"
#include "app/ZQFramework/Network/Refusals.h"
#include "app/ZQFramework/Network/RequestIds.h"
#include "app/ZQFramework/Network/ZQNetworkConfigure.h"
#include "app/ZQFramework/Notifications.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/UserDefaults.h"
#include "platform/core/network/ImageCache.h"
#include "platform/ui/input/ByHand.h"

#include <QDateTime>

namespace {
UserInfo& user() { return UserInfo::sharedInstance(); }

// The last six characters of the device's identifier tell guests apart: one ending in 9A3F21
// becomes 游客9A3F21.
QString guestNickName() { return "游客" + UIDevice::safe_identifier().right(6); }

// Must follow each change of the token, or requests would go on carrying the former one.
void tellServersWhoAsks() {
    ZQNetworkParam::setCommonParameter(user().token.isNull() ? "" : user().token, "token");
    RequestIds::setUser(user().userPubId);
}

// Only a failure puts a "code" into the notification, so its absence tells listeners that the
// guest is signed in.
void announceGuest(const Error& error = {}) {
    const QVariantMap info = error ? QVariantMap{{"code", error.code}} : QVariantMap();
    NotificationCenter::shared().post(TouristLoginFinish, nullptr, info);
}

// The device is a parameter because the same password is used for two accounts: the present guest
// and the one that vertualAccountFix_touristLogin asks for. An absent answer counts as cancelled,
// not as an error.
AsyncTask<Ref<ZQTouristLoginModel>> guestAccountOf(const QString& device) {
    using Task = AsyncTask<Ref<ZQTouristLoginModel>>;
    const QString password = UserInfo::getSecureTouristPwd();
    if (password.isNull()) return Task::withError({"UserInfo", -1, "暂时无法登录", "no password can be had"});
    const QString host = ZQNetworkConfigure::sharedConfigure().logHost();
    return ZQ50API::touristLoginWithHost(host, password, device)
        .then(nullptr, [](const Ref<ZQTouristLoginRequest>& answer) {
            return answer ? Task::withValue(answer->loginModel) : Task::cancelled();
        });
}

// 150 characters become lines of 64, 64 and 22, with no break after the last.
QString inLines(const QByteArray& base64) {
    constexpr int length = 64;
    QStringList lines;
    for (qsizetype start = 0; start < base64.size(); start += length)
        lines << QString::fromLatin1(base64.mid(start, length));
    return lines.join("\r\n");
}

void takeUp(const UserInfo& row) {
    // The ids have to be compared before initData overwrites the old one. The same person keeps
    // the information already loaded.
    if (row.userPubId != user().userPubId) user().personalInfo = nullptr;
    user().initData(row);
    // An empty id stands for the guest, so a new guest account finds the reading states of the one
    // before.
    ReadingStates::showThoseOf(row.isTourist ? "" : row.userPubId);
    tellServersWhoAsks();
}

void takeUpNewGuest(const ZQTouristLoginModel& login) {
    const auto guest = make<UserInfo>();
    guest->token = login.token;
    guest->userPubId = login.userPubId;
    guest->isTourist = login.isTourist.toInt() != 0;
    guest->loginDate = QDateTime::currentSecsSinceEpoch();
    // Saved before the check below, so that this guest is there for touristsLogin even when
    // somebody else has signed in.
    UserInfo::dbSaveUserinfo(*guest);
    if (!user().token.isEmpty()) return announceGuest(); // somebody signed in meanwhile, and stays
    takeUp(*guest);
    UserInfo::getPersonalInfoWithPubId(guest->userPubId).continueWith(nullptr, [](const AsyncTask<>& task) {
        announceGuest();
        // Listeners hear first that the login worked, then in a second notification that the
        // information couldn't be had.
        if (task.error()) announceGuest(task.takeError());
    });
}

void stayWithoutGuest(const Error& error) {
    // The token stays empty, so this is a guest in name only, with just enough information to show
    // a nickname.
    if (user().token.isEmpty()) {
        user().isTourist = true;
        user().personalInfo = make<ZQPersonalInfoModel>();
        user().personalInfo->nickNameAll = guestNickName();
    }
    // A cancelled task brings no error; one is made up so that listeners still see a failure.
    announceGuest(error ? error : Error{"UserInfo", -1, "登录已取消"});
}

void signNewGuestIn() {
    takeUp(*make<UserInfo>()); // nothing is left of whoever was here before
    // takeUp leaves the information alone when both ids are empty, so it is cleared here in any
    // case.
    user().personalInfo = nullptr;
    UserInfo::touristLogin().continueWith(nullptr, [](const AsyncTask<Ref<ZQTouristLoginModel>>& task) {
        // A login without a model is treated like a failure.
        if (const auto login = task.result())
            takeUpNewGuest(*login);
        else
            stayWithoutGuest(task.takeError());
    });
}
}

UserInfo& UserInfo::sharedInstance() {
    static const Ref<UserInfo> shared = make<UserInfo>();
    return *shared;
}

// An empty token means nobody is signed in yet, not even a guest.
bool UserInfo::isUserLogin() { return !user().token.isEmpty() && !user().isTourist; }
bool UserInfo::isUserTokenInvalid() { return UserDefaults::standard().boolean("userTokenInvalid"); }
bool UserInfo::isMe(const QString& userPubId) {
    // Qt holds a null string equal to an empty one, so without the first check an empty id would
    // count as me while nobody is known.
    return !user().userPubId.isNull() && userPubId == user().userPubId;
}

void UserInfo::userLogin() {
    const auto account = UserRows::newestAccount();
    if (account && !account->token.isEmpty()) {
        takeUp(*account);
        getPersonalInfoWithPubId(account->userPubId);
    } else
        touristsLogin();
    // Comes last because it needs the token. While a new guest is still being signed in there is
    // none, and only a stored address can be found.
    user().getCustAddress();
}

void UserInfo::touristsLogin() {
    const auto guest = UserRows::guest();
    if (!guest || guest->token.isEmpty()) return signNewGuestIn();
    // The stored guest is used at once; whether his token still holds shows only in the answer to
    // the next request.
    takeUp(*guest);
    getPersonalInfoWithPubId(guest->userPubId).continueWith(nullptr, [guest](const AsyncTask<>& task) {
        if (task.takeError().code == Refusal::LoginExpired) { // it would be taken up again and again
            UserRows::forgetToken(*guest);
            return signNewGuestIn();
        }
        announceGuest();
        if (task.error()) announceGuest(task.error());
    });
}

void UserInfo::userLogout() {
    if (!isUserLogin()) return;
    const ByHand byHand(false); // nobody has asked for the guest who comes now
    // Has to be posted while the token is still in place, as listeners may send their last
    // requests with it.
    NotificationCenter::shared().post(UserWillLogoutNotification);
    UserRows::forgetToken(user());
    UserRows::forgetAddress(); // the next user must not see it
    user().address = nullptr;
    ZQ50AppSettings::settings().reset();
    // Emptied before the guest comes, since takeUpNewGuest reads a token found here as somebody
    // having signed in.
    user().token = "";
    touristsLogin();
    tellServersWhoAsks();
    // A stored guest is in place by now, but a new one may still be on his way; TouristLoginFinish
    // tells of him.
    NotificationCenter::shared().post(UserDidLogoutNotification);
}

AsyncTask<Ref<ZQTouristLoginModel>> UserInfo::touristLogin() {
    return guestAccountOf(UIDevice::safe_identifier());
}

AsyncTask<QString> UserInfo::vertualAccountFix_touristLogin() {
    // The hash of the identifier, in place of the identifier itself, leads to the other guest
    // account.
    return guestAccountOf(ZQMD5HexString(UIDevice::safe_identifier()))
        .then(nullptr, [](const Ref<ZQTouristLoginModel>& login) { return login->token; });
}

// The request doesn't carry the id: it only finds the stored copy when no answer comes. Even then
// the task ends as failed or cancelled, so callers can tell a stored copy from a fresh one.
AsyncTask<> UserInfo::getPersonalInfoWithPubId(const QString& userPubId) {
    const QString asker = user().token;
    if (asker.isEmpty()) return AsyncTask<>::cancelled(); // nobody to ask about yet
    return ZQ50API::fetchPersonalInfo().continueWith(
        nullptr, [asker, userPubId](const AsyncTask<Ref<ZQPersonalInfoRequest>>& task) {
            if (user().token != asker) return AsyncTask<>::cancelled(); // the answer is about somebody else
            if (const auto answer = task.result()) {
                user().takePersonalInfo(answer->model);
                return AsyncTask<>::withValue({});
            }
            user().takeStoredPersonalInfo(userPubId);
            return task.error() ? AsyncTask<>::withError(task.takeError()) : AsyncTask<>::cancelled();
        });
}

void UserInfo::takePersonalInfo(const Ref<ZQPersonalInfoModel>& info) {
    // Whatever name the server gives a guest is replaced by the local one.
    if (!isUserLogin()) info->nickNameAll = guestNickName();
    personalInfo = info;
    nickName = info->nickNameAll;
    if (isUserLogin() && !info->custImg.isEmpty())
        headportrait = info->custImg; // perhaps another device has changed it
    // The row must be read before the save below, which would overwrite the address it is compared
    // with. The stored picture data is kept only while the address is the same; otherwise it is
    // emptied.
    const auto row = UserRows::rowOf(*this);
    headImgDataString = row && row->headportrait == headportrait ? row->headImgDataString : QString();
    isGotFromLocal = false;
    dbSaveUserinfo(*this);
}

void UserInfo::takeStoredPersonalInfo(const QString& pubId) {
    // With nothing stored the information becomes null, while the nickname stays as it was.
    personalInfo = UserRows::personalInfo(pubId);
    if (personalInfo) nickName = personalInfo->nickNameAll;
    isGotFromLocal = true;
}

void UserInfo::updateUserHeadImageWithImageUrl(const QString& address) {
    const QString owner = user().userPubId;
    ImageCache::shared()
        .load(address, ImageCache::HighPriority | ImageCache::RetryFailed)
        .then(nullptr, [owner](const ImageCache::Picture& picture) {
            // The picture belongs to whoever was the user when loading began, and must not end up
            // in another's row.
            if (user().userPubId != owner) return;
            user().headImgDataString = inLines(picture.data.toBase64());
            dbSaveUserinfo(user());
        });
}

AsyncTask<Ref<ZQIMAccountModel>> UserInfo::createIMAccountWithPubId(const QString& userPubId,
                                                                    const QString& token) {
    return ZQ50API::createIMAccountWithCustId(userPubId, token)
        .then(nullptr, [](const Ref<ZQIMAccountRequest>& answer) {
            // No answer gives a null model, so callers have to check for it.
            return answer ? answer->imAccountModel : nullptr;
        });
}

// Copies the fields of a login and leaves personalInfo, address and isGotFromLocal as they are.
// takeUp deals with the first, userLogout with the second.
void UserInfo::initData(const UserInfo& row) {
    userId = row.userId;
    token = row.token;
    unbindNum = row.unbindNum;
    uniqueKey = row.uniqueKey;
    userPubId = row.userPubId;
    userName = row.userName;
    phone = row.phone;
    email = row.email;
    nickName = row.nickName;
    headportrait = row.headportrait;
    displayId = row.displayId;
    registerDate = row.registerDate;
    vipType = row.vipType;
    isTourist = row.isTourist;
    loginDate = row.loginDate;
    imAccount = row.imAccount;
    imPwd = row.imPwd;
    loginType = row.loginType;
    headImgDataString = row.headImgDataString;
}

void UserInfo::setAddress(const Ref<Address>& chosen) {
    // Null is ignored, so an address can't be cleared this way; userLogout sets the field itself.
    if (!chosen) return;
    address = chosen;
    dbSaveAddress(*chosen);
}

void UserInfo::getCustAddress() {
    // A stored address wins, and the server isn't asked at all.
    if (const auto stored = UserRows::address()) {
        address = stored;
        return;
    }
    if (token.isEmpty()) return;
    ZQ50API::getCustAddresses().then(this, [this, asker = token](const Ref<GetCustAddressRequest>& answer) {
        // An answer for an earlier token would bring another user's address.
        if (!answer || token != asker) return;
        // Only the default address is taken, and setAddress stores it for the next start. If none
        // has the default id, nothing changes.
        for (const auto& each : answer->address)
            if (each->custAddressId == answer->defaultAddressId) return setAddress(each);
    });
}

#include "moc_UserInfo.cpp"
