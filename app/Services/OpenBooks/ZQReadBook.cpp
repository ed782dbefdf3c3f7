/*
 * Makes the reader's copy of a shelf book and later merges its changes back into the shelf's row.
 * The copy remembers the columns it started from, and saving writes just those that differ from
 * them. Reading time is added up instead of overwritten. The time of the newest cloud position is
 * kept apart from the row, in the user defaults.
 */
#include "app/Services/OpenBooks/ZQReadBook.h"

#include "app/Common/Owner.h"
#include "app/ZQFramework/Store/BookShelf.h"
#include "platform/core/Properties.h"
#include "platform/core/StorageTroubles.h"
#include "platform/core/UserDefaults.h"

RECORD(ZQReadBook, .database = ZQDatabaseManager::getUsingDBHelper, .like = &ZQEBook::staticMetaObject)

namespace {
QVariantMap columnsOf(const ZQEBook& book) {
    QVariantMap columns;
    // The properties are those of ZQEBook, so what ZQReadBook adds never reaches the row.
    for (const QString& name : ownProperties(ZQEBook::staticMetaObject))
        columns[name] = book.valueForKey(name);
    return columns;
}
}

Ref<ZQReadBook> ZQReadBook::readBookWithEBook(const ZQEBook& book) {
    const auto copy = make<ZQReadBook>();
    copy->savedColumns = columnsOf(book);
    for (const auto [name, value] : copy->savedColumns.asKeyValueRange())
        copy->setValueForKey(value, name);
    return copy;
}

void ZQReadBook::saveToShelf() {
    const auto write = [this] {
        const auto row = ZQDatabaseManager::getModelWithModelId<ZQEBook>(_id);
        // Without a row there is nothing to write, which counts as success, so no retry is set up.
        if (!row) return true;
        // Only the time read since the last save is added. With 100 at the start, 160 now and a
        // row that was set to 0 meanwhile, the row gets 0 + (160 - 100) = 60.
        const double unsentTime =
            row->readInterval + (readInterval - savedColumns.value("readInterval").toDouble());
        const QVariantMap columns = columnsOf(*this);
        for (const auto [name, value] : columns.asKeyValueRange()) {
            if (value != savedColumns.value(name)) row->setValueForKey(value, name);
        }
        // This must follow the loop, which may have put the copy's own total into the row.
        row->readInterval = unsentTime;
        if (!ZQDatabaseManager::updateModelWithModelObject(*row)) return false;
        // Set only after a successful write, so that after a failure the same differences are
        // found again.
        savedColumns = columns;
        return true;
    };
    // The lambda holds a Ref because `write` has captured a bare `this`, which must live until the
    // retry.
    if (!write()) writeWhenThereIsRoom(this, [self = Ref(this), write] { return write(); });
}

double ZQReadBook::readProgressOpTime() const {
    // With 100.7 known here and 100 stored, the answer is 100.7; once another copy has stored 105,
    // it is 105.
    return std::max(knownOpTime, double(UserDefaults::standard().integer(readProgressOpTimeKey())));
}

void ZQReadBook::setReadProgressOpTime(double time) {
    if (time == knownOpTime) return;
    knownOpTime = time;
    UserDefaults::standard().set(readProgressOpTimeKey(), qint64(time));
}

QString ZQReadBook::readProgressOpTimeKey() const {
    return Owner::key(bookId + '-' + QString::number(downloadTime, 'f', 6));
}

#include "moc_ZQReadBook.cpp"
