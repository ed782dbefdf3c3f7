#pragma once

#include "platform/core/AsyncTask.h"

// Requests that change something on the server. Unlike questions they go on when their page is left.

namespace Sending {
QString user();                          // for isEarlierUser, later
bool isEarlierUser(const QString& user); // what was sent before the first sign-in was nobody's
bool isWaiting(const Object& owner, const QString& topic);
void wait(Object& owner, const QString& topic, const AsyncTask<>& task);
void showUnlessRefused(Object& record, const QVariantMap& values, const AsyncTask<>& task);
void showIfTapped(const AsyncTask<>& task);
}

// A page that pays, makes or saves something lives until the answer has come. So all that follows is done
// also when the page has been left: the book is shelved, the page below hears of it, the user is told.
//     keepWhile(this, cards->activate(number)).then(this, [this](Nothing) { activated.complete(); });
// Such a page may close itself (ZQRoute::popView), but opens the next one only when isOnScreen(). The task is
// cancelled when the answer is for an earlier user.
template <typename T>
AsyncTask<T> keepWhile(const Ref<Object>& page, const AsyncTask<T>& task) {
    return task.continueWith(nullptr, [page, user = Sending::user()](const AsyncTask<T>& ended) {
        return Sending::isEarlierUser(user) ? AsyncTask<T>::cancelled() : ended;
    });
}

// The page in front gets the loading HUD when there is no answer for a second, unless something shows already
// that it waits.
void showIfSlow(const AsyncTask<>& task);

// These take a function that makes the request, for it may not be made at all.

// Like sendOnce, for what the page shows already.
template <typename Send>
auto sendAhead(Object& owner, const QString& topic, Send send) {
    using Task = decltype(send());
    if (Sending::isWaiting(owner, topic)) return Task::cancelled();
    const Task task = send();
    Sending::wait(owner, topic, task.withoutValue());
    return task;
}

// Sends unless the owner still waits for an answer on this topic; the task is then a cancelled one. The page
// shows that it waits once that takes long.
//     return sendOnce(*this, "pay", [&] { return ZQ50API::pay(order); });
template <typename Send>
auto sendOnce(Object& owner, const QString& topic, Send send) {
    const auto task = sendAhead(owner, topic, send);
    Sending::showIfTapped(task.withoutValue());
    return task;
}

// Gives a record's properties their new values at once, and the old ones back unless the request succeeds.
// One change of these properties is under way at a time.
//     changeAhead(*deeds, {{"isPraise", true}, {"praiseCount", praises + 1}}, [&] { return …; });
template <typename Send>
auto changeAhead(Object& record, const QVariantMap& values, Send send) {
    return sendAhead(record, values.keys().join(' '), [&] {
        const auto task = send();
        Sending::showUnlessRefused(record, values, task.withoutValue());
        return task;
    });
}
