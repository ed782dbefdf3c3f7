/*
 * Keeps the state of requests that change something on the objects they concern. A mark attached
 * to the owner says that a topic still waits, and a record shows new values before the answer has
 * come. The header's templates check the mark, send, and then call in here; continuations on the
 * task clear the mark or put old values back.
 */
#include "app/ZQFramework/Business/Sending.h"

#include "app/ZQFramework/Controller/PassingMessage.h"
#include "app/ZQFramework/Network/ZQNetworkParam.h"
#include "app/ZQFramework/Route/CurrentPage.h"
#include "platform/ui/UIViewController.h"
#include "platform/ui/input/ByHand.h"

namespace {
constexpr double patience = 1; // seconds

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
        // Read back instead of taken from values, because the property may hold it in another type
        // and the comparison below uses the record's own reading.
        const QVariant shown = record.valueForKey(key);
        task.continueWithError(&record, [=, &record](const AsyncTask<>&) {
            // What has been set since is newer than both.
            if (record.valueForKey(key) == shown) record.setValueForKey(before, key);
        });
    }
}

void Sending::showIfTapped(const AsyncTask<>& task) {
    if (ByHand::isSo()) showIfSlow(task);
}

void showIfSlow(const AsyncTask<>& task) {
    if (task.isCompleted()) return;
    // The page is held weakly, so one that has gone within the second is simply passed over.
    mainQueueAfter(patience, currentPage(), [task, page = QPointer(currentPage())] {
        if (page && page->isOnScreen() && !task.isCompleted()) showWaitingSign(*page, task);
    });
}
