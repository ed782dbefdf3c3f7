/*
 * Keeps one shared object and refills it from the user defaults whenever the current user's key
 * differs from the one it was read for. The comparison happens in settings(), so a change of user
 * takes effect at the next call.
 */
#include "app/Common/ZQ50AppSettings.h"

#include "app/Common/UserInfo.h"
#include "platform/core/UserDefaults.h"

namespace {
const QStringList switches{"giveBookEnabled", "ipadListeningBook", "iphoneListeningBook", "loginVerify",
                           "adSwitch"};
}

ZQ50AppSettings& ZQ50AppSettings::settings() {
    static const Ref<ZQ50AppSettings> shared = make<ZQ50AppSettings>();
    if (const QString key = userBasedMainKey(); shared->key != key) shared->readFor(key);
    return *shared;
}

QString ZQ50AppSettings::userBasedMainKey() {
    const QString user = UserInfo::sharedInstance().userPubId;
    return "appsettings-" + (user.isEmpty() ? "default" : user);
}

void ZQ50AppSettings::readFor(const QString& newKey) {
    const bool isFirst = key.isNull();
    key = newKey;
    // The defaults go in first, so that a user without a stored cart gets an empty one instead of
    // the previous user's.
    QVariantMap values{{"paperCartID", ""}, {"cartID", ""}, {"uncheckedEBooks", QStringList()},
                       {"qxdTime", ""},     {"fpTime", ""}, {"bHasLocation", false}};
    values.insert(UserDefaults::standard().dictionary(key));
    if (!isFirst) // the switches that this run fetched are newer than what the next user has
        for (const QString& name : switches)
            values.remove(name);
    setDictionary(values);
    if (qxdTime.isEmpty() && fpTime.isEmpty()) goOnFromGuest();
}

// A first start notes the times before it has a guest.
void ZQ50AppSettings::goOnFromGuest() {
    // The first source with either time wins, and save() puts both under the new user's key, so
    // this isn't repeated.
    for (const QString& guest : {UserInfo::getTouristPubId(), QString("default")}) {
        const QVariantMap times = UserDefaults::standard().dictionary("appsettings-" + guest);
        qxdTime = times["qxdTime"].toString();
        fpTime = times["fpTime"].toString();
        if (qxdTime.isEmpty() && fpTime.isEmpty()) continue;
        save();
        return;
    }
}

void ZQ50AppSettings::reset() {
    paperCartID = cartID = "";
    save();
}

#include "moc_ZQ50AppSettings.cpp"
