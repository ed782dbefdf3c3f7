/*
 * Shows an activity's ranking on two table pages that share their parameters, back button and
 * request. The ranking page loads at once and opens the personal page of whoever's row sends an
 * event. The finish page repeats its first request until finishBusiness has a requestResult, and
 * only then gets a share button. What is shared is built from that same result.
 */
#include "app/ReadingActivity/Results/ActivityResultControllers.h"

#include "app/Common/UserInfo.h"
#include "app/Links/UserPages.h"
#include "app/ReadingActivity/Results/ReadActivityFinishHeaderCell.h"
#include "app/Shared/Plans/CelebrateLook.h"
#include "app/Shared/Plans/PlanBars.h"
#include "app/Shared/Sharing/ShareInfo.h"
#include "app/Shared/Sharing/SharePopupController.h"
#include "app/ZQFramework/Category/UIBarButtonItemFactory.h"
#include "app/ZQFramework/Controller/ServersWords.h"
#include "platform/core/Classes.h"
#include "platform/core/Properties.h"

REGISTER_CLASS(ReadActivityRankViewController)
REGISTER_CLASS(ReadActivityFinishViewController)

Schemes ActivityResultController::schemes() const {
    return {{"planId", {Scheme::Required, "NSNumber"}}, {"activityId", {Scheme::Required, "NSNumber"}}};
}

void ActivityResultController::buildUI() {
    ZQTableContentWithProxyViewController::buildUI();
    PlanBars::setLeftItems(
        *this, {PlanBars::item("ReadPlan_back", "返回", this, [this] { CelebrateLook::close(*this); })});
}

AsyncTask<> ActivityResultController::fetch(ActivityResultBusiness& results) const {
    return results.fetchReadActivityCelebrateInfoWithPubCustId(UserInfo::sharedInstance().userPubId, planId,
                                                               activityId);
}

// The ranking

void ReadActivityRankViewController::buildUI() {
    ActivityResultController::buildUI();
    PlanBars::makeLight(*this, "排行榜", {241, 241, 241});
    loadData({});
}

void ReadActivityRankViewController::loadData(const QVariant&) {
    showLoading(tellServersWords(fetch(*rankBusiness)));
}

// The kind of event is not looked at; the row's model alone decides whose page opens. The title
// row above the ranking has an empty model, matches neither type and so does nothing.
void ReadActivityRankViewController::handleTableCellEvent(const CellEvent& event) {
    const auto row = proxy->viewModelAtIndexPath(event.indexPath);
    if (!row) return;
    const auto idOf = [](const auto& user) { return user ? user->pubCustId : QString(); };
    if (const auto own = refIn<MyTrainingRankModel>(row->model))
        return openPersonalPage(idOf(own->myUserInfo));
    // idOf gives an empty string for a missing user, so one test covers both a missing myUserInfo
    // and one without an id; in either case userBaseInfo is used.
    if (const auto entry = refIn<TrainingFinishTopsModel>(row->model))
        openPersonalPage(idOf(idOf(entry->myUserInfo).isEmpty() ? entry->userBaseInfo : entry->myUserInfo));
}

ZQPromptMetadata ReadActivityRankViewController::promptMetadataForError(int code) {
    return code == emptyResult ? ZQPromptMetadata{"ReadPlan_RankEmpty", "空空的排名等你来冲榜..."}
                               : ZQPromptMetadata();
}

// The finish

void ReadActivityFinishViewController::buildUI() {
    ActivityResultController::buildUI();
    tableView->allowsSelection = false; // the rows only tell
    // Sets the colour for the resting position, as the signal below comes only with scrolling.
    followScrolling();
    proxy->signalForSelector(ZQ50TableViewProxy::DidScroll).subscribe(this, [this](const Tuple&) {
        followScrolling();
    });
    loadData({});
}

// The bar is clear over the header, and white once rows pass below it.
void ReadActivityFinishViewController::followScrolling() {
    // The change runs over 120 points: up to an offset of 60 cover is 0, at 120 it is 0.5 and the
    // alpha 127, from 180 on it is 1 and the alpha 255. The clamp also holds it at 0 when the
    // table is pulled down.
    const double cover = std::clamp((tableView->contentOffset().y() - 60) / 120, 0.0, 1.0);
    PlanBars::setColor(*this, {255, 255, 255, int(cover * 255)});
}

// Called only once requestResult is set, so the button never shares a null ShareInfo.
void ReadActivityFinishViewController::configureRightBarButtonItem() {
    const auto share = [this] { SharePopupController::shareController().shareWithInfo(shareInfo(), this); };
    navigationItem()->setRightBarButtonItems(
        {spacer(), PlanBars::item("ReadPlan_shareBlack", "分享", this, share)});
}

void ReadActivityFinishViewController::loadData(const QVariant&) {
    showLoading(tellServersWords(fetchUntilRewarded()));
}

// The server may need a moment to rank and to reward.
AsyncTask<> ReadActivityFinishViewController::fetchUntilRewarded() {
    // With the first request this allows 121 in a row. loadCount is never set back, so a later
    // loadData shares the same budget: once it is used up, each load makes a single request before
    // it gives up.
    constexpr int mostRepeatedLoads = 120;
    return fetch(*finishBusiness).then(this, [this](Nothing) {
        if (finishBusiness->requestResult) {
            setHasMoreData(finishBusiness->hasMoreData);
            configureRightBarButtonItem();
        } else if (loadCount++ < mostRepeatedLoads) {
            // The page that was held back did not move the window, so this asks for the first
            // places again. The next request starts from the answer to the last one, and returning
            // its task keeps the outer one open until the tries end.
            return fetchUntilRewarded();
        } else {
            // Leads to the prompt for emptyResult below, which says that the user has no result in
            // this activity.
            finishBusiness->setError(ZQBusiness::emptyError());
        }
        return AsyncTask<>::withValue({});
    });
}

ZQPromptMetadata ReadActivityFinishViewController::promptMetadataForError(int code) {
    return code == emptyResult ? ZQPromptMetadata{"ReadPlan_RankEmpty", "还没有你在这个活动中的成绩"}
                               : ZQPromptMetadata();
}

Ref<ShareInfo> ReadActivityFinishViewController::shareInfo() const {
    const auto result = finishBusiness->requestResult;
    // Past this check reward and myTrainingRank are there, because the business sets requestResult
    // only with both. They are used below without a test, while activityInfo may be missing and is
    // tested.
    if (!result) return nullptr;
    const auto info = make<ShareInfo>();
    info->moduleType = ContentKind::FinishedActivity;
    info->title = QString("我参与了Velmora读书App的《%1》活动")
                      .arg(result->activityInfo ? result->activityInfo->title : QString());
    // A place of 0 means there is none to boast of, and the title then ends with the activity's
    // name.
    if (const qint64 place = result->myTrainingRank->myRankIndex; place > 0)
        info->title += QString(",排名第%1名").arg(place);
    // Every part starts with a space, so 5 bells and 20 points read "获得 +5银铃铛, +20积分!". Without
    // gains the summary is empty.
    const QStringList gains = activityGains(*result->reward);
    info->summary = gains.isEmpty() ? "" : "获得" + gains.join(',') + '!';
    info->image = UIImage::imageNamed("AppIcon60x60");
    // Comes after title and summary are complete, as it quotes both. Both go into one arg call, so
    // a "%1" inside an activity's name is not replaced.
    info->routeInfo->pageTitle =
        QString("#读书活动#%1,%2，@Velmora读书馆,快来和我一起加入Velmora读书活动吧！")
            .arg(info->title, info->summary);
    info->routeInfo->pageURL =
        CelebrateLook::shareLink("activity.html", {{"planId", QString::number(planId)},
                                                   {"activityId", QString::number(activityId)},
                                                   {"pubCustId", UserInfo::sharedInstance().userPubId}});
    return info;
}

#include "moc_ActivityResultControllers.cpp"
