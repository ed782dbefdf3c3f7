/*
 * Gives each user separate keys in the user defaults, by putting the public id behind the name:
 * "sort" of user "u7" becomes "sort u7".
 */
#include "app/Common/Owner.h"

#include "app/Common/UserInfo.h"
#include "platform/core/UserDefaults.h"

QString Owner::current() { return "" + UserInfo::sharedInstance().userPubId; }

QString Owner::key(const QString& name) {
    const QString own = name + ' ' + current();
    UserDefaults& defaults = UserDefaults::standard();
    if (const QVariant former = defaults.object(name); former.isValid()) {
        // A value the user already has wins; the old one is removed either way.
        if (!defaults.contains(own)) defaults.set(own, former);
        defaults.remove(name);
    }
    return own;
}
