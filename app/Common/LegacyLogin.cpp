/*
 * Moves the logins that were kept in the user defaults into the database. The guest and the
 * account are handled separately, so either may be there without the other, and one that can't be
 * saved keeps its keys for another call.
 */
#include "app/Common/UserInfo.h"

#include "platform/core/UserDefaults.h"

#include <QDateTime>

namespace {
// Takes a login over, and only then forgets where it was.
void moveIntoDatabase(UserInfo& login, const QStringList& keys) {
    // The old keys hold no login date, so the time of the move stands in for it.
    login.loginDate = QDateTime::currentSecsSinceEpoch();
    if (!UserInfo::dbSaveUserinfo(login)) return;
    auto& defaults = UserDefaults::standard();
    for (const QString& key : keys)
        defaults.remove(key);
    defaults.synchronize();
}
}

void UserInfo::updateUserData() {
    const auto& defaults = UserDefaults::standard();
    const auto guest = make<UserInfo>(), account = make<UserInfo>();
    guest->token = defaults.string("touristToken");
    guest->isTourist = true;
    // The keys must be spelled just as they were stored, "isTourst" too.
    if (!guest->token.isEmpty()) moveIntoDatabase(*guest, {"touristToken", "isTourst"});

    account->token = defaults.string("token");
    if (account->token.isEmpty()) return;
    account->displayId = defaults.string("DisPlayId");
    account->email = defaults.string("CustEmail");
    account->nickName = defaults.string("CustName");
    account->userName = defaults.string("userName");
    account->headportrait = defaults.string("CustPicUrl");
    account->userPubId = defaults.string("userId");
    // The defaults hold a truth value, the row a text: true becomes "1".
    account->vipType = defaults.boolean("Vip") ? "1" : "0";
    moveIntoDatabase(
        *account, {"token", "DisPlayId", "CustEmail", "CustName", "userName", "CustPicUrl", "userId", "Vip"});
}
