/*
 * Ties requests to the life of a business and turns their ends into outcomes for its page. own()
 * pairs each request with a separate outcome task and keeps both in questions; ownContent() adds
 * the error and the failed cursor, and takePage() and show() put paging on top. The user's token,
 * taken when a request is taken over, decides later whether a successful answer still counts.
 */
#include "app/ZQFramework/Business/ZQBusiness.h"

#include "app/ZQFramework/Business/Sending.h"
#include "platform/core/Log.h"

using Sending::isEarlierUser;

namespace {
// A stop can show as a cancelled task or as a failure with the URL error Cancelled. Both count, so
// that neither reaches the page as an error.
bool wasStopped(const AsyncTask<>& request) {
    const Error error = request.error();
    return request.isCancelled() || (error.domain == URLError::domain && error.code == URLError::Cancelled);
}
}

ZQBusiness::~ZQBusiness() {
    LogVerbose("%1(%2)", className(), static_cast<const void*>(this));
    for (const QString& identifier : identifiers)
        cancel(identifier);
    for (const Question& question : std::exchange(questions, {})) {
        question.request.stop();
        // Not at once: continuations would still find this business, and its page, half destroyed.
        mainQueue(nullptr, [question] { drop(question); });
    }
}

void ZQBusiness::setLastAsyncOperationID(const QString& identifier) {
    lastIdentifier = identifier;
    if (!identifier.isNull()) identifiers << identifier;
}

void ZQBusiness::drop(Question question) {
    question.outcome.cancel();
    question.request.stop();
}

void ZQBusiness::stopAsking(const QString& topic) {
    const auto found = std::ranges::find(questions, topic, &Question::topic);
    // Questions without a topic never replace one another and may run side by side.
    if (topic.isNull() || found == questions.end()) return;
    drop(questions.takeAt(found - questions.begin()));
}

AsyncTask<> ZQBusiness::own(const AsyncTask<>& request, const QString& topic) {
    stopAsking(topic);
    AsyncTask<> outcome;
    outcome.onStop([request] { request.stop(); });
    questions << Question{topic, request, outcome};
    request.continueWith(
        this, [this, outcome, user = ZQNetworkParam::token()](const AsyncTask<>& ended) mutable {
            // Found by outcome, not by topic: a newer question of the same topic may be in the
            // list by now.
            questions.removeIf([&](const Question& question) { return question.outcome == outcome; });
            if (wasStopped(ended) || (ended.succeeded() && isEarlierUser(user)))
                outcome.cancel();
            else // a failure is now the page's matter
                ended.succeeded() ? outcome.complete() : outcome.fail(ended.takeError());
        });
    return outcome;
}

AsyncTask<> ZQBusiness::ownContent(const AsyncTask<>& request, const QVariant& cursor) {
    return own(request, "content").continueWith(this, [=, this](const AsyncTask<>& outcome) {
        if (!outcome.isCancelled()) {
            cursorOfFailure = outcome.error() ? cursor : QVariant();
            // After a success there is no error to take, so this also clears an earlier one.
            setError(outcome.takeError());
        } else if (request.succeeded())
            emit contentIsOutdated();
        return outcome;
    });
}

AsyncTask<> ZQSupportPagingBusiness::takePage(const QVariant& cursor, const AsyncTask<>& request,
                                              std::function<ListPart()> read) {
    // A later page is refused while the first is still loading, or when the rows shown are an
    // earlier user's. The caller then gets the first page's task.
    if (!cursor.isNull() && (!firstPage.isCompleted() || isEarlierUser(listsUser))) {
        request.stop(); // its cursor belongs to a list that is on its way out
        if (firstPage.isCompleted()) emit contentIsOutdated();
        return firstPage;
    }
    const auto task = ownContent(request, cursor).then(this, [=, this](Nothing) { show(cursor, read()); });
    if (cursor.isNull()) firstPage = task;
    return task;
}

void ZQSupportPagingBusiness::show(const QVariant& cursor, const ListPart& part) {
    listsUser = ZQNetworkParam::token();
    if (cursor.isNull()) emit willStartOver();
    setModel(part.rows);
    // A null cursor counts as 0: byNumber moves on to 1, while byOffset with 20 rows at cursor 40
    // moves on to 60.
    setBegin(part.next.isNull() ? QVariant(cursor.toLongLong() + part.step) : part.next);
    setHasMoreData(part.hasMore);
    if (cursor.isNull() && part.isEmpty && promptsWhenEmpty) setError(emptyError());
}

#include "moc_ZQBusiness.cpp"
