/*
 * Loads an activity in two steps, the post and then the celebration data for the plan it names,
 * and turns the result into table rows. The post found first is attached to the second answer, so
 * one detail object carries everything the rows show. Rows are built only when both steps succeed;
 * after a failure detailViewModels keeps its former content. The static methods need no loaded
 * state: they fetch an activity afresh, pass on joining and quitting, and share.
 */
#include "app/ReadingActivity/Detail/ReadingActivityDetailBusiness.h"

#include "app/Common/UserInfo.h"
#include "app/Shared/Plans/CelebrateLook.h"
#include "app/Shared/Sharing/ShareInfo.h"
#include "app/Shared/Sharing/SharePopupController.h"
#include "app/ZQ50API/Post/PostActions.h"
#include "app/ZQFramework/Network/Refusals.h"

ReadingActivityDetailBusiness::Detail ReadingActivityDetailBusiness::getDetailInfoWithMediaDigestId(
    qint64 postId, const Ref<BarPostListModel>& loaded, quint64 comeFromWhere, double introduceCellHeight) {
    // A post handed in becomes a finished task, so both cases go through the same chain and only
    // the second costs a request.
    const auto post = loaded ? AsyncTask<Ref<BarPostListModel>>::withValue(loaded)
                             : ZQ50API::fetchPostDetailWithArticleId(QString::number(postId))
                                   .then(this, [](const auto& answer) { return answer->articleDetailModel; });
    return askForContent(post.then(this, getReadActivityCelebrateInfo))
        .then(this, [=, this](const Ref<ActivityDetailRequest>& detail) {
            // Set before the rows are built, since two of them take this detail as their model.
            detail->comeFromWhere = comeFromWhere;
            buildRows(detail, introduceCellHeight);
            return detail;
        });
}

ReadingActivityDetailBusiness::Detail
ReadingActivityDetailBusiness::getReadActivityCelebrateInfo(const Ref<BarPostListModel>& post) {
    // A post without an activity ends as an error. Whoever gets a detail can therefore rely on
    // activityInfo and its planActivityInfo being there.
    if (!post || !post->planActivityInfo) return Detail::withError(emptyError());
    const Activitylist& activity = *post->planActivityInfo;
    return ZQ50API::fetchReadActivityCelebrateInfoWithPubCustId<ActivityDetailRequest>(
               UserInfo::sharedInstance().userPubId, activity.planId, activity.paId, 0, 10, false)
        .then(nullptr, [post](const Ref<ActivityDetailRequest>& detail) {
            // buildRows gives this post to the overview and the introduction, so it has to be
            // attached before that runs.
            detail->activityInfo = post;
            return detail;
        });
}

void ReadingActivityDetailBusiness::buildRows(const Ref<ActivityDetailRequest>& detail,
                                              double introduceCellHeight) {
    using Row = ZQ50TableViewCellViewModel;
    // The order matters: ReadingActivityDetailController reaches the introduction as row 1 to
    // change its height. A height of 180 is taken as it is, while 0 becomes unknownHeight. The
    // last row depends on whether there are members to list.
    detailViewModels = {
        Row::modelWithNib("ActivityDetailOverviewCell", detail->activityInfo),
        Row::modelWithNib("ActivityDetailIntroduceCell", detail->activityInfo,
                          introduceCellHeight > 0 ? introduceCellHeight : Row::unknownHeight),
        Row::modelWithNib("ActivityDetailReadPlanCell", detail, 235),
        detail->members().isEmpty() ? Row::modelWithNib("ActivityReadInfoCell", detail, 30)
                                    : Row::modelWithNib("ActivityDetailMemberListCell", detail),
    };
}

AsyncTask<Ref<Activitylist>> ReadingActivityDetailBusiness::fetchActivityOfPost(qint64 postId) {
    using Activity = AsyncTask<Ref<Activitylist>>;
    // Asks every time, even if the page has the post, because the answer is to be the present
    // state.
    return ZQ50API::fetchPostDetailWithArticleId(QString::number(postId))
        .then(nullptr, [](const Ref<BarPostListWrapModel>& answer) {
            const Ref<BarPostListModel> post = answer->articleDetailModel;
            // A missing post and a post without an activity both end as Gone, so success never
            // brings a null activity.
            return post && post->planActivityInfo
                       ? Activity::withValue(post->planActivityInfo)
                       : Activity::withError({ZQAPI::domain, Refusal::Gone, "活动不存在"});
        });
}

AsyncTask<Ref<JoinActivityResult>>
ReadingActivityDetailBusiness::isJoinActivityWithMediaDigestId(qint64 postId, int type) {
    return ZQ50API::isJoinActivityWithMediaDigestId(QString::number(postId), type);
}

void ReadingActivityDetailBusiness::shareWithActivityInfo(const BarPostListModel& post,
                                                          UIViewController* page) {
    // The post must have an activity, as it is dereferenced unchecked; the page's share command
    // tests for it first.
    const Activitylist& activity = *post.planActivityInfo;
    const auto info = make<ShareInfo>();
    info->moduleType = ContentKind::ReadingActivity;
    info->title = activity.name;
    info->summary = activity.descs;
    info->image = UIImage::imageNamed("AppIcon60x60");
    info->routeInfo->pageTitle =
        QString("#读书活动#我参与了Velmora读书App的《%1》活动,让我们一起组团对抗懒惰！@Velmora读书馆")
            .arg(activity.name);
    info->routeInfo->pageURL = shareUrlWithPlanActivityInfo(activity);
    SharePopupController::shareController().shareWithInfo(info, page);
}

QString ReadingActivityDetailBusiness::shareUrlWithPlanActivityInfo(const Activitylist& activity) {
    // The link names the activity's post and bar as well as the user who shares it.
    return CelebrateLook::shareLink("activity_detail.html",
                                    {{"DigestId", QString::number(activity.digestId)},
                                     {"barId", QString::number(activity.barId)},
                                     {"custId", UserInfo::sharedInstance().userPubId}});
}

#include "moc_ReadingActivityDetailBusiness.cpp"
