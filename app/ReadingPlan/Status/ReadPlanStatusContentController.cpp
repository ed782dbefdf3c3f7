/*
 * Runs a screen with two tabs, news and ranks, for one training out of a list. The arrows move
 * indexForDataArr, and shownTraining turns that index into the record which the title, the tabs
 * and the shared text use. Changing the training or the tab ends in reloadTableViewData, which
 * hands the ids to the existing pages and starts them afresh. Each page reports back through
 * didLoad, and the visible one then decides whether the share button is in the bar.
 */
#include "app/ReadingPlan/Status/ReadPlanStatusContentController.h"

#include "app/ReadingPlan/Status/TrainingListControllers.h"
#include "app/Shared/Plans/PlanBars.h"
#include "app/Shared/Sharing/ShareInfo.h"
#include "app/Shared/Sharing/SharePopupController.h"
#include "app/ZQFramework/Category/NSAttributedString/NSTextAttributes.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"
#include "platform/core/Properties.h"

REGISTER_CLASS(ReadPlanStatusContentController)

Schemes ReadPlanStatusContentController::schemes() const {
    return {{"traingsModel", {Scheme::Required, "Trainings"}},
            {"planModel", {Scheme::Required, "PlanDetail"}},
            {"allViewModels", {Scheme::Required, "id"}},
            {"indexForDataArr", {Scheme::Required, "NSInteger"}}};
}

void ReadPlanStatusContentController::buildUI() {
    automaticallyAdjustsScrollViewInsets = false;
    SMPXViewController::buildUI();
    buildBar();
    auto titles = NSTextAttributes::builder().font(UIFont::systemFontOfSize(15));
    segmentControl->titleTextAttributes = titles.textColor({51, 51, 51}).attributes;
    segmentControl->selectedTitleTextAttributes = titles.textColor({255, 96, 96}).attributes;
    segmentControl->segmentEdgeInset = makeInsets(0, 10, 0, 10);
    segmentControl->setSectionTitles({"动态", "排名"});
    reloadData();
}

void ReadPlanStatusContentController::buildBar() {
    PlanBars::makeLight(*this, "读书动态", {242, 241, 241});
    shadowView()->setBackgroundColor({211, 211, 211});
    PlanBars::setLeftItems(
        *this, {PlanBars::item("ReadPlan_back", "返回", this, [this] { ZQRoute::route().popView(this); })});
    // Kept in a member because the button is taken off the bar and put back as tabs finish
    // loading.
    shareItem = PlanBars::item("ReadPlan_shareBlack", "分享", this, [this] {
        SharePopupController::shareController().shareWithInfo(shareInfo(), this);
    });
    navigationItem()->setRightBarButtonItem(shareItem);
}

SMPXViewController::Page ReadPlanStatusContentController::controllerAtIndex(int index) {
    // Pages must derive from TrainingListController, since currentTab and reloadTableViewData cast
    // to it without a check.
    Ref<TrainingListController> page = make<ReadPlanStatusController>();
    if (index == Ranks) page = make<ReadPlanRankController>();
    connect(page.get(), &TrainingListController::didLoad, this, [this, tab = page.get()] {
        // The hidden tab may finish loading too, and its result must not change the button for the
        // visible one.
        if (tab == currentTab())
            navigationItem()->setRightBarButtonItem(tab->canBeShared() ? shareItem : nullptr);
    });
    return page;
}

void ReadPlanStatusContentController::didScrollToPage(int index) {
    // After a tap on a segment the control already stands at this index and is left alone; a swipe
    // has to move it.
    if (segmentControl->selectedSegmentIndex() != index) segmentControl->setSelectedSegmentIndex(index, true);
}

void ReadPlanStatusContentController::scrollToPage(int index) {
    SMPXViewController::scrollToPage(index);
    // controllerAtIndex creates pages without ids, so a page gets them here, together with its
    // first load for this training.
    reloadTableViewData();
}

Ref<Trainings> ReadPlanStatusContentController::shownTraining() const {
    // value gives null for an index outside the list, where operator[] would not be allowed. A
    // missing row, a row with another kind of model or a training whose mtId is 0 all fall back to
    // the tapped training.
    const auto row = allViewModels.value(indexForDataArr);
    const auto training = row ? refIn<Trainings>(row->model) : nullptr;
    return training && training->mtId ? training : traingsModel;
}

TrainingListController* ReadPlanStatusContentController::currentTab() const {
    return static_cast<TrainingListController*>(currentController());
}

void ReadPlanStatusContentController::step(int by) {
    // Looks before moving: at index 0 a step of -1 finds no row, so the index never leaves the
    // list this way.
    if (!allViewModels.value(indexForDataArr + by)) return;
    indexForDataArr += by;
    reloadTableViewData();
}

void ReadPlanStatusContentController::reloadTableViewData() {
    bookNameLabel->setText("《" + shownTraining()->title + "》");
    leftButton->setEnabled(allViewModels.size() > 1 && indexForDataArr > 0);
    // Qt's sizes are signed, so an empty list gives -1 here and the button is disabled.
    rightButton->setEnabled(indexForDataArr < allViewModels.size() - 1);
    for (const Page& page : smp_viewControllers()) {
        auto& tab = static_cast<TrainingListController&>(*page);
        // Both ids must be set before reloadFromStart, because the fetch reads them as soon as it
        // is called.
        tab.processId = planModel->processId;
        tab.trainingId = shownTraining()->mtId;
        tab.reloadFromStart();
    }
}

Ref<ShareInfo> ReadPlanStatusContentController::shareInfo() const {
    const Ref<Trainings> training = shownTraining();
    const auto info = make<ShareInfo>();
    ZQRouteInfo& route = *info->routeInfo;
    info->summary = "快来和我一起加入Velmora读书计划吧！";
    info->imageURL = planModel->imgUrl;
    info->image = UIImage::imageNamed("AppIcon60x60");
    route.trainingId = QString::number(training->mtId);
    route.processId = QString::number(planModel->processId);
    route.bookName = training->title;
    // Only the rank fetch fills myRank, so a user without a rank, or a list of news, shares the
    // reading of the day instead.
    if (const auto rank = currentTab()->listBusiness->myRank) {
        info->moduleType = ContentKind::TodaysRank;
        route.rankIndex = rank->myRankIndex;
        // The division is between integers and leaves a whole percentage: 0.4567 becomes 457 and
        // then 45.
        route.readCompleteProgress = qRound64(rank->weekFinishRate * 1000) / 10;
        // All three values go in with one call, so a title that itself contains "%3" is not filled
        // in. The last percent sign has no digit after it and stays as text.
        info->title = QString("排名第%1，阅读了《%2》的%3%")
                          .arg(QString::number(route.rankIndex), training->title,
                               QString::number(route.readCompleteProgress));
    } else {
        info->moduleType = ContentKind::TodaysReading;
        info->title = training->title;
        route.readCompleteProgress = qRound64(training->todayFinishRate * 100);
    }
    return info;
}

#include "moc_ReadPlanStatusContentController.cpp"
