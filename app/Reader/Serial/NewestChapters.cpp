#include "app/Reader/Serial/NewestChapters.h"

#include "app/ZQFramework/Network/NetworkReturn.h"
#include "platform/core/Clock.h"
#include "platform/core/NotificationCenter.h"
#include "platform/ui/input/ByHand.h"

NewestChapters::NewestChapters(const Ref<ZQReadBook>& book) : book(book) {
    connect(absence.get(), &Absence::hasEnded, this, &NewestChapters::lookAgain);
    NotificationCenter::shared().addObserver(this, NetworkDidReturnNotification, [this](const Notification&) {
        if (!newest.succeeded()) lookAgain();
    });
}

AsyncTask<SerialChapters::List> NewestChapters::load() {
    lastLook = DelayClock::seconds();
    return newest = SerialChapters::load(book);
}

// Turning to and fro at the end asks but now and then.
void NewestChapters::lookAgain() {
    constexpr double pause = 60;
    const bool isNew = newest.succeeded() && DelayClock::seconds() - lastLook < pause;
    if (isNew || !newest.isCompleted()) return;
    const ByHand byHand(false);
    load().then(this, [this](const SerialChapters::List& chapters) { emit haveCome(chapters); });
}

#include "moc_NewestChapters.cpp"
