/*
 * Judges a book by the reading plan that contains it. The training progress comes from the plan
 * manager, or else from the database, where it may belong to another user. verdictInTraining
 * weighs it against purchases and loans, and the other questions build on the same data. A
 * purchase made from tellWhyNot grants full authority and sets the plan running again, which
 * changes later verdicts.
 */
#include "app/Services/Reading/PlanRight.h"

#include "app/Common/UserInfo.h"
#include "app/Services/Library/Cloud/ZQCloudBooksManager.h"
#include "app/Services/Plans/ZQReaderPlanManager.h"
#include "app/Services/Purchases/IapManager.h"
#include "app/Services/Reading/EndedPlanOffer.h"
#include "app/ZQ50UI/Popup/Asking.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "platform/core/network/Reachability.h"

namespace {
ZQReaderPlanManager& planManager() { return ZQReaderPlanManager::sharedReaderPlanManager(); }

// Also of a book that was lent before its plan came, and may be read on when that has ended.
bool isValidLoan(const ZQEBook& book, const ZQTrainingReadProgress& training) {
    const bool isLentAfterPlan = training.hasEnded() && book.borrowDuration > 0 && book.borrowCreateTime > 0;
    return (book.holding().right == Holding::Loan || isLentAfterPlan) && !book.borrowExpired &&
           !book.isLoanOver();
}

// The authority is granted first and holds even when no training or plan is found. With a plan,
// its status goes back to Running and is stored.
void takeAsOwned(const QString& bookId) {
    planManager().grantFullAuthority(bookId);
    const auto training = planManager().getTrainingProgress(bookId);
    const auto plan = training ? planManager().getReadingProgress(training->planId) : nullptr;
    if (!plan) return;
    plan->status = ZQReadPlanProgress::Running;
    planManager().updateReadPlanProgress(*plan);
}

void buyBookOfEndedPlan(const Ref<ZQEBook>& book, const QPointer<UIViewController>& page) {
    if (UserInfo::sharedInstance().token.isEmpty()) return void(ZQHUD::alertWithMessage("请登录后购买"));
    IapManager::defaultIapManager()
        .buyBookWithProduct({IapManager::productWithEBook(*book)}, {}, page)
        .continueWith(nullptr, [id = book->bookId](const IapManager::Result& purchase) {
            // Owned arrives as an error, but for the user it is as good as a purchase; he gets the
            // book at once, without the message about a payment.
            const bool wasOwned = purchase.takeError().code == IapManager::Owned;
            if (!purchase.succeeded() && !wasOwned) return IapManager::tellRefusal(purchase.takeError());
            EndedPlanOffer::reloadCloudShelf();
            if (wasOwned) return takeAsOwned(id);
            askInAlert(nullptr, "提示", "支付成功，刷新看看", {{"确定", [id] { takeAsOwned(id); }}});
        });
}
}

PlanRight::Verdict PlanRight::verdictFor(const ZQEBook& book) {
    if (const auto training = planManager().getTrainingProgress(book.bookId))
        return verdictInTraining(book, *training, true);
    const auto stored = planManager().searchDBTraining(book.bookId);
    // A stored training counts as the user's own plan just when its custId is his.
    return stored ? verdictInTraining(book, *stored, UserInfo::isMe(stored->custId)) : InNoPlan;
}

// Example: the plan has ended, the authority is 1 and the right is Membership. Then the authority
// doesn't count, and a whole book neither bought nor lent is PlanHasEnded; ReadingRight::mayRead
// can still turn to the membership.
PlanRight::Verdict PlanRight::verdictInTraining(const ZQEBook& book, const ZQTrainingReadProgress& training,
                                                bool isInUsersPlans) {
    // After the plan a member reads on by the membership.
    const bool isOnlyMembers = training.hasEnded() && book.holding().right == Holding::Membership;
    if ((training.hasFullAuthority == 1 && !isOnlyMembers) || isBought(book) || isValidLoan(book, training))
        return MayRead;
    // Whoever has it by the chapter buys those that are locked.
    if (!book.holding().isWhole()) return MayRead;
    // Asked before the end of the plan, so an ended plan of another user gives PlanNotBought.
    if (!isInUsersPlans) return PlanNotBought;
    return training.hasEnded() ? PlanHasEnded : MayRead;
}

// Loans and membership books are left out, since those have ends of their own.
bool PlanRight::isLeftBehind(const ZQEBook& book) {
    if (book.holding().right != Holding::Own || book.monthlyPaymentType != 0) return false;
    const Verdict verdict = verdictFor(book);
    return verdict == PlanHasEnded || verdict == PlanNotBought;
}

bool PlanRight::isBought(const ZQEBook& book) { return ZQCloudBooksManager::isBought(book.bookId); }

// Whether the plan still runs makes no difference here.
bool PlanRight::onlyLends(const ZQEBook& book) {
    const auto held = planManager().getTrainingProgress(book.bookId);
    const auto training = held ? held : planManager().searchDBTraining(book.bookId);
    return training && training->hasFullAuthority != 1 && !isBought(book);
}

// A training that is merely stored doesn't count, and without a network the sample has to do.
bool PlanRight::bringsWhole(const ZQEBook& book) {
    const auto training = book.isTrial() ? planManager().getTrainingProgress(book.bookId) : nullptr;
    return training && !training->hasEnded() && Reachability::shared().isReachable();
}

// Meant for a book that was refused: any verdict but PlanNotBought leads to the offer.
void PlanRight::tellWhyNot(const Ref<ZQEBook>& book, UIViewController* page) {
    if (verdictFor(*book) == PlanNotBought)
        return void(ZQHUD::alertWithMessage("请先购买读书计划，再来阅读吧！"));
    EndedPlanOffer::show([book, page = QPointer(page)] { buyBookOfEndedPlan(book, page); });
}
