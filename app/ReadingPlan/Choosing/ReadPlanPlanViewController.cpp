/*
 * Shows one plan with its books and lets the user join, buy or enter it. The plan is either handed
 * over as model, and then shown without a request, or loaded by planId; both ways end in
 * updateBuyBtnStatusWithPlan(), which enables the button. A tap on the button leads through the
 * login if needed, then loads the plan afresh, gets the user into it and enters it. planId is used
 * for that even when a model was given, so the two have to belong to the same plan.
 */
#include "app/ReadingPlan/Choosing/ReadPlanPlanViewController.h"

#include "app/Common/UserInfo.h"
#include "app/Services/Plans/JoinedPlan.h"
#include "app/Services/Purchases/Notifications.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCell.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQFramework/Business/Sending.h"
#include "app/ZQFramework/Controller/ChildControllers.h"
#include "app/ZQFramework/Controller/Stacked.h"
#include "app/ZQFramework/Route/LoginPage.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"
#include "platform/core/NotificationCenter.h"
#include "platform/ui/UIButton.h"
#include "platform/ui/components/Collapsible.h"
#include "platform/ui/input/ByHand.h"

REGISTER_CLASS(ReadPlanPlanViewController)

Schemes ReadPlanPlanViewController::schemes() const {
    return {{"planId", {Scheme::Required, "NSNumber"}},
            {"planName", {Scheme::Required, "NSString"}},
            {"model", {Scheme::Optional, "PlanDetail"}},
            {"planCount", {Scheme::Optional, "NSNumber"}},
            {"fromType", {Scheme::Required, "NSUInteger"}}};
}

void ReadPlanPlanViewController::buildData() {
    // The base class knows the business only by the inherited pointer, so it is set before the
    // base's buildData() runs.
    business = planBusiness;
    ZQTableContentWithProxyViewController::buildData();
    proxy->estimatedHeight = 100;
    proxy->showsWholeLists = true;
    // The plan costs less by each of its books that the user buys.
    for (const QString& change : {BuyBookSuccessNotification, OfferOutdatedNotification})
        NotificationCenter::shared().addObserver(this, change, [this](const Notification&) {
            const ByHand byHand(false);
            planBusiness->getPlanDetailInfoWithPlanId(planId).then(
                this, [this](const Ref<PlanDetail>& plan) { updateBuyBtnStatusWithPlan(*plan); });
        });
}

void ReadPlanPlanViewController::buildUI() {
    ZQTableContentWithProxyViewController::buildUI();
    view()->setBackgroundColor(Qt::white);
    tableView->setBackgroundColor(Qt::white);
    PlanPage::dressBar(*this, "读书计划", 100, [] { ZQRoute::route().dismissView(); });
    // The button stays grey until a plan is known, because there is nothing to join or buy before.
    PlanPage::setCanGoOn(*buyPlanBtn, false);
    ADoffsetY = 40;
}

void ReadPlanPlanViewController::viewWillAppear(bool animated) {
    ZQTableContentWithProxyViewController::viewWillAppear(animated);
    bottomCloseBtnView->setCount(planCount);
    setCollapsed(bottomCloseBtnView.get(), planCount == 0);
    // This runs again whenever the page comes back into sight, and rows that are there already are
    // kept.
    if (proxy->cellViewModels.isEmpty()) loadData({});
}

void ReadPlanPlanViewController::loadData(const QVariant&) {
    if (model) {
        // loadPlanViewModel() reads this flag while it makes the card, so it comes first.
        planBusiness->foldsAway = true;
        planBusiness->loadPlanViewModel(model);
        return updateBuyBtnStatusWithPlan(*model);
    }
    // An id of 0 stands for no plan, and no request is made.
    if (planId == 0) return;
    showLoadingWhile(this, planBusiness->getPlanDetailInfoWithPlanId(planId))
        .continueWith(this, [this](const AsyncTask<Ref<PlanDetail>>& load) {
            // continueWith() gets failed and cancelled loads too. A cancelled one leaves the page
            // as it is, while a failed one is shown as an error and the button stays grey.
            if (load.isCancelled()) return;
            setError(load.takeError());
            if (load.succeeded()) updateBuyBtnStatusWithPlan(*load.result());
        });
}

void ReadPlanPlanViewController::updateBuyBtnStatusWithPlan(const PlanDetail& plan) {
    // Being in the plan counts before its price: a free plan that was joined says "进入计划" and not
    // "免费参与".
    buyPlanBtn->setTitle(plan.isJoined() ? "进入计划" : plan.isFree ? "免费参与" : "购买计划");
    PlanPage::setCanGoOn(*buyPlanBtn, true);
}

void ReadPlanPlanViewController::handleTableCellEvent(const CellEvent& event) {
    // The rows hold either a training or the plan itself. If the model isn't a training, the tap
    // was on the plan's card.
    const auto training = refIn<Trainings>(static_cast<ZQ50TableViewCell&>(*event.cell).model());
    training ? PlanPage::showBookPage(*training) : foldAway();
}

void ReadPlanPlanViewController::foldAway() {
    // The card cell draws a plan with moduleType 1 as one that stands alone. With 0 the same
    // object is drawn as a card among others again.
    if (model) model->moduleType = 0;
    // A page on the stack has the navigation controller as its parent and stays there. Only one
    // that was embedded in another page is removed.
    if (parentViewController() != navigationController()) removeChild(this);
}

void ReadPlanPlanViewController::buyPlanAction() {
    // Until a plan was handed over or loaded, a tap has nothing to act on.
    if (!model && !planBusiness->planDetail) return;
    if (!UserInfo::isUserLogin()) return signInFirst();
    // Since it was loaded, the user may have signed in, joined it elsewhere, or bought one of its books.
    const auto plan = keepWhile(this, planBusiness->getPlanDetailInfoWithPlanId(planId));
    // The task returned by processWithPlanDetail() is part of the chain, so the button is disabled
    // through the loading and the joining or buying. A second tap can't start a second purchase
    // meanwhile.
    disableWhile(buyPlanBtn,
                 plan.then(this, [this](const Ref<PlanDetail>& now) { return processWithPlanDetail(now); }));
}

// A guest gets in after the login, unless the account is in the plan already.
void ReadPlanPlanViewController::signInFirst() {
    // The page is held weakly, since it may be gone when the login ends. buyPlanAction() then
    // starts from its beginning and loads the plan for the account that has just signed in.
    ZQRoute::route().pushView(loginPage([self = QPointer(this)] {
        if (self) self->buyPlanAction();
    }));
}

// Who has gone back meanwhile is in a free plan all the same, but isn't asked to pay.
AsyncTask<> ReadPlanPlanViewController::processWithPlanDetail(const Ref<PlanDetail>& plan) {
    if (!plan->isFree && !isStacked(*this)) return AsyncTask<>::cancelled();
    // The continuation has its own copies of the plan and of fromType and reads nothing from the
    // page, so it can finish after the page has gone.
    return ReadPlanPlanBusiness::getInto(*plan).then(nullptr,
                                                     [page = QPointer(this), plan, way = fromType](Nothing) {
                                                         // The plan isn't loaded once more. The status is set
                                                         // in the object at hand before the button and
                                                         // JoinedPlan::enter() get it.
                                                         plan->userPlanStatus = 1;
                                                         if (page) page->updateBuyBtnStatusWithPlan(*plan);
                                                         JoinedPlan::enter(plan, way, page);
                                                     });
}

#include "moc_ReadPlanPlanViewController.cpp"
