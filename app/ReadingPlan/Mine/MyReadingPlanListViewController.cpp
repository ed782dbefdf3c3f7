/*
 * Shows the user's plans as a paged table, either to open one or to hand one back to whoever asked
 * for a choice. Each appearance reloads the list from the start, while later pages follow the
 * joinPlanDate of the last plan. Both ways go through loadPlans, which joins the plan request to
 * the paging business. The fromType decides the title, the states asked for and what a tap does.
 */
#include "app/ReadingPlan/Mine/MyReadingPlanListViewController.h"

#include "app/Common/UserInfo.h"
#include "app/Links/PlanPages.h"
#include "app/Services/Plans/ZQReaderPlanManager.h"
#include "app/Shared/Plans/MyReadingPlanListCell.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Controller/ServersWords.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(MyReadingPlanListViewController)

Schemes MyReadingPlanListViewController::schemes() const {
    return {{"fromType", {Scheme::Required, "NSUInteger"}}, {"picked", {Scheme::Optional, "id"}}};
}

void MyReadingPlanListViewController::buildData() {
    business = pages;
    ZQTableContentWithProxyViewController::buildData();
    mayLoadSilently = true;
}

void MyReadingPlanListViewController::buildUI() {
    ZQTableContentWithProxyViewController::buildUI();
    // The titles stand in the order of FromType, and a value beyond them gives an empty title
    // instead of a failed index.
    setTitle(QStringList{"我的读书计划", "选择读书计划"}.value(fromType));
    setEnableRefreshAccessory(true);
    promptEdgeInsets = makeInsets(0, 0, 44, 0);
    ADoffsetY = 50;
}

// Asks for at least as many plans as are shown, so that the list keeps its place.
void MyReadingPlanListViewController::viewWillAppear(bool animated) {
    ZQTableContentWithProxyViewController::viewWillAppear(animated);
    const qsizetype shown = proxy->cellViewModels.size();
    // Rounds up to whole pages: 7 shown ask for 10 and 23 ask for 30. An exact multiple above one
    // page gets a page more, so 20 also ask for 30.
    loadPlans({}, shown <= pageSize ? pageSize : shown - shown % pageSize + pageSize);
}

void MyReadingPlanListViewController::loadPlans(const QVariant& cursor, qsizetype count) {
    const auto request = planBusiness->getMyReadingPlanListWithStatus(fromType == Picker ? "0,1" : "0,1,2",
                                                                      cursor.toLongLong(), count);
    const auto task = tellServersWords(pages->loadPage(cursor, request, [this](const auto& answer) {
        const auto& plans = answer->myPlanList;
        // Every count asked for is a multiple of pageSize, so a remainder means that the server
        // has run out: 23 plans for 30 end the list. An empty answer has no last plan, hence the
        // null cursor.
        return ListPart::byCursor(planBusiness->model().value<CellViewModels>(), plans.size() % pageSize == 0,
                                  plans.isEmpty() ? QVariant() : plans.last()->joinPlanDate);
    }));
    // Only an empty table gets the loading display; otherwise the rows stay visible and just the
    // refresh is ended.
    if (proxy->cellViewModels.isEmpty()) return showLoading(task);
    task.continueWith(this, [this](const AsyncTask<>&) { endRefreshing(); });
}

ZQPromptMetadata MyReadingPlanListViewController::promptMetadataForError(int code) {
    if (code != emptyResult) return {};
    return {"blank_mulu", "还没有读书计划，去创建一个吧！"};
}

void MyReadingPlanListViewController::handleTableCellEvent(const CellEvent& event) {
    const auto cell = qobject_cast<MyReadingPlanListCell*>(event.cell.get());
    const auto plan = cell ? refIn<PlanDetail>(cell->model()) : nullptr;
    if (!plan || plan->planId == 0) return;
    if (fromType != Picker) return openPlanPage(plan->planId);
    // Must come before the pop, because the destructor cancels picked and the waiting caller would
    // then get no plan.
    picked.complete(plan);
    ZQRoute::route().popView(this);
}

void MyReadingPlanListViewController::myReadPlanAction() {
    constexpr int mostPlans = 10;
    const QString user = UserInfo::sharedInstance().userPubId;
    // The count comes from the progress records stored for this user, not from the rows shown
    // here; the tenth record already blocks a new plan.
    if (ZQReaderPlanManager::sharedReaderPlanManager().searchDBReadPlanProgress(user).size() >= mostPlans) {
        ZQHUD::alertWithMessage("计划貌似太多了，先努力完成已加入的吧！");
        return;
    }
    openPlanChoice(fromType);
}

#include "moc_MyReadingPlanListViewController.cpp"
