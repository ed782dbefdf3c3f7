#pragma once

#include <QString>

class ZQEBook;

// Keeps reading positions and marks in step with the cloud. So far it knows which books take part, and the
// times that go with them; it talks to no server yet.
class ZQSyncManager {
public:
    static ZQSyncManager& sharedManager();

    bool canSyncForBook(const ZQEBook& book) const; // a whole book of the store that is the user's

    // In seconds since 1970; the earliest one is kept. 0: not known.
    void saveStartReadTime(qint64 time, const QString& bookId);
    qint64 startReadTimeForBook(const QString& bookId) const;

    void resetSyncVersionTimeForBook(const QString& bookId);
};
