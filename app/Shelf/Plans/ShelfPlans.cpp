/*
 * Links the plan data to the carousel in the grid's header and decides where a card leads. load
 * asks the business for plans, each change of its model refills the carousel, and the carousel's
 * one command brings taps back here.
 */
#include "app/Shelf/Plans/ShelfPlans.h"

#include "app/Common/SignInFirst.h"
#include "app/Links/PlanPages.h"
#include "app/Services/Plans/PlanProgress.h"
#include "app/Shelf/Plans/BookShelfCycleScrollView.h"
#include "app/Shelf/Plans/PlanCards.h"
#include "app/Shelf/Plans/ZQBookShelfReadPlanBusiness.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "platform/core/Properties.h"

ShelfPlans::ShelfPlans()
    : business(make<ZQBookShelfReadPlanBusiness>()),
      headerView(make<UICollectionReusableView>()),
      cycleScrollView(make<BookShelfCycleScrollView>()) {
    cycleScrollView->setAutoresizingMask(UIView::FlexibleWidth | UIView::FlexibleHeight);
    cycleScrollView->selectedCommand = Command::withBlock(
        this, [this](const QVariant& event) { handleCycleViewCellEvent(event.value<Tuple>()); });
    headerView->addSubview(cycleScrollView);
    // Connected before load can run, because the business publishes what it has as soon as it is
    // asked.
    connect(business.get(), &ZQBusiness::modelChanged, this,
            [this] { cycleScrollView->setItemsArray(business->model().toList()); });
}

// Defined here, where the classes that the header only declares are complete.
ShelfPlans::~ShelfPlans() = default;

void ShelfPlans::load() { business->getBFCycleData(); }

void ShelfPlans::setContentOffSet(const QPointF& offset) { cycleScrollView->setContentOffSet(offset); }

void ShelfPlans::handleCycleViewCellEvent(const Tuple& event) {
    // The kind of the model decides, not the action. The user's own plan opens without asking for
    // a sign-in; the other cards need one.
    if (const auto own = refIn<ZQReadPlanProgress>(event.third())) return openPlanPage(own->planId);
    if (!isSignedInOrLogIn()) return;
    if (const auto plan = refIn<PlanDetail>(event.third()))
        openPlanOffer({.id = plan->planId, .name = plan->name});
    else if (business->planProcessCount < ZQBookShelfReadPlanBusiness::mostPlans)
        openPlanChoice();
    else
        ZQHUD::alertWithMessage("计划貌似太多了，先努力完成已加入的吧！");
}
