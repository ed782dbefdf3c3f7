/*
 * Makes a read book from a ZQEBook by copying its properties by name, and keeps the time of its
 * last progress operation in the user defaults. That time is cached in knownOpTime, where 0 means
 * that it must still be looked up.
 */
#include "app/Reader/ZQReadBook.h"

#include "app/ZQFramework/Store/ZQDatabaseManager.h"
#include "platform/core/Properties.h"
#include "platform/core/UserDefaults.h"

RECORD(ZQReadBook, .database = ZQDatabaseManager::getUsingDBHelper, .like = &ZQEBook::staticMetaObject)

Ref<ZQReadBook> ZQReadBook::readBookWithEBook(const ZQEBook& book) {
    const auto copy = make<ZQReadBook>();
    for (const QString& name : ownProperties(ZQEBook::staticMetaObject))
        copy->setValueForKey(book.valueForKey(name), name);
    return copy;
}

double ZQReadBook::readProgressOpTime() const {
    if (knownOpTime == 0) knownOpTime = double(UserDefaults::standard().integer(readProgressOpTimeKey()));
    return knownOpTime;
}

void ZQReadBook::setReadProgressOpTime(double time) {
    if (time == knownOpTime) return;
    knownOpTime = time;
    // The store takes a whole number, so 12.7 is read back as 12 by a new object.
    UserDefaults::standard().set(readProgressOpTimeKey(), qint64(time));
}

// The download time is part of the key, so another download of the same book has its own entry: id
// "7" and time 12.5 give "7-12.500000".
QString ZQReadBook::readProgressOpTimeKey() const {
    return bookId + '-' + QString::number(downloadTime, 'f', 6);
}

#include "moc_ZQReadBook.cpp"
