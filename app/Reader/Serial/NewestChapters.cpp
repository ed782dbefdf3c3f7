#include "app/Reader/Serial/NewestChapters.h"

#include "app/ZQ50API/FollowBooks.h"
#include "app/ZQFramework/Network/NetworkReturn.h"
#include "app/ZQFramework/Notifications.h"
#include "platform/core/Clock.h"
#include "platform/core/NotificationCenter.h"
#include "platform/ui/input/ByHand.h"

NewestChapters::NewestChapters(const Ref<ZQReadBook>& book) : book(book) {
    connect(absence.get(), &Absence::hasEnded, this, &NewestChapters::ask);
    NotificationCenter::shared().addObserver(this, UserDidLoginNotification,
                                             [this](const Notification&) { askForNewUser(); });
    connect(book.get(), &ZQReadBook::currentChapterNoChanged, this, &NewestChapters::noteReading);
    NotificationCenter::shared().addObserver(this, NetworkDidReturnNotification, [this](const Notification&) {
        if (!newest.succeeded()) ask();
    });
}

AsyncTask<SerialChapters::List> NewestChapters::load() {
    lastLook = DelayClock::seconds();
    newest = SerialChapters::load(book);
    newest.then(this, [this](const SerialChapters::List& chapters) {
        if (!seen) seen = int(SerialChapters::readable(chapters).size());
    });
    return newest;
}

// Turning to and fro at the end asks but now and then.
void NewestChapters::lookAgain() {
    constexpr double pause = 60;
    if (!newest.succeeded() || DelayClock::seconds() - lastLook >= pause) ask();
}

// Where the first list comes only now, the server hasn't heard that the book was opened, either.
void NewestChapters::ask() {
    if (!newest.isCompleted()) return;
    const ByHand byHand(false);
    load().then(this, [this, isFirst = !seen](const SerialChapters::List& chapters) {
        if (isFirst) ZQ50API::saveMediaCustomerSubscription(book->bookId);
        emit haveCome(chapters);
    });
}

// Chapters that he has bought have no lock.
void NewestChapters::askForNewUser() {
    const ByHand byHand(false);
    SerialChapters::loadFlags(book).then(this, [this](bool isFull) {
        if (isFull) emit isOwned();
    });
    ask();
}

// Of what has come since the opening the server doesn't know that it is read, and the shelf would call it
// new.
void NewestChapters::noteReading() {
    if (!seen || book->currentChapterNo() < seen) return;
    seen = book->currentChapterNo() + 1;
    const ByHand byHand(false);
    ZQ50API::saveMediaCustomerSubscription(book->bookId);
}

#include "moc_NewestChapters.cpp"
