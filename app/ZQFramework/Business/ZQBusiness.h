#pragma once

#include "app/ZQFramework/Network/ZQAPI.h"

// What a screen knows and asks the servers for. What it sends to them goes through Sending.h.
class ZQBusiness : public Actor {
    Q_OBJECT
    OBSERVED(QVariant, model, setModel)
    OBSERVED(Error, error, setError)
public:
    static constexpr int emptyResult = 2; // the code of an answer that holds nothing
    static Error emptyError() { return {URLError::domain, emptyResult}; }

    ~ZQBusiness() override;

    // Makes a request the business's own: ask(ZQ50API::fetchTagList()).then(this, …). It is stopped when the
    // business goes, and by a newer question of its topic. The task is then cancelled, as it is when the
    // answer is for an earlier user.
    template <typename T>
    AsyncTask<T> ask(const AsyncTask<T>& request, const QString& topic = {}) {
        return withValueOf(request, own(request.withoutValue(), topic));
    }
    // The same for what fills the page: its failure becomes the error, its success clears that.
    template <typename T>
    AsyncTask<T> askForContent(const AsyncTask<T>& request) {
        return withValueOf(request, ownContent(request.withoutValue(), {}));
    }
    QVariant failedCursor() const { return cursorOfFailure; } // null unless a later page of a list has failed
    Q_SIGNAL void contentIsOutdated();                        // it was an earlier user's; the page loads anew

    template <typename T>
    auto loadWithParam(const Ref<ZQNetworkParam>& param) {
        return ask(ZQAPI::loadWithParam<T>(param));
    }
    template <typename T>
    auto postWithParam(const Ref<ZQNetworkParam>& param) {
        return ask(ZQAPI::postWithParam<T>(param));
    }
    void cancel(const QString& identifier) { ZQAPI::cancelWithIdentifier(identifier); }
    void stopAsking(const QString& topic);

    // For a request of which only the identifier is known.
    QString lastAsyncOperationID() const { return lastIdentifier; }
    void setLastAsyncOperationID(const QString& identifier);

protected:
    AsyncTask<> ownContent(const AsyncTask<>& request, const QVariant& cursor);

private:
    struct Question {
        QString topic;
        AsyncTask<> request;
        AsyncTask<> outcome;
    };

    template <typename T>
    static AsyncTask<T> withValueOf(const AsyncTask<T>& request, const AsyncTask<>& outcome) {
        AsyncTask<T> task = outcome.then(nullptr, [request](Nothing) { return request.result(); });
        task.setRequestIdentifer(request.requestIdentifer());
        return task;
    }
    AsyncTask<> own(const AsyncTask<>& request, const QString& topic);
    static void drop(Question question);

    QList<Question> questions;
    QVariant cursorOfFailure;
    QSet<QString> identifiers;
    QString lastIdentifier;
};

// What one answer adds to a list, and where the next page starts. The rows are a QList of any kind.
struct ListPart {
    // The cursor counts the pages that are there, or the rows; the first page's, toInt(), is 0.
    template <typename Rows>
    static ListPart byNumber(const Rows& rows, bool hasMore) {
        return {QVariant::fromValue(rows), rows.isEmpty(), hasMore, 1, {}};
    }
    template <typename Rows>
    static ListPart byOffset(const Rows& rows, bool hasMore) {
        return {QVariant::fromValue(rows), rows.isEmpty(), hasMore, rows.size(), {}};
    }
    // The cursor comes from the answer, such as the id of its last row. Without one the list ends.
    template <typename Rows>
    static ListPart byCursor(const Rows& rows, bool hasMore, const QVariant& next) {
        return {QVariant::fromValue(rows), rows.isEmpty(), hasMore && !next.isNull(), 0, next};
    }

    QVariant rows;
    bool isEmpty = true;
    bool hasMore = false;
    qint64 step = 0;
    QVariant next;
};

// For lists that load page by page. The model holds the rows of the page that came last.
class ZQSupportPagingBusiness : public ZQBusiness {
    Q_OBJECT
    OBSERVED(bool, hasMoreData, setHasMoreData)
    OBSERVED(QVariant, begin, setBegin) // the cursor of the next page; it moves only on success
public:
    bool promptsWhenEmpty = true; // an empty first page gives the error emptyResult

    // Takes the request for the page at a cursor; without one the list starts over. read(answer) makes a
    // ListPart. It runs only for an answer that counts, so it may set more, such as a header.
    template <typename T, typename Read>
    AsyncTask<> loadPage(const QVariant& cursor, const AsyncTask<T>& request, Read read) {
        return takePage(cursor, request.withoutValue(), [=]() mutable { return read(request.result()); });
    }
    Q_SIGNAL void willStartOver(); // the rows that come next replace all others

private:
    AsyncTask<> takePage(const QVariant& cursor, const AsyncTask<>& request, std::function<ListPart()> read);
    void show(const QVariant& cursor, const ListPart& part);

    AsyncTask<> firstPage = AsyncTask<>::cancelled();
    QString listsUser;
};

// For screens with a header of its own.
class ZQSupportHeaderBusiness : public ZQBusiness {
    Q_OBJECT
    OBSERVED(QVariant, headerModel, setHeaderModel)
};

class ZQSupportPagingAndHeaderBusiness : public ZQSupportPagingBusiness {
    Q_OBJECT
    OBSERVED(QVariant, headerModel, setHeaderModel)
public:
    ZQSupportPagingAndHeaderBusiness() { promptsWhenEmpty = false; }
};
