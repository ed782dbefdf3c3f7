/*
 * Checks a paging business object: which requests it stops or replaces, when its cursor moves, and
 * what becomes of answers that come too late. The fixture listens as a page would: willStartOver
 * empties the shown rows, modelChanged adds the new ones, and contentIsOutdated is counted. Most
 * tests complete their requests by hand and so choose the order in which answers arrive. The last
 * one checks changes that are shown before the server has agreed.
 */
#include "app/ZQFramework/Business/ZQBusiness.h"

#include "app/ZQFramework/Business/Sending.h"
#include "standin/StandIn.h"
#include "tests/app/support/AppTest.h"

namespace {
struct Business : AppTest {
    using Numbers = QList<int>;
    using Request = AsyncTask<Numbers>;

    Business() {
        signIn("first");
        QObject::connect(business.get(), &ZQSupportPagingBusiness::willStartOver, [this] { shown.clear(); });
        QObject::connect(business.get(), &ZQBusiness::modelChanged,
                         [this] { shown += business->model().value<Numbers>(); });
        QObject::connect(business.get(), &ZQBusiness::contentIsOutdated, [this] { ++reloads; });
    }

    static void signIn(const QString& token) { ZQNetworkParam::setCommonParameter(token, "token"); }
    // Asks for a page and returns the request, which the caller completes or fails. Two rows mean
    // that there is more, and the last row is the next cursor: {1, 2} leads to cursor 2, {3} ends
    // the list.
    Request loadPage(const QVariant& cursor) {
        const Request request;
        business->loadPage(cursor, request, [](const Numbers& rows) {
            return ListPart::byCursor(rows, rows.size() == 2, rows.isEmpty() ? QVariant() : rows.last());
        });
        return request;
    }

    Ref<ZQSupportPagingBusiness> business = make<ZQSupportPagingBusiness>();
    Numbers shown;
    int reloads = 0;
    const Error refusal{"ZQAPI", 7, "不行"};
};
}

TEST_F(Business, StopsItsRequestsWhenItGoes) {
    // Long enough that the requests are still running when the business goes.
    seller.server.delay = 60;
    const auto request = ZQAPI::get<QString>("block").then(nullptr, [](const QString& text) { return text; });
    const auto own = business->ask(request);
    const auto elsewhere = ZQAPI::get<ZQ50Request>("block", {}, "elsewhere");
    // This request did not go through ask; its identifier alone ties it to the business.
    business->setLastAsyncOperationID(elsewhere.requestIdentifer());
    // Gives up the fixture's reference, and with it the business.
    business = nullptr;
    EXPECT_TRUE(ended(own).isCancelled());
    EXPECT_EQ(ended(request).error().code, URLError::Cancelled);
    EXPECT_EQ(ended(elsewhere).error().code, URLError::Cancelled);
}

TEST_F(Business, ANewerQuestionReplacesOnlyThatOfItsTopic) {
    Request older, newer, other;
    const auto tasks = {business->ask(older, "search"), business->ask(other), business->ask(newer, "search")};
    // The older search completes last, and its task still must not succeed, because the newer one
    // took over its topic. The request without a topic is not touched.
    for (Request request : {newer, other, older})
        request.complete({1});
    QList<bool> answered;
    for (const Request& task : tasks)
        answered << task.succeeded();
    EXPECT_EQ(answered, (QList{false, true, true}));
}

TEST_F(Business, TheCursorMovesOnlyOnSuccess) {
    loadPage({}).complete({1, 2});
    // A failure leaves begin at 2 and keeps the cursor that was asked for, so that failedCursor
    // can repeat the same page.
    loadPage(business->begin()).fail(refusal);
    EXPECT_EQ(business->error(), refusal);
    EXPECT_EQ(business->begin(), 2);
    loadPage(business->failedCursor()).complete({3});
    EXPECT_EQ(shown, (Numbers{1, 2, 3}));
    EXPECT_FALSE(business->error());
    EXPECT_FALSE(business->hasMoreData());
}

TEST_F(Business, StartingOverDropsThePagesOfTheOldList) {
    loadPage({}).complete({1, 2});
    // Both pages at cursor 2 continue the old list, although one was asked for before the restart
    // and the other after it. Neither may be added to the rows 7 and 8.
    Request before = loadPage(2), restart = loadPage({}), after = loadPage(2);
    restart.complete({7, 8});
    before.complete({3, 4});
    after.complete({3, 4});
    EXPECT_EQ(shown, (Numbers{7, 8}));
    EXPECT_EQ(business->begin(), 8);
    // An empty first page still clears what was shown, and is told as an error of its own.
    loadPage({}).complete({});
    EXPECT_EQ(shown, Numbers());
    EXPECT_EQ(business->error().code, ZQBusiness::emptyResult);
}

TEST_F(Business, CountsPagesOrRows) {
    // From cursor 4 with three rows, counting pages gives 4 + 1 = 5 and counting rows gives 4 + 3
    // = 7.
    for (const auto& [part, next] : {std::pair(ListPart::byNumber(Numbers{1, 2, 3}, true), 5),
                                     {ListPart::byOffset(Numbers{1, 2, 3}, true), 7}}) {
        business->loadPage(4, Request::withValue({}), [&](const Numbers&) { return part; });
        EXPECT_EQ(business->begin(), next);
    }
}

TEST_F(Business, NothingOfAnEarlierUserIsShownOrContinued) {
    loadPage({}).complete({1, 2});
    Request running = loadPage(2);
    // Another token means another user. Neither the page under way nor one that continues from the
    // old cursor is shown, and the page is told twice to reload.
    signIn("second");
    running.complete({3, 4});
    loadPage(2).complete({5, 6});
    EXPECT_EQ(shown, (Numbers{1, 2}));
    EXPECT_EQ(reloads, 2);

    signIn(""); // before the first guest is known
    running = loadPage({});
    // Going from no token to a first one is not a change of user, so the running answer is kept.
    signIn("guest");
    running.complete({9});
    EXPECT_EQ(shown, Numbers{9});
}

TEST_F(Business, AChangeShownAheadIsSentOnceAndTakenBackWhenRefused) {
    QList<Request> sent;
    // Sets both properties at once and then sends the request made by the callback.
    const auto change = [&](bool hasMore) {
        return changeAhead(*business, {{"hasMoreData", hasMore}, {"begin", 1}},
                           [&] { return sent.emplaceBack(); });
    };
    change(true);
    // The first change is still under way, so this one is cancelled without being shown or sent.
    EXPECT_TRUE(change(false).isCancelled());
    EXPECT_TRUE(business->hasMoreData());
    ASSERT_EQ(sent.size(), 1);
    // Changed again since, so the refusal takes back hasMoreData alone and leaves begin at 5.
    business->setBegin(5);
    sent[0].fail(refusal);
    EXPECT_FALSE(business->hasMoreData());
    EXPECT_EQ(business->begin(), 5); // newer than the change

    change(true);
    sent.last().complete({});
    EXPECT_TRUE(business->hasMoreData());
}
