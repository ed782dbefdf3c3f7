/*
 * Decides whether a book that belongs to a reading plan may be read, and sells it when the plan
 * has ended. The check looks for the book's training, then weighs full authority, ownership, loan
 * and the plan's end. A refusal for an ended plan leads to the offer, from there to the purchase,
 * and on success to the plan's update and the caller's refresh.
 */
#include "app/Links/UserPages.h"
#include "app/Services/Reading/ZQReaderBookHandler.h"

#include "app/Common/UserInfo.h"
#include "app/Services/Library/Cloud/ZQBSCloudBookHelper.h"
#include "app/Services/Library/Cloud/ZQCloudBooksManager.h"
#include "app/Services/Library/ZQShelfInterface.h"
#include "app/Services/Plans/ZQReaderPlanManager.h"
#include "app/Services/Purchases/IapManager.h"
#include "app/Services/Reading/EndedPlanOffer.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Category/UIAlertViewExtension.h"

namespace {
constexpr int fromReadingPlan = 5; // where a purchase is made
constexpr int purchaseDone = 1;
enum PurchaseError { OwnedAlready = 4, OffSale = 6, TooFewBells = 7 };

ZQReaderPlanManager& planManager() { return ZQReaderPlanManager::sharedReaderPlanManager(); }

// A serial is bought as a single product, other books as a list of one; both end in a map with a
// code.
AsyncTask<QVariantMap> buy(const ZQEBook& book) {
    const auto product = EndedPlanOffer::productOf({book.bookId, book.cover, book.name, book.author});
    if (book.type == ZQEBook::WholeSerial || book.type == ZQEBook::SerialByChapter)
        return IapManager::defaultIapManager().buyOriginalNovelWithProduct(product, {}, fromReadingPlan);
    return IapManager::defaultIapManager().buyBookWithProduct({product}, {}, fromReadingPlan);
}
}

// Returns at once, while the offer may still be on screen. A purchase doesn't resume the opening;
// the caller learns of it through refresh.
bool ZQReaderBookHandler::verifyReadPlanBook(const Ref<ZQEBook>& book, const RefreshHandler& refresh) {
    const PlanRight right = verifyIsReadPlanBookExpired(*book);
    if (right == PlanHasEnded) offerPurchase(book, refresh);
    if (right == PlanNotBought) ZQHUD::alertWithMessage("请先购买读书计划，再来阅读吧！");
    return right == MayRead;
}

// A training that is found only in the database counts as outside the user's plans, so it can end
// in PlanNotBought. A book with no training at all is not held back here.
ZQReaderBookHandler::PlanRight ZQReaderBookHandler::verifyIsReadPlanBookExpired(ZQEBook& book) {
    if (const auto training = planManager().getTrainingProgress(book.bookId))
        return rightInTraining(book, *training, true);
    const auto stored = planManager().searchDBTraining(book.bookId);
    return stored ? rightInTraining(book, *stored, false) : MayRead;
}

ZQReaderBookHandler::PlanRight ZQReaderBookHandler::rightInTraining(ZQEBook& book,
                                                                    const ZQTrainingReadProgress& training,
                                                                    bool isInUsersPlans) {
    // The loan is asked last because that check may write to the shelf; full authority or a
    // purchase spares it.
    if (training.hasFullAuthority == 1 || isHaveBuyBook(book) || isBrrowValid(book, &training))
        return MayRead;
    if (!isInUsersPlans) return PlanNotBought;
    // A plan that has ended still lets a Trial book be read; a book of another type gives
    // PlanHasEnded.
    return training.hasEnded() && book.type != ZQEBook::Trial ? PlanHasEnded : MayRead;
}

// An entry in the cloud is not enough: one marked NoLongerOwned stays in the list but gives no
// right.
bool ZQReaderBookHandler::isHaveBuyBook(const ZQEBook& book) {
    const auto held = ZQCloudBooksManager::cloudBookWithBookId(book.bookId);
    return held && held->relationType != ZQCloudBook::NoLongerOwned;
}

// A loan counts if the book is of the Borrowed type, or if its plan has ended and both loan fields
// are above 0. The training may be null, and then only the type counts.
bool ZQReaderBookHandler::isBrrowValid(ZQEBook& book, const ZQTrainingReadProgress* training) {
    const bool isLentAfterPlan =
        training && training->hasEnded() && book.borrowDuration > 0 && book.borrowCreateTime > 0;
    if ((book.type != ZQEBook::Borrowed && !isLentAfterPlan) || book.borrowExpired) return false;
    if (!ZQBSCloudBookHelper::isBorrowExpiredWithCreateDate(book.borrowCreateTime, book.borrowDuration))
        return true;
    // Once noted, the expiry is final for this row: later calls return false before they compare
    // any dates.
    book.borrowExpired = 1;
    ZQShelfInterface::updateLocalEBook(book);
    return false;
}

void ZQReaderBookHandler::offerPurchase(const Ref<ZQEBook>& book, const RefreshHandler& refresh) {
    // The handler is made for one opening, so the block holds a reference that keeps it alive
    // until the user answers. The training is looked up again then, and if it is gone nothing is
    // bought.
    EndedPlanOffer::show([self = Ref(this), book, refresh] {
        if (const auto training = planManager().getTrainingProgress(book->bookId))
            self->rebuyReadPlanBook(*book, planManager().getReadingProgress(training->planId), refresh);
    });
}

void ZQReaderBookHandler::rebuyReadPlanBook(const ZQEBook& book, const Ref<ZQReadPlanProgress>& plan,
                                            const RefreshHandler& refresh) {
    if (UserInfo::sharedInstance().token.isEmpty()) {
        ZQHUD::alertWithMessage("请登录后购买");
        return;
    }
    // Shared by a fresh purchase and by one that turns out to be owned already. Without a plan
    // only the refresh runs.
    const auto takeAsOwned = [plan, refresh] {
        if (plan) {
            plan->status = 1;
            planManager().updateReadPlanProgress(*plan);
        }
        if (refresh) refresh(true);
    };
    ZQHUD::loadingWithMessage("交易请求中，请不要退出应用");
    buy(book).continueWith(nullptr, [self = Ref(this), takeAsOwned](const AsyncTask<QVariantMap>& purchase) {
        ZQHUD::hideHUDWithAnimated(true);
        if (purchase.error()) return self->purchaseFailed(purchase.error(), takeAsOwned);
        // An answer without an error is not yet a purchase; with another code the plan stays
        // unchanged.
        if (purchase.result().value("code").toInt() != purchaseDone) return;
        EndedPlanOffer::reloadCloudShelf();
        // The cloud shelf reloads at once, but the plan and the caller are updated only when this
        // alert is answered.
        setAlertBlock(showWithTitle("提示", "支付成功，刷新看看").get(),
                      [takeAsOwned](UIAlertView*, int) { takeAsOwned(); });
    });
}

void ZQReaderBookHandler::purchaseFailed(const Error& error, const std::function<void()>& takeAsOwned) {
    switch (error.code) {
    case TooFewBells:
        return presentRechargePage(currentViewController.get());
    case OffSale:
        showWithTitle("提示", "抱歉，该图书已经下架，您不能购买。");
        return;
    // To the user this is a success, so it takes the same path as a purchase, without the alert.
    case OwnedAlready:
        EndedPlanOffer::reloadCloudShelf();
        return takeAsOwned();
    default:
        ZQHUD::alertWithMessage(error.message);
    }
}
