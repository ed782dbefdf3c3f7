#pragma once

#include "app/ZQ50API/Shelf/CloudBooks.h"
#include "app/ZQFramework/Business/ZQBusiness.h"

using ZQCloudBooks = QList<Ref<ZQCloudBook>>;
QStringList idsOf(const ZQCloudBooks& books);

struct ZQCloudBooksGroup {
    QString categoryId;   // of its first book
    QString categoryName; // "已购", "试读" or "书友赠书"
    ZQCloudBooks books;
};

// The local copy of the list of books that the user holds at the seller's. It is emptied and fetched anew
// whenever the user changes, so it is made at the launch. Main thread only.
class ZQCloudBooksManager : public ZQBusiness {
    Q_OBJECT
    OBSERVED(ZQCloudBooks, cloudBooks, setCloudBooks) // those not hidden; empty until they are loaded
public:
    static ZQCloudBooksManager& sharedManager();

    // Fetches the changes. Who waits for an earlier fetch gets the outcome of this one.
    AsyncTask<> updateCloudBooks();
    void fetchAllBooks(); // also the unchanged, which the table lacks
    void cancelUpdateCloudBooks();
    bool isUpdating() const { return !update.isCompleted(); }
    const AsyncTask<>& latestUpdate() const { return update; }

    void loadDataFormDatabase();       // newest first
    void sortBooksByTime(bool byTime); // or by title
    void clearMemoryData() { setCloudBooks({}); }
    QList<ZQCloudBooksGroup> cloudBookGroups() const;
    AsyncTask<> setBooksHidden(const QStringList& bookIds) { return setHidden(bookIds, true); }
    AsyncTask<> setBooksUnHidden(const QStringList& bookIds) { return setHidden(bookIds, false); }

    // From the table, hidden books among them.
    static bool hasHiddenBooks();
    static ZQCloudBooks hiddenBooks();
    static ZQCloudBooks booksCanSendToOthers(); // newest first
    static ZQCloudBooks searchWithKeyword(const QString& keyword);
    static Ref<ZQCloudBook> cloudBookWithBookId(const QString& bookId);
    static bool isBought(const QString& bookId); // or received: more than a trial
    static bool isBookCanSendToOthers(const QString& bookId);
    static double lastUpdateTime(); // in seconds since 1970

private:
    ZQCloudBooksManager();
    void userLoginStateChanged();
    AsyncTask<> merge(const Ref<ZQCloudBookRequest>& answer, const AsyncTask<>& fetch);
    AsyncTask<> setHidden(const QStringList& bookIds, bool hides);

    AsyncTask<> update = AsyncTask<>::cancelled(); // for all who wait
    AsyncTask<> currentFetch = AsyncTask<>::cancelled();
};
