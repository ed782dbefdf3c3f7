/*
 * Runs the pages that celebrate a finished book and a finished plan. The common buildUI sets up
 * the table and starts loading, and loadData leaves the request to the subclass's fetch. The
 * results land in trainBusiness or planBusiness, from which shareInfo and continueBtnAction later
 * read. The book's page goes on to the page for writing about it, while the plan's page shares.
 */
#include "app/ReadingPlan/Celebrate/FinishCelebrateControllers.h"

#include "app/Common/UserInfo.h"
#include "app/ReadingPlan/Celebrate/PlanFinishReleaseFeelingViewController.h"
#include "app/Services/Plans/ZQReaderPlanManager.h"
#include "app/Shared/Plans/CelebrateLook.h"
#include "app/Shared/Sharing/ShareInfo.h"
#include "app/Shared/Sharing/SharePopupController.h"
#include "app/ZQFramework/Controller/ServersWords.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ReadPlanTrainFinishCelebrateViewController)
REGISTER_CLASS(ReadPlanPlanFinishCelebrateController)

namespace {
QString rewardText(const Ref<TrainingFinishRewardModel>& given) {
    // A missing reward is replaced by a newly made one, so the sentence can always be built.
    const auto reward = given ? given : make<TrainingFinishRewardModel>();
    return QString("获得%1银铃铛，%2积分，%3经验！")
        .arg(reward->silverBell)
        .arg(reward->score)
        .arg(reward->experience);
}
}

void FinishCelebrateController::buildUI() {
    ZQTableContentWithProxyViewController::buildUI();
    proxy->showsWholeLists = true;
    tableView->allowsSelection = false; // the rows only tell
    tableView->setBackgroundColor(CelebrateLook::red);
    // Starts the load before a subclass's buildUI goes on, so fetch must not count on anything
    // that is set up there after this call.
    loadData({});
}

void FinishCelebrateController::loadData(const QVariant&) { showLoading(tellServersWords(fetch())); }

Schemes ReadPlanTrainFinishCelebrateViewController::schemes() const {
    return {{"trainId", {Scheme::Required, "NSNumber"}},
            {"mediaId", {Scheme::Required, "NSNumber"}},
            {"lastSynDate", {Scheme::Required, "NSNumber"}}};
}

void ReadPlanTrainFinishCelebrateViewController::buildUI() {
    FinishCelebrateController::buildUI();
    // The lambda puts off building the ShareInfo until it is asked for; at this point the load has
    // only been started.
    CelebrateLook::dress(*this, [this] { return shareInfo(); });
    ADoffsetY = 40;
}

ZQPromptMetadata ReadPlanTrainFinishCelebrateViewController::promptMetadataForError(int code) {
    if (code != emptyResult) return {};
    // This emptiness may pass once the server has counted, so this prompt comes with
    // refreshAnswer(); other codes get an empty prompt.
    return {"ReadPlan_RankEmpty", "奖励和排名还在统计中", refreshAnswer()};
}

Ref<ShareInfo> ReadPlanTrainFinishCelebrateViewController::shareInfo() const {
    const auto info = make<ShareInfo>();
    info->moduleType = ContentKind::FinishedTraining;
    // Needs mediaModel to be set. The place is turned into a string so that both values go into
    // one arg call, and a "%2" in a book's title is left as it is.
    info->title = QString("我刚刚读完了《%1》,排名第%2名")
                      .arg(trainBusiness->mediaModel->title, QString::number(trainBusiness->rankIndex));
    info->summary = rewardText(trainBusiness->rewardModel) + CelebrateLook::invitation;
    info->imageURL = CelebrateLook::coverAddress(trainBusiness->mediaModel->coverPic);
    info->routeInfo->pageTitle = QString("#读书计划#%1,%2，@Velmora读书馆,%3")
                                     .arg(info->title, info->summary, CelebrateLook::invitation);
    info->routeInfo->pageURL =
        CelebrateLook::shareLink("train.html", {{"pubCustId", UserInfo::sharedInstance().userPubId},
                                                {"trainingId", QString::number(trainId)},
                                                {"mediaId", QString::number(mediaId)}});
    return info;
}

// What was finished without a network has no reward before the server knows of it.
AsyncTask<> ReadPlanTrainFinishCelebrateViewController::fetch() {
    ZQReaderPlanManager& plans = ZQReaderPlanManager::sharedReaderPlanManager();
    const auto training = plans.getLocalTrainingProgressByTrainingId(trainId);
    // The sync is started before the request but not waited for here. Without a local record, or
    // with one that needs no upload, the request goes out alone.
    if (training && training->isNeedUpload) plans.syncReaderPlan();
    return trainBusiness->getTrainingCelebrateInfoWithTainingId(trainId, mediaId);
}

void ReadPlanTrainFinishCelebrateViewController::continueBtnAction() {
    // The page gets its fields before it is pushed, so they are in place when it builds its view.
    // Like shareInfo, this needs mediaModel for the title.
    const auto page = make<PlanFinishReleaseFeelingViewController>();
    page->trainingId = trainId;
    page->mediaId = mediaId;
    page->lastSynDate = lastSynDate;
    page->trainName = trainBusiness->mediaModel->title;
    page->sourceType = PlanFinishReleaseFeelingViewController::AfterTraining;
    ZQRoute::route().pushView(page);
}

Schemes ReadPlanPlanFinishCelebrateController::schemes() const {
    return {{"planId", {Scheme::Required, "NSNumber"}}, {"processId", {Scheme::Required, "NSNumber"}}};
}

void ReadPlanPlanFinishCelebrateController::buildUI() {
    FinishCelebrateController::buildUI();
    CelebrateLook::dress(*this);
}

Ref<ShareInfo> ReadPlanPlanFinishCelebrateController::shareInfo() const {
    const TrainingFinishCelebrateRequest& result = *planBusiness->result;
    // The result itself has to be there, but its rank may be missing; an empty one then stands in,
    // so that days and place can still be read.
    const auto rank = result.myTrainingRank ? result.myTrainingRank : make<MyTrainingRankModel>();
    // Both texts are made once, because days goes into title and summary, and reward into summary
    // and page title.
    const QString days = QString("坚持阅读%1天").arg(rank->days), reward = rewardText(result.reward);
    const auto info = make<ShareInfo>();
    info->moduleType = ContentKind::FinishedPlan;
    info->title = QString("我刚刚完成了\"%1\",排名第%2名，%3")
                      .arg(result.planName, QString::number(rank->myRankIndex), days);
    info->summary = days + ',' + reward;
    // value(0) gives null for a plan without books, and imageURL is then left unset.
    if (const auto first = result.trainings.value(0))
        info->imageURL = CelebrateLook::coverAddress(first->coverPic);
    // Takes reward and not the summary: the title already ends with the days, which the summary
    // would repeat.
    info->routeInfo->pageTitle =
        QString("#读书计划#%1，%2@Velmora读书馆,%3").arg(info->title, reward, CelebrateLook::invitation);
    info->routeInfo->pageURL =
        CelebrateLook::shareLink("plan.html", {{"pubCustId", UserInfo::sharedInstance().userPubId},
                                               {"planId", QString::number(planId)},
                                               {"processId", QString::number(processId)}});
    return info;
}

// Needs a loaded result, since shareInfo reads planBusiness->result without a test.
void ReadPlanPlanFinishCelebrateController::continueBtnAction() {
    SharePopupController::shareController().shareWithInfo(shareInfo(), this);
}

#include "moc_FinishCelebrateControllers.cpp"
