#include "app/Shelf/Plans/ShelfPlans.h"

#include "app/Common/SignInFirst.h"
#include "app/Services/Plans/PlanProgress.h"
#include "app/Shelf/Plans/BookShelfCycleScrollView.h"
#include "app/Shelf/Plans/PlanCards.h"
#include "app/Shelf/Plans/ZQBookShelfReadPlanBusiness.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Properties.h"

ShelfPlans::ShelfPlans()
    : business(make<ZQBookShelfReadPlanBusiness>()),
      headerView(make<UICollectionReusableView>()),
      cycleScrollView(make<BookShelfCycleScrollView>()) {
    cycleScrollView->setAutoresizingMask(UIView::FlexibleWidth | UIView::FlexibleHeight);
    cycleScrollView->selectedCommand = Command::withBlock([self = QPointer(this)](const QVariant& event) {
        if (self) self->handleCycleViewCellEvent(event.value<Tuple>());
    });
    headerView->addSubview(cycleScrollView);
    connect(business.get(), &ZQBusiness::modelChanged, this,
            [this] { cycleScrollView->setItemsArray(business->model().toList()); });
}

ShelfPlans::~ShelfPlans() = default;

void ShelfPlans::load() { business->getBFCycleData(); }

void ShelfPlans::setContentOffSet(const QPointF& offset) { cycleScrollView->setContentOffSet(offset); }

void ShelfPlans::handleCycleViewCellEvent(const Tuple& event) {
    ZQRoute& route = ZQRoute::route();
    if (const auto own = refIn<ZQReadPlanProgress>(event.third()))
        return route.pushViewWithURL("sb://ReadingPlanSub/ReadPlanDetailController",
                                     {{"planId", QString::number(own->planId)}});
    if (!isSignedInOrLogIn()) return;
    if (const auto plan = refIn<PlanDetail>(event.third())) {
        route.markCurrentController();
        route.pushViewWithURL("sb://ReadingPlan/ReadPlanPlanViewController",
                              {{"planId", plan->planId}, {"planName", plan->name}, {"fromType", 0}});
    } else if (business->planProcessCount < ZQBookShelfReadPlanBusiness::mostPlans) {
        route.markCurrentController();
        route.pushViewWithURL("sb://ReadingPlan/ZQReadPlanInterestingViewController", {{"fromType", 0}});
    } else {
        ZQHUD::alertWithMessage("计划貌似太多了，先努力完成已加入的吧！");
    }
}
