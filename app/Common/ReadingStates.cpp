/*
 * The shelf's own columns hold the state of the reader shown now, and ReadingState rows hold what
 * was put away for the others. A change of reader first writes the shelf into rows and then fills
 * the shelf from the rows of the next one. A book without a row of an account falls back to the
 * guest's state, and without that to an unread one. Hence rows are written only where they differ
 * from this fallback.
 */
#include "app/Common/ReadingStates.h"

#include "app/ZQFramework/Store/BookShelf.h"
#include "platform/core/UserDefaults.h"

namespace {
// Guests share one reader name. The key remembers whose states the shelf shows, also after a
// restart.
const QString guest = "guest", shownKey = "readerShownOnShelf";
const QString finished = "readingFinished"; // no column of the shelf
constexpr const char* buysByItself = "autoBuy";

Database& rows() { return ZQDatabaseManager::getUsingDBHelper(); }

// One reader's of one book.
class ReadingState : public Object {
    Q_OBJECT
    FIELD(QString, reader) // an account's public id, or guest
    FIELD(QString, bookId)
    FIELD(QVariantMap, state)
};
RECORD(ReadingState, .key = {"reader", "bookId"}, .database = ZQDatabaseManager::getUsingDBHelper)

using States = QHash<QString, QVariantMap>; // by the book

// Numbers are all read as doubles, so that two states can be compared and joined value by value.
QVariantMap stateOf(const ZQEBook& book) {
    QVariantMap state{{finished, book.readingFinished()}};
    for (const char* column : {"readProgress", "firstReadTime", "lastReadTime", "readFinishedTime",
                               "hasPlayedFinishAnimation", buysByItself})
        state[column] = book.valueForKey(column).toDouble();
    return state;
}

QVariantMap unread() { return stateOf(*make<ZQEBook>()); }

States statesOf(const QString& reader) {
    States states;
    for (const auto& each : rows().search<ReadingState>(Where("reader = ?", reader))) {
        QVariantMap& state = states[each->bookId] = unread(); // earlier versions kept less
        // Stored values replace the unread ones; a name missing from an old row keeps its default.
        state.insert(each->state);
    }
    return states;
}

// As an account finds them: his leave to spend bells is no leave to spend others'.
States statesOfGuest() {
    States states = statesOf(guest);
    for (QVariantMap& state : states)
        state[buysByItself] = 0.;
    return states;
}

// As far as either has read, since the first of them began: a mere look takes nothing away.
QVariantMap joined(const QVariantMap& own, const QVariantMap& guests) {
    QVariantMap both;
    for (const auto& [name, value] : own.asKeyValueRange()) {
        const double one = value.toDouble(), other = guests[name].toDouble();
        const bool isFirst = name == "firstReadTime" || name == "readFinishedTime";
        both[name] = isFirst && one > 0 && other > 0 ? std::min(one, other) : std::max(one, other);
    }
    return both;
}

void show(const QVariantMap& state, ZQEBook& book) {
    if (state == stateOf(book)) return;
    QVariantMap columns = state;
    // The finished mark must be taken out before the update, because the rest of the map is used
    // as columns.
    const bool isFinished = columns.take(finished).toBool();
    rows().updateWhere<ZQEBook>(columns, Where("_id = ?", book._id));
    if (isFinished != book.readingFinished()) book.setReadingFinished(isFinished);
}

// Puts away what the shelf tells. What is only as the guest has left it stays his.
bool keepFor(const QString& reader, const States& guests) {
    if (!rows().removeWhere<ReadingState>(Where("reader = ?", reader))) return false;
    return std::ranges::all_of(ZQDatabaseManager::getAllEBooks(), [&](const Ref<ZQEBook>& book) {
        const QVariantMap state = stateOf(*book);
        // If an account stands at 30 just like the guest, no row is written, and when the guest
        // has later read to 50, the account finds 50. A guest's state is measured against an
        // unread book instead.
        if (state == (reader == guest ? unread() : guests.value(book->bookId, unread()))) return true;
        const auto kept = make<ReadingState>();
        kept->reader = reader;
        kept->bookId = book->bookId;
        kept->state = state;
        return saveRecord(*kept);
    });
}
}

void ReadingStates::showThoseOf(const QString& userPubId) {
    UserDefaults& defaults = UserDefaults::standard();
    const QString reader = userPubId.isEmpty() ? guest : userPubId, shown = defaults.string(shownKey);
    if (reader == shown) return;
    // With nobody recorded yet, the shelf is left as it is and simply counts as the reader's.
    const bool isDone = shown.isEmpty() || rows().transaction([&] {
        if (!keepFor(shown, statesOfGuest())) return false;
        // The guest's rows are read again here, since keepFor has just rewritten them if the guest
        // was the one shown.
        const States own = statesOf(reader), guests = statesOfGuest();
        for (const auto& book : ZQDatabaseManager::getAllEBooks())
            show(own.value(book->bookId, guests.value(book->bookId, unread())), *book);
        return true;
    });
    // The key must go on naming the former reader, or his states would later be put away under the
    // wrong name.
    if (!isDone) return;
    defaults.set(shownKey, reader);
    defaults.synchronize();
}

void ReadingStates::takeOverGuests() {
    const States guests = statesOfGuest();
    // The current user's side is read from the shelf, not from rows, so his states must be shown
    // there before this is called.
    for (const auto& book : ZQDatabaseManager::getAllEBooks())
        if (guests.contains(book->bookId)) show(joined(stateOf(*book), guests[book->bookId]), *book);
    rows().removeWhere<ReadingState>(Where("reader = ?", guest));
}

void ReadingStates::forget(const QString& bookId) {
    // Rows of every reader go, the guest's included; the shelf's own columns aren't touched.
    rows().removeWhere<ReadingState>(Where("bookId = ?", bookId));
}

#include "ReadingStates.moc"
