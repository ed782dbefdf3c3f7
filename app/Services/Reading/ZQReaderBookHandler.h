#pragma once

#include "app/ZQFramework/Store/Records/ZQEBook.h"
#include "platform/core/Error.h"
#include "platform/ui/UIViewController.h"

class ZQReadPlanProgress;
class ZQTrainingReadProgress;

// Every way into a book: checks that it may be read, closes a reader that is open, finds the book's file and
// shows its reader. One for each opening:
//     make<ZQReaderBookHandler>()->openBookWithEBook(book, this);
class ZQReaderBookHandler : public Object {
    Q_OBJECT
public:
    using DismissHandler = std::function<void()>;     // the reader has closed
    using RefreshHandler = std::function<void(bool)>; // the book of a plan has been bought

    // `from` is a ZQBaseReaderViewController::Source.
    void openBookWithEBook(const Ref<ZQEBook>& book, UIViewController* page,
                           const DismissHandler& dismissHandler = {}, int from = 0,
                           const RefreshHandler& refresh = {});

    // Books of reading plans.
    enum PlanRight { MayRead, PlanHasEnded, PlanNotBought };
    bool verifyReadPlanBook(const Ref<ZQEBook>& book, const RefreshHandler& refresh); // says why not
    static PlanRight verifyIsReadPlanBookExpired(ZQEBook& book);
    static PlanRight rightInTraining(ZQEBook& book, const ZQTrainingReadProgress& training,
                                     bool isInUsersPlans);
    static bool isHaveBuyBook(const ZQEBook& book);
    static bool isBrrowValid(ZQEBook& book, const ZQTrainingReadProgress* training); // notes an expiry
    void rebuyReadPlanBook(const ZQEBook& book, const Ref<ZQReadPlanProgress>& plan,
                           const RefreshHandler& refresh);

private:
    void offerPurchase(const Ref<ZQEBook>& book, const RefreshHandler& refresh);
    void purchaseFailed(const Error& error, const std::function<void()>& takeAsOwned);

    Ref<UIViewController> currentViewController;
};
