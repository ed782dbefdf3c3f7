/*
 * Loads a plan and turns it into the rows of its page. takePlan chooses where the activity rows
 * come from, and publish puts them behind the training rows once they are there, or publishes the
 * trainings alone when they fail. For the user's own activity two more requests follow one
 * another, the post and then its comments. Apart from this loading, allPlanTrainingViewModels
 * works out how far each training should be on each remaining day.
 */
#include "app/ReadingPlan/Detail/ReadPlanDetailBusiness.h"

#include "app/ReadingPlan/Choosing/PlanPage.h"
#include "app/ReadingPlan/Detail/ReadActivityBusiness.h"
#include "app/Services/Plans/PlanProgress.h"
#include "app/Services/Posting/CommentBusiness.h"
#include "app/Services/Posting/PostDetailBusiness.h"
#include "app/ZQ50API/Plan/PlanActions.h"
#include "app/ZQFramework/Category/RoundToThreeDecimals.h"
#include "platform/core/Log.h"

#include <cmath>

namespace {
using DetailRow = ZQ50TableViewCellViewModel;

constexpr int commentsShown = 20;
// Bounds the projection, which makes one map for each day: however many days the plan claims to
// have left, there are at most 3651.
constexpr qint64 longestPlan = 3650; // in days

// Only what stands in it is tapped.
Ref<DetailRow> stillRow(const QString& cell, const QVariant& model = {},
                        double height = DetailRow::unknownHeight) {
    const auto row = DetailRow::modelWithReuseIdentifier(cell, model, {}, height);
    row->isStill = true;
    return row;
}

Ref<DetailRow> sectionRow(const QString& title) {
    const auto section = make<ActivitySectioinModel>();
    section->title = title;
    return stillRow("ReadActivitySectionCell", QVariant::fromValue(section));
}
}

ReadPlanDetailBusiness::ReadPlanDetailBusiness()
    : readActivityBusiness(make<ReadActivityBusiness>()),
      postDetailBusiness(make<PostDetailBusiness>()),
      commentBusiness(make<CommentBusiness>()) {}

ReadPlanDetailBusiness::~ReadPlanDetailBusiness() { LogVerbose("ReadPlanDetailBusiness 安全释放"); }

AsyncTask<> ReadPlanDetailBusiness::fetchReadPlanDetailWithPlanId(const QString& planId, qint64 pageDate,
                                                                  const QString& index) {
    // The returned task ends when takePlan has run, which starts the activity requests but doesn't
    // wait for them. The rows may therefore be published later.
    return PlanPage::planOf(ask(ZQ50API::fetchReadPlanDetailWithPlanId(planId, pageDate), "plan"))
        .then(this, [this, index](const Ref<PlanDetail>& plan) { takePlan(plan, index); });
}

void ReadPlanDetailBusiness::takePlan(const Ref<PlanDetail>& plan, const QString& index) {
    // Set but not cleared here, so a later load doesn't undo it.
    if (plan->wasQuit()) isQuitPlan = true;
    bookCellCount = plan->trainings.size();
    // The mark makes the last cell's bottom gap thinner. An empty list has no last element to
    // take.
    if (bookCellCount) plan->trainings.last()->isLastTrain = true;
    isMyActivity = plan->isJoinActivity == 1;
    // Three cases: 1 shows the user's own activity, 0 a recommended one, and any other value none,
    // without a request.
    const auto activity = isMyActivity                ? ownActivityRows(plan->mediaDigestId)
                          : plan->isJoinActivity == 0 ? recommendedActivityRows(plan->planId, index)
                                                      : AsyncTask<CellViewModels>::withValue({});
    // Each load takes a number, and one that is no longer the latest is dropped. If load 1 answers
    // after load 2 has begun, 1 differs from 2 and its rows can't replace the newer ones.
    activity.continueWith(this, [this, plan, load = ++loads](const AsyncTask<CellViewModels>& rows) {
        if (load == loads) publish(plan, rows.succeeded() ? rows.result() : CellViewModels());
    });
}

AsyncTask<CellViewModels> ReadPlanDetailBusiness::recommendedActivityRows(qint64 planId,
                                                                          const QString& index) {
    return readActivityBusiness->fetchRecommendActivityListWithPlanId(QString::number(planId), index, "1")
        .then(this, [this](const Ref<ActivityListRequest>& answer) {
            // No activity means no heading either.
            if (answer->activityList.isEmpty()) return CellViewModels();
            postId = answer->activityList.first()->digestId;
            CellViewModels rows{sectionRow("推荐读书活动")};
            for (const Ref<Activitylist>& activity : answer->activityList) {
                activity->isMyActivity = false;
                rows << DetailRow::modelWithNib("RecommendActivityCell", activity);
            }
            return rows << stillRow("PlaceholderCell", {}, 40);
        });
}

AsyncTask<CellViewModels> ReadPlanDetailBusiness::ownActivityRows(qint64 post) {
    return postDetailBusiness->loadPostDetailInfoWithArticleId(post).then(
        this, [this](const Ref<BarPostListModel>& article) {
            const Ref<Activitylist> activity = article->planActivityInfo;
            // The post may carry no activity; the plan is then shown without this section.
            if (!activity) return AsyncTask<CellViewModels>::withValue({});
            postId = activity->digestId;
            activity->isMyActivity = true;
            const CellViewModels rows{sectionRow("我的读书活动"),
                                      DetailRow::modelWithReuseIdentifier("MyActivityCell", activity)};
            // continueWith rather than then: if the comments fail, the heading and the activity
            // are still shown. commentRows reads the comments from the business's model, so it has
            // to wait for this answer.
            return commentBusiness
                ->getCommentListWithTargetId(QString::number(postId), TargetSource::Post, "0", 0)
                .continueWith(this, [this, rows](const auto& comments) {
                    return comments.succeeded() ? rows + commentRows() : rows;
                });
        });
}

// Without their replies, and only to be read.
CellViewModels ReadPlanDetailBusiness::commentRows() const {
    CellViewModels rows;
    for (const Ref<DetailRow>& thread :
         commentBusiness->model().value<CellViewModels>().mid(0, commentsShown)) {
        // The first of the group is the comment itself; the row made from it alone leaves the
        // replies out.
        const Ref<CommentListItemModel> comment = CommentBusiness::groupOf(*thread).first();
        comment->isHaveNoPermission = comment->bShowMore = true;
        rows << CommentBusiness::rowOf({comment});
    }
    // A full twenty is taken as the sign that there may be more. With 19 the row is left out.
    if (rows.size() == commentsShown)
        rows << DetailRow::modelWithReuseIdentifier("MoreCommentCell", make<MoreCommentModel>(), {}, 35);
    return rows;
}

void ReadPlanDetailBusiness::publish(const Ref<PlanDetail>& plan, const CellViewModels& activityRows) {
    trainsCellViewModels.clear();
    for (const Ref<Trainings>& training : plan->trainings)
        trainsCellViewModels << stillRow("ReadPlanDetailCell", QVariant::fromValue(training));
    // The plan is set before the rows, which belong to it.
    setModel(QVariant::fromValue(plan));
    setPlanDetailCellViewModels(trainsCellViewModels + activityRows);
}

ReadPlanDetailBusiness::Projection
ReadPlanDetailBusiness::allPlanTrainingViewModels(const QList<Ref<Trainings>>& trainings, qint64 remainDays) {
    // The trainings not yet finished share each day equally. Take two with a daily target of 0.5,
    // at 0.5 and 0. Day 1 adds 0.25 to both: 0.75 and 0.25. On day 2 the first reaches 1 and drops
    // out, so the second gets the full 0.5 and stands at 0.75; on day 3 it is finished too.
    int remaining = 0;
    QMap<qint64, double> reached; // by the day before
    for (const Ref<Trainings>& training : trainings) {
        training->isFuthureFinished = training->trainingStatus == ZQTrainingReadProgress::ended;
        remaining += !training->isFuthureFinished;
        reached[training->mtId] = training->totalFinishRate;
    }
    const auto project = [&](Trainings& training, qint64 day) {
        // A reference into the map: the unrounded sum is carried from day to day, and just the
        // value given to the training is rounded, so rounding errors don't add up.
        double& rate = reached[training.mtId];
        // Day 0 is today and shows what has been reached so far. The divisor can't be 0, because
        // the training being projected is itself still counted.
        if (day > 0) rate += training.dailyTargetFinishRate / remaining;
        training.expectTotalFinishRate = std::min(ZQRoundToThreeDecimals(rate), 1.0);
        training.isFuthureFinished = training.expectTotalFinishRate == 1;
        // Takes effect at once, so trainings later in the list gain the freed share on the same
        // day; their order therefore matters.
        if (training.isFuthureFinished && training.totalFinishRate < 1) --remaining;
    };
    Projection days;
    // The index of a map is its distance from today: 3 remaining days give 4 maps, and a negative
    // number gives none.
    for (qint64 day = 0; day <= std::min(remainDays, longestPlan); ++day) {
        QMap<qint64, float>& rates = days.emplace_back();
        for (const Ref<Trainings>& training : trainings) {
            // Finished trainings are passed over but still entered below, so each day's map has
            // every training. The projection writes into the trainings themselves, which are left
            // with the values of the last day.
            if (!training->isFuthureFinished) project(*training, day);
            rates[training->mtId] = float(training->expectTotalFinishRate);
        }
    }
    return days;
}

void ReadPlanDetailBusiness::updateTrainModel(Trainings& training, const ZQTrainingReadProgress* progress) {
    // Without stored progress the training keeps its own rates.
    if (!progress) return;
    // Rounds to the nearest thousandth: 0.12345 becomes 123.45, then 123, then 0.123.
    const auto toThreeDecimals = [](double rate) { return std::nearbyint(rate * 1000) / 1000; };
    training.todayFinishRate = toThreeDecimals(progress->todayFinishRate);
    training.totalFinishRate = toThreeDecimals(progress->totalFinishRate);
    training.trainingStatus = progress->trainingStatus;
}

AsyncTask<> ReadPlanDetailBusiness::quitReadPlanWithId(qint64 planId, const QString& reasonIds,
                                                       const QString& reasonOther) {
    return ZQ50API::quitReadPlanWithId(QString::number(planId), reasonIds, reasonOther).withoutValue();
}

#include "moc_ReadPlanDetailBusiness.cpp"
