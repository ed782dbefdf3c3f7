/*
 * Fetches the celebration of a finished training or plan, turns the answer into table rows, and
 * sends the words a reader writes about a training. CelebrateRows writes the kind and the place
 * into the answer's own entries before it wraps them. A training is shown once its answer has both
 * a reward and a rank, whereas a plan is shown from its first answer. In both, the public fields
 * are filled before setModel, so they are current when the rows appear.
 */
#include "app/Shared/Plans/CelebrateBusinesses.h"

#include "app/Common/UserInfo.h"
#include "app/ZQ50API/Plan/PlanActions.h"
#include "app/ZQFramework/Business/Sending.h"
#include "app/ZQFramework/Network/Refusals.h"

namespace {
using CelebrateRow = ZQ50TableViewCellViewModel;
using CelebrateAnswer = Ref<TrainingFinishCelebrateRequest>;

constexpr int mostRepeatedLoads = 120;
constexpr int medalPlaces = 3;

// Takes the request as a function, so that nothing is sent without an id. An empty id gives a task
// that has already failed, which callers handle like a refusal from the server.
template <typename Request>
AsyncTask<CelebrateAnswer> withPublicId(Request request) {
    const QString id = UserInfo::sharedInstance().userPubId;
    return id.isEmpty()
               ? AsyncTask<CelebrateAnswer>::withError({ZQAPI::domain, Refusal::LoginExpired, "请重新登录"})
               : request(id);
}
}

Ref<CelebrateRow> CelebrateRows::own(const Ref<MyTrainingRankModel>& rank, Kind kind) {
    // Changes the answer's own model; the row shares it through the Ref.
    rank->type = kind;
    return CelebrateRow::modelWithNib("ReadPlanCelebrateTopThreeCell", rank);
}

CellViewModels CelebrateRows::ranking(const QList<Ref<TrainingFinishTopsModel>>& tops, Kind kind,
                                      qint64 place) {
    CellViewModels rows;
    for (const auto& entry : tops) {
        // Place starts as the number of places before the list and is raised first. From 0 the
        // entries get 1, 2, 3 and then 4, which is the first to take the plainer cell; after 20
        // earlier places the first gets 21.
        entry->rankIndex = ++place;
        entry->type = kind;
        rows << CelebrateRow::modelWithNib(place <= medalPlaces ? "ReadPlanCelebrateTopThreeCell"
                                                                : "ReadPlanCelebrateAfterThirdCell",
                                           entry);
    }
    return rows;
}

CellViewModels CelebrateRows::rankingWithHeading(const QList<Ref<TrainingFinishTopsModel>>& tops, Kind kind) {
    // Without this an empty ranking would leave its heading standing alone.
    if (tops.isEmpty()) return {};
    return CellViewModels{CelebrateRow::modelWithNib("TrainCelebrateRankCell", QVariant())} +
           ranking(tops, kind);
}

CellViewModels CelebrateRows::trainings(const QList<Ref<TrainingFinishTrainingModel>>& trainings, Kind kind) {
    CellViewModels rows;
    for (const auto& training : trainings) {
        training->type = kind;
        rows << CelebrateRow::modelWithNib("ReadPlanFinishCelebrateTrainCell", training);
    }
    return rows;
}

AsyncTask<> TrainFinishCelebrateBusiness::getTrainingCelebrateInfoWithTainingId(qint64 trainingId,
                                                                                qint64 mediaId) {
    // Capturing by reference is fine here, as withPublicId calls the function before it returns.
    const auto request = withPublicId([&](const QString& id) {
        return ZQ50API::trainingCelebrateWithPubCustId(id, quint64(trainingId), quint64(mediaId));
    });
    return askForContent(request).then(this, [=, this](const CelebrateAnswer& answer) {
        // The count is compared before it grows, so the values 0 to 119 ask again and the next
        // incomplete answer ends in the error. Returning the new task makes the caller's task last
        // until the final answer.
        if (answer->reward && answer->myTrainingRank)
            show(answer);
        else if (loadCount++ < mostRepeatedLoads)
            return getTrainingCelebrateInfoWithTainingId(trainingId, mediaId);
        else
            setError(emptyError());
        return AsyncTask<>::withValue({});
    });
}

// Needs an answer with a reward and a rank, which the caller has checked; the rank is dereferenced
// here.
void TrainFinishCelebrateBusiness::show(const CelebrateAnswer& answer) {
    constexpr auto kind = TrainingFinishCelebrateRequest::OfTraining;
    answer->type = kind;
    rewardModel = answer->reward;
    rankIndex = answer->myTrainingRank->myRankIndex;
    // An answer without media leaves the earlier model in place, so mediaModel doesn't become
    // null.
    if (answer->media) mediaModel = answer->media;
    const CellViewModels top{
        CelebrateRow::modelWithReuseIdentifier("ReadPlanTrainFinishCelebrateHeadCell", answer),
        CelebrateRows::own(answer->myTrainingRank, kind)};
    setModel(QVariant::fromValue(top + CelebrateRows::rankingWithHeading(answer->trainingTops, kind)));
}

AsyncTask<> PlanFinishCelebrateBusiness::getPlanCelebrateInfoWithPlanId(qint64 planId, qint64 processId) {
    const auto request = withPublicId([&](const QString& id) {
        return ZQ50API::planCelebrateWithPubCustId(id, quint64(planId), quint64(processId));
    });
    return askForContent(request).then(this, [this](const CelebrateAnswer& answer) {
        constexpr auto kind = TrainingFinishCelebrateRequest::OfPlan;
        answer->type = kind;
        result = answer;
        CellViewModels rows{
            CelebrateRow::modelWithReuseIdentifier("ReadPlanPlanFinishCelebrateHeadCell", answer)};
        // A plan may come without a rank of one's own; that row is then left out and the others
        // move up.
        if (answer->myTrainingRank) rows << CelebrateRows::own(answer->myTrainingRank, kind);
        rows << CelebrateRow::modelWithNib("ReadPlanFinishCelebratePlanCell", answer)
             << CelebrateRows::trainings(answer->trainings, kind)
             << CelebrateRows::rankingWithHeading(answer->trainingTops, kind);
        setModel(QVariant::fromValue(rows));
    });
}

AsyncTask<> PlanFinishReleaseFeelingBusiness::releaseTrainingFeelingWithTrainingId(qint64 trainingId,
                                                                                   qint64 mediaId,
                                                                                   const QString& content,
                                                                                   quint64 lastDate) {
    const QVariantMap parameters{{"trainingId", trainingId},
                                 {"mediaId", mediaId},
                                 {"todayFinishDesc", content},
                                 {"lastSynDate", lastDate}};
    // The key names this sending, so that a second one is recognised while the first is under way.
    // The server's answer is dropped, as callers only learn whether it worked.
    return sendOnce(*this, "words", [&] {
        return ZQ50API::releaseTrainingFeelingWithParameterData(parameters).withoutValue();
    });
}

#include "moc_CelebrateBusinesses.cpp"
