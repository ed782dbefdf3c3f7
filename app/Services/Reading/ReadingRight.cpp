/*
 * Joins the rights from plan, loan and membership into one answer. mayRead decides at once from
 * stored data, askAgain brings that data up to date within a time limit, and tellWhyNot hands a
 * refused book to the offer that fits. Callers ask in that order, and a cancelled task tells them
 * not to open anything.
 */
#include "app/Services/Reading/ReadingRight.h"

#include "app/Common/UserInfo.h"
#include "app/Services/Library/Cloud/Loans.h"
#include "app/Services/Library/Cloud/ZQCloudBooksManager.h"
#include "app/Services/Library/Monthly/MonthlyChannelRecord.h"
#include "app/Services/Library/Notifications.h"
#include "app/Services/Library/ZQShelfInterface.h"
#include "app/Services/Plans/ZQReaderPlanManager.h"
#include "app/Services/Reading/LoanRenewal.h"
#include "app/Services/Reading/MonthlyRight.h"
#include "app/Services/Reading/PlanRight.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/network/Reachability.h"
#include "platform/ui/UINavigationController.h"
#include "platform/ui/input/ByHand.h"

namespace {
// Bounds the wait for all the questions together, not for each.
constexpr double longestWait = 4;

// Whoever waits goes on with what the phone knows then.
AsyncTask<> endOfAll(const QList<AsyncTask<>>& questions) {
    AsyncTask<> end = AsyncTask<>::withValue({});
    for (const AsyncTask<>& question : questions)
        end = end.then(nullptr, [question](Nothing) {
            return question.continueWithError(nullptr,
                                              [](const auto&) { return AsyncTask<>::withValue({}); });
        });
    return end;
}
}

// What a plan gives needs no membership, and no loan. What it gives no more, a membership may.
bool ReadingRight::mayRead(const ZQEBook& book) {
    const PlanRight::Verdict inPlan = PlanRight::verdictFor(book);
    if (inPlan == PlanRight::MayRead) return true;
    if (inPlan != PlanRight::InNoPlan && book.monthlyPaymentType == 0) return false;
    return !book.isExpiredLoan() && MonthlyRight::verdictFor(book) == MonthlyRight::Granted;
}

AsyncTask<Ref<ZQEBook>> ReadingRight::askAgain(const QString& bookId) {
    using Book = AsyncTask<Ref<ZQEBook>>;
    // Signed out or offline there is nobody to ask, so the shelf's row comes back without a wait.
    if (UserInfo::sharedInstance().token.isEmpty() || !Reachability::shared().isReachable())
        return Book::withValue(ZQShelfInterface::eBookFromShelf(bookId));
    const QPointer stack = ZQRoute::route().navigationController();
    const QPointer page = stack ? stack->topViewController() : nullptr;
    const ByHand byHand(false);
    AsyncTask<> answer = AsyncTask<>::delay(longestWait);
    answer.follow(
        endOfAll({ZQCloudBooksManager::sharedManager().updateCloudBooks(), loadLoans().withoutValue(),
                  MonthlyChannelRecord::shareInstance().loadGetUserChannelBookListJSON(),
                  ZQReaderPlanManager::sharedReaderPlanManager().syncReaderPlan()}));
    return answer.then(nullptr, [=](Nothing) {
        // Posted even if the user has moved on, since the answers may have changed other books
        // too.
        NotificationCenter::shared().post(BookShelfRefresh);
        const bool isAwaited = !stack || stack->topViewController() == page;
        return isAwaited ? Book::withValue(ZQShelfInterface::eBookFromShelf(bookId)) : Book::cancelled();
    });
}

AsyncTask<Ref<ZQEBook>> ReadingRight::tellWhyNot(const Ref<ZQEBook>& book, UIViewController* page) {
    using Book = AsyncTask<Ref<ZQEBook>>;
    // The expired loan comes first, as renewing it is the direct way back to the book. A renewal
    // that was paid for now ends cancelled; one that had run on all along gives the book's fresh
    // row, if there is one.
    if (book->isExpiredLoan())
        return offerRenewal(IapManager::productWithEBook(*book), page)
            .then(nullptr, [id = book->bookId](const IapManager::Purchase& renewal) {
                const auto now = ranOn(renewal) ? ZQShelfInterface::eBookFromShelf(id) : nullptr;
                return now ? Book::withValue(now) : Book::cancelled();
            });
    if (PlanRight::verdictFor(*book) != PlanRight::InNoPlan)
        PlanRight::tellWhyNot(book, page);
    else
        MonthlyRight::tellWhyNot(book, page);
    // The offers go on by themselves, and the caller must not open the book meanwhile.
    return Book::cancelled();
}
