/*
 * Runs the page of one activity: its own rows on top, the post's comments after them. A load
 * without a cursor fetches the post and activity, shows the post, puts in the leading rows and
 * then asks for the comments from their start; a cursor fetches further comments only. Joining,
 * quitting, signing in, purchases and progress in the plan lead back to that full load. Events
 * from the cells come in at handleTableCellEvent, which picks the handler by the cell's class.
 * Most actions need planActivityInfo(), which is null before the first load has succeeded.
 */
#include "app/ReadingActivity/Detail/ReadingActivityDetailController.h"

#include "app/Common/SignInFirst.h"
#include "app/Links/BarPages.h"
#include "app/Links/PlanPages.h"
#include "app/Links/UserPages.h"
#include "app/ReadingActivity/Detail/ActivityDetailIntroduceCell.h"
#include "app/ReadingActivity/Detail/ActivityDetailOverviewCell.h"
#include "app/ReadingActivity/Detail/ActivityDetailReadPlanCell.h"
#include "app/ReadingActivity/Detail/RewardRulesAlert.h"
#include "app/Services/Plans/JoinedPlan.h"
#include "app/Services/Plans/Notifications.h"
#include "app/Services/Purchases/Notifications.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Category/UIBarButtonItemFactory.h"
#include "app/ZQFramework/Network/Refusals.h"
#include "app/ZQFramework/Notifications.h"
#include "platform/core/Classes.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/Properties.h"
#include "platform/ui/UINavigationItem.h"
#include "platform/ui/components/Collapsible.h"

REGISTER_CLASS(ReadingActivityDetailController)

namespace {
// Its creator is in it for good.
bool allowsJoiningAndQuitting(const Activitylist& activity) {
    // A value of isCreator that is no number reads as 0 and so counts as not being the creator.
    return activity.isCreator.toInt() == 0 && activity.status != Activitylist::Ended;
}
}

ReadingActivityDetailController::~ReadingActivityDetailController() {
    // The timer came from a cell and is null if no countdown ever started. It is stopped here so
    // that it does not outlast the page.
    if (timer) timer->invalidate();
}

Ref<Activitylist> ReadingActivityDetailController::planActivityInfo() const {
    return headerViewDetailModel ? headerViewDetailModel->planActivityInfo : nullptr;
}

void ReadingActivityDetailController::buildData() {
    BasePostController::buildData();
    mayLoadSilently = true;
    connect(membership.get(), &ActivityMembership::changed, this, [this] { loadData({}); });
    for (const QString& name :
         {UserDidLoginNotification, ExitReadPlanSuccessNotification, CreateOrJoinReadPlanNotiification,
          BuyBookSuccessNotification, OfferOutdatedNotification})
        NotificationCenter::shared().addObserver(this, name, [this](const Notification& notification) {
            // A notification with this page as its object is passed over, so the page does not
            // load again for what it announced itself.
            if (notification.object != this) loadData({});
        });
    NotificationCenter::shared().addObserver(
        this, ReaderTrainingUpdateNotification, [this](const Notification& update) {
            // An update can arrive before the activity has, hence the null test before the ids are
            // compared.
            const bool isOfPlan =
                planActivityInfo() && planActivityInfo()->planId == update.userInfo["planId"].toLongLong();
            if (isOfPlan && update.userInfo["hasArrived"].toBool()) loadData({});
        });
}

void ReadingActivityDetailController::buildUI() {
    BasePostController::buildUI();
    setTitle("活动详情");
    ADoffsetY = 100;
    inputView->shareCommand = Command::withBlock(this, [this](const QVariant&) {
        // Until the post has come there is nothing to share, and shareWithActivityInfo would
        // dereference a null activity.
        if (!planActivityInfo()) return;
        view()->endEditing();
        ReadingActivityDetailBusiness::shareWithActivityInfo(*headerViewDetailModel, this);
    });
    // With no activity yet this collapses the join button, which stays away until a load shows
    // that joining is possible.
    setBottomView();
    loadData({});
}

// Loading

void ReadingActivityDetailController::loadData(const QVariant& cursor) {
    // An empty cursor reads as 0 and reloads the whole page; any other number asks for more
    // comments alone.
    cursor.toInt() ? void(loadComments(cursor)) : loadDetailData();
}

void ReadingActivityDetailController::loadDetailData() {
    if (!postID()) return;
    // The post handed to the page serves for one load only. The exchange leaves null behind, so
    // each later load asks for the post anew and sees a changed isJoin or status.
    const auto detail = detailBusiness->getDetailInfoWithMediaDigestId(
        postID(), std::exchange(loadedPost, nullptr), comeFromWhere, introduceCellH);
    showLoading(detail.withoutValue());
    detail.continueWith(this, [this](const ReadingActivityDetailBusiness::Detail& ended) {
        // Only a deleted or blocked post has its failure shown from here. After any other failure
        // the post and rows stay as they were.
        const int code = ended.error().code;
        if (code == Refusal::PostDeleted || code == Refusal::PostBlocked)
            controls->showLoadFailure(ended.takeError());
        if (!ended.succeeded()) return;
        showPost(ended.result()->activityInfo);
        // The height may have become known while the answer was on its way.
        if (introduceCellH > 0) detailBusiness->detailViewModels[1]->height = introduceCellH;
        // The activity's rows are put in before the comments are asked for, so they need not wait
        // for that second answer.
        setLeadingRows(detailBusiness->detailViewModels);
        loadComments({});
    });
}

void ReadingActivityDetailController::showPost(const Ref<BarPostListModel>& post) {
    // The base goes first: showBarItems dereferences planActivityInfo(), which reads the header
    // model that has to be in place by then.
    BasePostController::showPost(post);
    isPostCreator = post->planActivityInfo->isCreator.toInt();
    showBarItems();
    setBottomView();
}

void ReadingActivityDetailController::showBarItems() {
    QList<Ref<UIBarButtonItem>> items{itemWithView(controls->storeButton)};
    // The menu needs isJoin to be 1 and the join button needs 0, so the two never appear together.
    // The creator gets neither, nor does anyone once the activity has ended.
    if (allowsJoiningAndQuitting(*planActivityInfo()) && planActivityInfo()->isJoin == 1) {
        items.prepend(
            itemWithImageName("white_nav_more", membership.get(), [this] { membership->showExitMenu(); }));
        items.first()->customView()->accessibilityLabel = "更多";
    }
    // The old items wrap the same storeButton as the new ones, so they are cleared before the new
    // ones go in.
    realNavigationItem()->setRightBarButtonItems({});
    realNavigationItem()->setRightBarButtonItems(items);
}

void ReadingActivityDetailController::setBottomView() {
    const Ref<Activitylist> activity = planActivityInfo();
    const bool offersJoining = activity && allowsJoiningAndQuitting(*activity) && activity->isJoin == 0;
    setCollapsed(joinButton.get(), !offersJoining);
}

void ReadingActivityDetailController::joinActivity() {
    if (planActivityInfo()) membership->join(planActivityInfo());
}

// The rows

void ReadingActivityDetailController::handleTableCellEvent(const CellEvent& event) {
    // Each qobject_cast gives null for a cell of another class, so the first match decides. What
    // matches nothing goes to the base, as does an ActivityReadInfoCell event other than
    // BarTapped.
    UITableViewCell* cell = event.cell.get();
    if (qobject_cast<ActivityDetailOverviewCell*>(cell)) return overviewCellEvent(event);
    if (auto* introduction = qobject_cast<ActivityDetailIntroduceCell*>(cell))
        return introduceCellEvent(*introduction, event);
    if (qobject_cast<ActivityDetailReadPlanCell*>(cell)) return openPlan();
    if (qobject_cast<ActivityDetailMemberListCell*>(cell)) return memberListCellEvent(event);
    if (qobject_cast<ActivityReadInfoCell*>(cell) && event.number == ActivityReadInfoCell::BarTapped)
        return openBar();
    BasePostController::handleTableCellEvent(event);
}

void ReadingActivityDetailController::overviewCellEvent(const CellEvent& event) {
    switch (event.number) {
    case ActivityDetailOverviewCell::CreatorTapped:
        return openPersonalPage(event.sender.toString());
    case ActivityDetailOverviewCell::ReportTapped:
        return controls->reportPost();
    case ActivityDetailOverviewCell::RulesTapped:
        return showRewardRules();
    case ActivityDetailOverviewCell::RewardTapped:
        view()->endEditing();
        if (isSignedInOrLogIn()) openResults(make<ReadActivityFinishViewController>());
        return;
    case ActivityDetailOverviewCell::CountdownRanOut:
        return loadAfterCountdown();
    case ActivityDetailOverviewCell::CountdownStarted:
        // The cell hands over the timer it started; the page keeps it for the destructor to stop.
        timer = refIn<Timer>(event.sender);
    }
}

// The phone may be a moment ahead of the server, which then tells the same again.
void ReadingActivityDetailController::loadAfterCountdown() {
    constexpr double longestPause = 60;
    const qint64 status = planActivityInfo()->status;
    // The exchange stores the present status and yields the one at the last run-out. If it is the
    // same, the server had not moved on, and the pause grows: 0 at first, then 1, 3, 7, 15, 31 and
    // 60 seconds, where it stays. A new status starts again at 0. Without the pause, a countdown
    // that runs out at once would load without rest.
    const bool isRepeated = std::exchange(runOutStatus, status) == status;
    pauseAfterCountdown = isRepeated ? std::min(2 * pauseAfterCountdown + 1, longestPause) : 0;
    comingLoad = mainQueueAfter(pauseAfterCountdown, this, [this] { loadSilently(); });
}

// The comments that he reads would go with the first load.
bool ReadingActivityDetailController::isReadOn() {
    // Scrolled by more than one table height: with a table 600 high, an offset of 601 counts and
    // 600 does not.
    return tableView->contentOffset().y() > tableView->height();
}

void ReadingActivityDetailController::introduceCellEvent(ActivityDetailIntroduceCell& cell,
                                                         const CellEvent& event) {
    if (event.number != ActivityDetailIntroduceCell::HeightKnown) return;
    cell.openPicturesIn(tableView.get());
    // The height only grows. With 180 known, another 180 ends here and 240 goes on. This also
    // stops a circle in which reloadData() makes the cell tell its height and that leads to the
    // next reload.
    if (event.sender.toDouble() <= introduceCellH) return; // its pictures have come without needing more
    // By its place: the cell may have been scrolled away meanwhile.
    const NSIndexPath place(0, 1);
    const auto row = proxy->viewModelAtIndexPath(place);
    // Stored twice: in the row for the table as it stands, and in introduceCellH for the rows that
    // later loads build.
    row->height = introduceCellH = event.sender.toDouble();
    tableView->reloadData();
}

void ReadingActivityDetailController::memberListCellEvent(const CellEvent& event) {
    switch (event.number) {
    case ActivityDetailMemberListCell::MemberTapped:
        return openPersonalPage(event.sender.toString());
    case ActivityDetailMemberListCell::RankingTapped:
        return openResults(make<ReadActivityRankViewController>());
    case ActivityDetailMemberListCell::BarTapped:
        return openBar();
    }
}

void ReadingActivityDetailController::openPlan() {
    // Someone who came from the plan is not sent to it a second time.
    if (!isSignedInOrLogIn() || comeFromWhere == PostOrigin::Plan) return;
    const Activitylist& activity = *planActivityInfo();
    // A member of the plan gets its page, anyone else the offer to join it.
    if (activity.isJoinPlan) return openPlanPage(activity.planId);
    openPlanOffer(
        {.id = activity.planId, .name = activity.planName, .afterwards = JoinedPlan::OnTopOfChoice});
}

void ReadingActivityDetailController::openResults(const Ref<ActivityResultController>& page) {
    // The results page gets both ids before it is pushed, so they are set by the time it appears.
    page->planId = planActivityInfo()->planId;
    page->activityId = planActivityInfo()->paId;
    ZQRoute::route().pushView(page);
}

void ReadingActivityDetailController::openBar() {
    // Called for taps on the activity's rows, which are there only after a successful load, so the
    // header model is set.
    openBarPage({.barId = headerViewDetailModel->barId, .name = headerViewDetailModel->barName});
}

void ReadingActivityDetailController::showRewardRules() {
    view()->endEditing();
    // Made at the first request and then reused. An empty rewardsMsg leaves the text as it is,
    // which at first is the built-in one.
    if (!rewardAlertView) rewardAlertView = makeRewardRulesAlert();
    if (const QString rules = planActivityInfo()->rewardsMsg; !rules.isEmpty())
        rewardAlertView->setDetail(rules);
    rewardAlertView->show();
}

#include "moc_ReadingActivityDetailController.cpp"
