/*
 * Shows the figures of a day's reading, which arrive as parameters of the page and not by a
 * request of its own. buildData() turns them into label texts, and shareInfo() puts those same
 * texts into its sentence, so it gives a full one only after buildData(). From here the user can
 * go on to write about the training, for which continueBtnAction() passes on the ids and the name.
 */
#include "app/ReadingPlan/Celebrate/ReadPlanEveryDayCelebrateController.h"

#include "app/Common/UserInfo.h"
#include "app/ReadingPlan/Celebrate/PlanFinishReleaseFeelingViewController.h"
#include "app/Shared/Plans/CelebrateLook.h"
#include "app/Shared/Sharing/ShareInfo.h"
#include "app/ZQ50UI/Controller/ZQ50NavigationController.h"
#include "app/ZQFramework/Category/NSDate/Compare.h"
#include "app/ZQFramework/Category/ZQ50Formater.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"
#include "platform/core/Now.h"

REGISTER_CLASS(ReadPlanEveryDayCelebrateController)

Schemes ReadPlanEveryDayCelebrateController::schemes() const {
    Schemes all{{"coverPic", {Scheme::Required, "NSString"}}, {"trainName", {Scheme::Required, "NSString"}}};
    for (const char* number : {"timeCost", "readWordCount", "totalFinishRate", "todayFinishRate", "trainId",
                               "mediaId", "lastSynDate"})
        all.insert(number, {Scheme::Required, "NSNumber"});
    return all;
}

void ReadPlanEveryDayCelebrateController::buildData() {
    // The constant has the type of timeCost because std::max takes two values of one type. A
    // reading time of 20'000 is raised to 60'000, so the label doesn't go below one minute.
    constexpr quint64 minute = 60'000;
    // Whoever has read all of a book may go on reading it, and is rewarded when the training is stopped.
    if (totalFinishRate >= 1) cheerLabel->setText("全书已读完，终止阅读后即可领取奖励");
    timeCostLabel->setText(NSDate::timeStringForDuration(std::max(timeCost, minute)));
    // A negative count becomes 0 before the cast, since a negative double has no defined value as
    // an unsigned integer. The cast drops the fraction: 1234.7 becomes 1234.
    wordCountLabel->setText(ZQ50Formater::stringFromWordCount(quint64(std::max(readWordCount, 0.0))));
    percentDayLabel->setText(CelebrateLook::percentText(todayFinishRate));
    percentAllLabel->setText(CelebrateLook::percentText(totalFinishRate));
    CelebrateLook::showCover(*coverImageView, coverPic);
    bookNameLabel->setText(trainName);
}

void ReadPlanEveryDayCelebrateController::buildUI() {
    ZQViewController::buildUI();
    // The lambda puts off shareInfo() until it is called, so the texts are read at that time and
    // not while the page is being built.
    CelebrateLook::dress(*this, [this] { return shareInfo(); });
}

Ref<ShareInfo> ReadPlanEveryDayCelebrateController::shareInfo() const {
    const auto info = make<ShareInfo>();
    info->moduleType = ContentKind::DayCelebration;
    // All five texts go into one call of arg(), which replaces the places in a single pass. With a
    // chain of calls, a book name that contains "%2" would be taken for a place itself.
    info->title = QString("今日阅读了《%1》的%2，用时%3，阅读量%4，总进度%5")
                      .arg(trainName, percentDayLabel->text(), timeCostLabel->text(), wordCountLabel->text(),
                           percentAllLabel->text());
    info->summary = CelebrateLook::invitation;
    info->imageURL = CelebrateLook::coverAddress(coverPic);
    info->routeInfo->pageTitle = QString("#读书计划#%1，%2@Velmora读书馆").arg(info->title, info->summary);
    // readDate is the day on which shareInfo() is called. It isn't derived from lastSynDate.
    info->routeInfo->pageURL =
        CelebrateLook::shareLink("day.html", {{"trainingId", QString::number(trainId)},
                                              {"pubCustId", UserInfo::sharedInstance().userPubId},
                                              {"mediaId", QString::number(mediaId)},
                                              {"readDate", currentDateTime().toString("yyyy-MM-dd")}});
    return info;
}

void ReadPlanEveryDayCelebrateController::continueBtnAction() {
    // The next page publishes under both ids, so nothing opens while either of them is 0.
    if (!trainId || !mediaId) return;
    const auto page = make<PlanFinishReleaseFeelingViewController>();
    page->trainingId = trainId;
    page->mediaId = mediaId;
    page->lastSynDate = lastSynDate;
    page->trainName = trainName;
    page->sourceType = PlanFinishReleaseFeelingViewController::AfterDay;
    // A presented page presents the next one too, inside a navigation controller made for it.
    // Otherwise the route pushes it.
    if (CelebrateLook::isPresented(*this))
        presentViewController(make<ZQ50NavigationController>(page), true);
    else
        ZQRoute::route().pushView(page);
}

#include "moc_ReadPlanEveryDayCelebrateController.cpp"
