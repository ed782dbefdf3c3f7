/*
 * Keeps unfinished writing in the user defaults and follows it until the servers have it. A Draft
 * is what pages hold; it points to a Text, which belongs to one user and key and can outlive the
 * Draft while a request runs. Edits go through Draft::keep, which marks, stores and announces
 * them. Sending takes a request id, locks the text until the task ends and empties it on success.
 * When the user changes, each open Draft is switched to that user's Text, and a guest's fresh
 * words may move along.
 */
#include "app/Services/Posting/Draft.h"

#include "app/Common/Owner.h"
#include "app/Common/UserInfo.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Network/RequestIds.h"
#include "app/ZQFramework/Network/ServersTime.h"
#include "app/ZQFramework/Notifications.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/UserDefaults.h"
#include "platform/ui/UIApplication.h"
#include "platform/ui/UIView.h"

namespace {
// These are stored in the same map as the written values, so none of them may serve as a name in
// setValues: take() would remove it from the values.
const QString picturesName = "pictures", earlierName = "earlier", requestIdName = "requestId",
              sentName = "sent", sentTimeName = "sentTime", isChangedName = "isChangedSinceSent",
              hasArrivedName = "hasArrived";
constexpr double inaccuracy = 60; // of the servers' time, as it is known here

// Holds plain pointers, which keep no draft alive; the destructor takes its own entry out. The
// table itself is never destroyed, so drafts that close very late can still reach it.
QHash<QString, Draft*>& openDrafts() { // also while the application ends
    static auto* open = new QHash<QString, Draft*>;
    return *open;
}

QList<QPointer<Draft>>& openAtLogout() {
    static QList<QPointer<Draft>> open;
    return open;
}

bool saysNothing(const QVariant& value) {
    return !value.isValid() || value == QVariant(value.metaType()); // "", 0, an empty list …
}

// Whether the words are those that were sent before, perhaps with changes. What has hardly anything of them
// is something new, and would destroy what has arrived.
bool isVersionOf(const QStringList& sent, const QStringList& words) {
    // Counts the characters that each text still shares with the sent one at its start and end. At
    // least half must be left: "hello world" changed to "hello there" keeps 6 of 11 and is a
    // version, "hi" keeps 1 and is not. If nothing was sent, 0 >= 0 makes it a version.
    qsizetype all = 0, left = 0;
    for (qsizetype i = 0; i < sent.size(); ++i) {
        const QString &before = sent[i], now = words.value(i);
        const qsizetype shorter = std::min(before.size(), now.size());
        qsizetype start = 0, end = 0;
        while (start < shorter && before[start] == now[start])
            ++start;
        // Stops where the common start ended, so that no character counts twice: "aaa" cut to "aa"
        // keeps 2, not 4.
        while (end < shorter - start && before[before.size() - 1 - end] == now[now.size() - 1 - end])
            ++end;
        all += before.size();
        left += start + end;
    }
    return 2 * left >= all;
}
}

// What one person has written. It lives on without the Draft while it is on its way.
struct Draft::Text {
    const QString key; // of the user defaults
    // Read once, when the text is made. That fits because of() is called with the key of whoever
    // is current at that moment.
    const bool isGuests = !UserInfo::isUserLogin();
    QVariantMap values;
    PictureStore pictures;
    QVariantMap earlier;     // has made way for this one
    QString requestId;       // once it has been sent
    QStringList sent;        // the words that went out with it last
    double sentTime = 0;     // it went out first after that, by the servers' clock
    bool isChanged = false;  // since it was sent
    bool hasArrived = false; // after all: the servers list it
    bool isListed = false;   // whole, so that nothing is lost without it
    bool isNew = false;      // written since it was opened
    // Begins as a completed task, which is what isOnItsWay() takes for "not being sent".
    AsyncTask<> sending = AsyncTask<>::withValue({});

    explicit Text(const QString& key) : key(key) {
        const QVariant kept = UserDefaults::standard().object(key);
        // A bare string under the key is taken as the value named "text".
        take(kept.typeId() == QMetaType::QString ? QVariantMap{{"text", kept}} : kept.toMap());
    }

    // Gives everybody the same object for a key as long as somebody holds it, be it a draft or a
    // running request. Two objects for one key would overwrite each other's stored state and miss
    // that the text is being sent.
    static std::shared_ptr<Text> of(const QString& key) {
        static auto* known = new QHash<QString, std::weak_ptr<Text>>;
        if (const auto text = known->value(key).lock()) return text;
        known->removeIf([](const auto& each) { return each->expired(); });
        const auto text = std::make_shared<Text>(key);
        known->insert(key, text);
        return text;
    }

    bool isEmpty() const { return values.isEmpty() && pictures.pictures().isEmpty(); }

    QVariantMap archive() const {
        // What concerns the sending is stored only together with a request id. isListed and isNew
        // are left out, so after a restart a text counts neither as listed whole nor as newly
        // written.
        QVariantMap all = values;
        if (!pictures.pictures().isEmpty()) all[picturesName] = PictureStore::archive(pictures.pictures());
        if (!requestId.isEmpty()) all[requestIdName] = requestId;
        if (!requestId.isEmpty()) all[sentName] = QVariantList(sent.begin(), sent.end());
        if (!requestId.isEmpty()) all[sentTimeName] = sentTime;
        if (!requestId.isEmpty() && isChanged) all[isChangedName] = true;
        if (!requestId.isEmpty() && hasArrived) all[hasArrivedName] = true;
        if (!earlier.isEmpty()) all[earlierName] = earlier;
        return all;
    }
    void take(QVariantMap all) {
        // Each reserved name is taken out of the map, so that what remains at the end is exactly
        // the written values.
        earlier = all.take(earlierName).toMap();
        requestId = all.take(requestIdName).toString();
        sent = all.take(sentName).toStringList();
        sentTime = all.take(sentTimeName).toDouble();
        isChanged = all.take(isChangedName).toBool();
        hasArrived = all.take(hasArrivedName).toBool();
        pictures.adopt(PictureStore::unarchive(all.take(picturesName).toList()));
        values = all;
    }

    void keep() const {
        const QVariantMap all = archive();
        UserDefaults::standard().set(key, all.isEmpty() ? QVariant() : all);
    }

    // Leaves the earlier text in place and stores it again, which is how takeUpEarlier() can find
    // it afterwards. The picture files go too, those named in the values as well as those in the
    // store.
    void clear() {
        PictureStore::removeNamedIn(std::exchange(values, {}));
        pictures.removeAll();
        requestId.clear();
        isNew = isChanged = hasArrived = isListed = false;
        keep();
    }

    bool clearIfArrived() {
        // A text changed since it was sent holds words the servers don't have, and one being sent
        // is cleared by the end of its task.
        if (!isListed || isChanged || !sending.isCompleted()) return false;
        // Must come before clear(), which empties the id.
        RequestIds::end(requestId);
        clear();
        return true;
    }

    void moveTo(Text& other) {
        // The archive contains the earlier text of the other one, if any, so they nest and none is
        // lost: each comes back when the one above it has gone.
        if (!other.isEmpty()) other.earlier = other.archive();
        other.values = std::exchange(values, {});
        other.pictures = std::exchange(pictures, {});
        other.requestId = std::exchange(requestId, {});
        other.sent = std::exchange(sent, {});
        other.sentTime = std::exchange(sentTime, 0);
        other.isChanged = std::exchange(isChanged, false);
        other.hasArrived = std::exchange(hasArrived, false);
        other.isListed = std::exchange(isListed, false);
        other.isNew = std::exchange(isNew, false);
        other.keep();
        keep();
    }
};

Ref<Draft> Draft::of(const QString& key) {
    if (const Ref<Draft> open = openDrafts().value(key)) {
        // The user may have changed, so the right text is chosen first; only then can it be seen
        // whether that one is empty and has an earlier one to take up.
        open->showCurrentUsers();
        open->takeUpEarlier();
        return open;
    }
    watchUser();
    const auto draft = make<Draft>(key);
    openDrafts()[key] = draft.get();
    draft->takeUpEarlier();
    return draft;
}

Draft::Draft(const QString& key) : key(key), written(Text::of(Owner::key(key))) {}

Draft::~Draft() {
    // A text that is still being sent is not cleared although the page gave it up, because it has
    // to survive if the sending fails.
    if (!written->clearIfArrived() && isForgottenWhenClosed && !isOnItsWay()) written->clear();
    // A draft that isn't the one entered under this key must leave that entry alone.
    if (openDrafts().value(key) == this) openDrafts().remove(key);
}

bool Draft::isOneBeingWritten() {
    return std::ranges::any_of(openDrafts(), [](const Draft* draft) { return !draft->isEmpty(); });
}

// What it says

QVariant Draft::value(const QString& name) const { return written->values.value(name); }

void Draft::setValues(const QVariantMap& values) {
    if (isOnItsWay()) return;
    QVariantMap all = written->values;
    for (auto [name, value] : values.asKeyValueRange())
        saysNothing(value) ? void(all.remove(name)) : void(all[name] = value);
    // A field that reports the very text it was given ends here. Otherwise the text would count as
    // changed, and each change would cause the next.
    if (all == written->values) return;
    written->values = all;
    // With everything taken out, whatever is written next is something new and needs its own id.
    if (isEmpty()) written->requestId.clear();
    keep();
}

const PictureStore::Pictures& Draft::pictures() const { return written->pictures.pictures(); }
QVariantMap Draft::pictureFiles() const { return written->pictures.files(); }

bool Draft::addPicture(const UIImage& picture) {
    if (isOnItsWay() || !written->pictures.add(picture)) return false;
    // requestId() compares only words and would not notice another picture. After the arrival the
    // id is therefore dropped here, so that the next sending isn't taken for the old one.
    if (written->hasArrived) written->requestId.clear();
    keep();
    return true;
}

void Draft::removePicture(int index) {
    if (isOnItsWay()) return;
    written->pictures.remove(index);
    if (isEmpty() || written->hasArrived) written->requestId.clear();
    keep();
}

bool Draft::isEmpty() const { return written->isEmpty(); }

void Draft::clear() {
    if (isOnItsWay() || isEmpty()) return;
    written->clear();
    emit changed();
}

void Draft::forgetWhenClosed() { isForgottenWhenClosed = true; }

// Those that a guest has opened since then stay open.
void Draft::rememberAll() {
    for (const QPointer<Draft>& draft : std::exchange(openAtLogout(), {}))
        if (draft) draft->isForgottenWhenClosed = false;
}

void Draft::takeUpEarlier() {
    if (!isEmpty() || isOnItsWay() || written->earlier.isEmpty()) return;
    // take() works on a copy, which matters because it overwrites earlier with whatever was nested
    // inside.
    written->take(written->earlier);
    written->keep();
    emit changed();
}

void Draft::keep() {
    // Only for changes by the writer. Where the state alone is to be stored, Text::keep is called
    // directly, since isChanged would prevent clearIfArrived().
    written->isNew = written->isChanged = true;
    written->keep();
    emit changed();
}

// Its way

bool Draft::isOnItsWay() const { return !written->sending.isCompleted(); }

QString Draft::requestId(const QStringList& words) {
    // Before the arrival a version with half of the old text keeps its id; after it, only the very
    // same words do, as a repetition.
    const bool goesOn = written->hasArrived ? written->sent == words : isVersionOf(written->sent, words);
    if (written->requestId.isEmpty() || !goesOn) {
        // The time is set along with a new id and stays at later attempts, as the first of them
        // may be the one that arrived. With a last answer at 1000 and an estimate of 1100 it is
        // 1040; with an estimate of 1030 it is 1000.
        written->requestId = RequestIds::make();
        // What they have answered before is no older than that.
        written->sentTime = std::max(lastServersTime(), serversTime() - inaccuracy);
        written->hasArrived = false;
    }
    written->sent = words;
    written->isChanged = written->isListed = false;
    written->keep();
    return written->requestId;
}

void Draft::noteListed(const QStringList& words, double time) {
    const bool wasSent = !written->requestId.isEmpty() && written->sentTime > 0 && !words.join("").isEmpty();
    // The listed words may be only the first of those sent: a title alone matches a sent title and
    // body. An entry from the time of sending or before can't be this one.
    if (!wasSent || isOnItsWay() || time <= written->sentTime || written->sent.mid(0, words.size()) != words)
        return;
    const bool hasMore = !pictures().isEmpty() || written->values.contains("form"); // see FormDraft.h
    // Only when the list shows all words, and there are no pictures or form besides, may the text
    // be cleared. In the example of the title it has arrived but stays.
    written->isListed = written->sent == words && !hasMore;
    if (!std::exchange(written->hasArrived, true)) written->keep();
}

void Draft::clearIfArrived() {
    if (written->clearIfArrived()) emit changed();
}

AsyncTask<> Draft::sending() const {
    if (!isOnItsWay()) return AsyncTask<>::withValue({});
    // The captured copy and the returned one stand for the same task, so completing one completes
    // the other.
    AsyncTask<> shown;
    connect(this, &Draft::changed, this, [this, shown]() mutable {
        if (!isOnItsWay()) shown.complete();
    });
    return shown;
}

void Draft::waitFor(const AsyncTask<>& task) {
    UserDefaults::standard().synchronize(); // as it was sent, so that it can be repeated after a crash
    // An uncompleted task is what marks the text as being sent; the signal after it lets the
    // fields lock themselves.
    written->sending = AsyncTask<>();
    emit changed();
    // Holds the text and not the draft, so the end is noted for the right writer even when the
    // page has closed or another user has signed in.
    task.continueWith(nullptr, [key = key, sent = written](const AsyncTask<>& ended) {
        // Cleared before the sending is completed, so that whoever reacts to the completion
        // already finds it empty.
        if (ended.succeeded()) sent->clear();
        const Ref<Draft> open = openDrafts().value(key);
        sent->sending.complete();
        // A draft that has switched to another user's text meanwhile has nothing new to show.
        if (open && open->written == sent) emit open->changed();
    });
}

// Who shows it

void Draft::follow(const Context& view, const std::function<void()>& show) {
    show();
    // The view is the context, so the connection ends with it and show may refer to the view.
    connect(this, &Draft::changed, view.object(), show);
}

void Draft::lock(UIView& part, bool isLocked) {
    constexpr double faint = 0.4;
    if (isLocked) part.resignFirstResponder();
    part.setUserInteractionEnabled(!isLocked);
    part.setAlpha(isLocked ? faint : 1);
}

void Draft::watchUser() {
    static bool isWatched = false;
    if (std::exchange(isWatched, true)) return;
    NotificationCenter& center = NotificationCenter::shared();
    for (const QString& change : {UserDidLoginNotification, UserDidLogoutNotification, TouristLoginFinish})
        center.addObserver(nullptr, change, [](const Notification&) {
            // Holds the drafts while they are told, because a page may close or open one in
            // response and so alter the table during the loop.
            QList<Ref<Draft>> open;
            for (Draft* draft : std::as_const(openDrafts()))
                open << draft;
            for (const Ref<Draft>& draft : std::as_const(open))
                draft->showCurrentUsers();
        });
    center.addObserver(nullptr, UserDidLogoutNotification, [](const Notification&) {
        // Kept as guarded pointers, which turn null when a draft closes before rememberAll() is
        // called.
        openAtLogout() = {openDrafts().cbegin(), openDrafts().cend()};
    });
    for (const QString& end :
         {UIApplicationDidEnterBackgroundNotification, UIApplicationWillTerminateNotification})
        center.addObserver(nullptr, end, [](const Notification&) { UserDefaults::standard().synchronize(); });
}

void Draft::showCurrentUsers() {
    const std::shared_ptr<Text> own = Text::of(Owner::key(key)), former = std::exchange(written, own);
    if (own == former) return;
    // Neither text may be moved while it is being sent, as the end of the task clears the Text
    // object it was started with, whatever that holds by then.
    const bool rest = former->sending.isCompleted() && own->sending.isCompleted();
    // isNew limits this to what the guest wrote in this run of the application; a text restored
    // from the defaults stays with the guest.
    if (former->isGuests && former->isNew && !former->isEmpty() && rest) {
        if (!own->isEmpty()) ZQHUD::alertWithMessage("您以前没写完的内容还在，发布这篇后再打开就能看到");
        former->moveTo(*own);
    }
    emit changed();
}

#include "moc_Draft.cpp"
