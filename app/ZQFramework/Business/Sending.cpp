#include "app/ZQFramework/Business/Sending.h"

#include "app/ZQFramework/Network/ZQNetworkParam.h"

namespace {
QByteArray waitingMark(const QString& topic) { return "waitsFor " + topic.toUtf8(); }
}

QString Sending::user() { return ZQNetworkParam::token(); }
bool Sending::isEarlierUser(const QString& user) { return !user.isEmpty() && user != Sending::user(); }

bool Sending::isWaiting(const Object& owner, const QString& topic) {
    return owner.attached(waitingMark(topic)).toBool();
}

void Sending::wait(Object& owner, const QString& topic, const AsyncTask<>& task) {
    owner.attach(waitingMark(topic), true);
    task.continueWith(&owner, [&owner, topic](const AsyncTask<>&) { owner.attach(waitingMark(topic), {}); });
}

void Sending::showUnlessRefused(Object& record, const QVariantMap& values, const AsyncTask<>& task) {
    for (const QString& key : values.keys()) {
        const QVariant before = record.valueForKey(key);
        record.setValueForKey(values[key], key);
        const QVariant shown = record.valueForKey(key);
        task.continueWithError(&record, [=, &record](const AsyncTask<>&) {
            // What has been set since is newer than both.
            if (record.valueForKey(key) == shown) record.setValueForKey(before, key);
        });
    }
}
