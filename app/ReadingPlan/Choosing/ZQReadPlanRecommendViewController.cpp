/*
 * Loads the plans for one interest and leads from their cards to further pages. The three cell
 * handlers split the ways out: the custom card pushes the creation page, a plan card spreads that
 * plan's page over the stack, and a book either opens its own page or spreads the last plan. A
 * spread page is a child controller and not a step in the route, so goBack() has to look for
 * children before it leaves. The interest and fromType arrive as fields and are passed on.
 */
#include "app/ReadingPlan/Choosing/ZQReadPlanRecommendViewController.h"

#include "app/ReadingPlan/Choosing/ReadPlanPlanViewController.h"
#include "app/ReadingPlan/Custom/ReadPlanCreatePlanViewController.h"
#include "app/ZQFramework/Controller/ChildControllers.h"
#include "app/ZQFramework/Controller/ServersWords.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"
#include "platform/ui/CAAnimation.h"

REGISTER_CLASS(ZQReadPlanRecommendViewController)

Schemes ZQReadPlanRecommendViewController::schemes() const {
    // tagId selects the plans, tagName is shown above them, and fromType is only carried along to
    // the pages opened from here.
    return {{"tagId", {Scheme::Required, "NSNumber"}},
            {"tagName", {Scheme::Required, "NSString"}},
            {"fromType", {Scheme::Required, "NSUInteger"}}};
}

void ZQReadPlanRecommendViewController::buildData() {
    business = recommendBusiness;
    ZQTableContentWithProxyViewController::buildData();
    proxy->estimatedHeight = 100;
    proxy->showsWholeLists = true;
}

void ZQReadPlanRecommendViewController::buildUI() {
    ZQTableContentWithProxyViewController::buildUI();
    view()->setBackgroundColor({230, 230, 230});
    tableView->setBackgroundColor(Qt::transparent);
    tagLabel->setText(tagName);
    // The bar's button runs goBack() and not a plain dismissal, since a plan's page may be lying
    // over the stack.
    PlanPage::dressBar(*this, "读书计划", 100, [this] { goBack(); });
    loadData({});
}

void ZQReadPlanRecommendViewController::loadData(const QVariant&) {
    showLoading(tellServersWords(recommendBusiness->getRecommendPlans(tagId)));
}

void ZQReadPlanRecommendViewController::handleReadPlanRecommendCustomCellEvent(ReadPlanRecommendCustomCell*,
                                                                               const NSIndexPath&, int,
                                                                               const QVariant&) {
    // Unlike a plan's page this one is pushed on the route, so it is left through the route and
    // not through goBack().
    const auto custom = make<ReadPlanCreatePlanViewController>();
    custom->tagId = tagId;
    custom->tagName = tagName;
    custom->planCount = recommendBusiness->planCount();
    custom->fromType = fromType;
    ZQRoute::route().pushView(custom);
}

void ZQReadPlanRecommendViewController::handleReadPlanRecommendPlanCellEvent(ReadPlanRecommendPlanCell* cell,
                                                                             const NSIndexPath&, int,
                                                                             const QVariant&) {
    spreadPlan(refIn<PlanDetail>(cell->model()));
}

void ZQReadPlanRecommendViewController::handleReadPlanRecommendBookCellEvent(ReadPlanRecommendBookCell* cell,
                                                                             const NSIndexPath&, int event,
                                                                             const QVariant&) {
    if (event == ReadPlanRecommendBookCell::BookTapped)
        return PlanPage::showBookPage(*refIn<Trainings>(cell->model()));
    // A book cell's model is a Trainings, which is not the PlanDetail that spreadPlan() needs. The
    // last plan in the list is taken as the one the book belongs to.
    spreadPlan(recommendBusiness->plans.last());
}

void ZQReadPlanRecommendViewController::spreadPlan(const Ref<PlanDetail>& plan) {
    // Written into the PlanDetail that the list holds too, since plan is a shared reference and
    // not a copy.
    plan->moduleType = 1;
    const auto page = make<ReadPlanPlanViewController>();
    // These fields are filled in before loadViewIfNeeded(), so that they are there while the view
    // is being built.
    page->planId = plan->planId;
    page->planName = plan->name;
    page->model = plan;
    page->planCount = recommendBusiness->planCount();
    page->fromType = fromType;
    page->loadViewIfNeeded(); // outside the stack it makes no bar of its own
    const auto moveIn = make<CATransition>(CATransition::MoveIn, CATransition::FromTop);
    moveIn->duration = 0.2;
    page->view()->layer()->addAnimation(moveIn, "transitionTop");
    // Makes the page a child of this one, which is how goBack() finds it.
    embedChild(*this, page, *view());
}

void ZQReadPlanRecommendViewController::goBack() {
    const auto& children = childViewControllers();
    // With no page spread over the stack, back leaves this page; otherwise it folds the topmost
    // child away and the stack stays. With one plan open it therefore takes two taps to leave.
    if (children.isEmpty()) return ZQRoute::route().dismissView();
    // The cast is unchecked and relies on the last child being a ReadPlanPlanViewController, as
    // spreadPlan() embeds. Anyone who embeds another kind of child has to change this.
    static_cast<ReadPlanPlanViewController&>(*children.last()).foldAway();
}

#include "moc_ZQReadPlanRecommendViewController.cpp"
