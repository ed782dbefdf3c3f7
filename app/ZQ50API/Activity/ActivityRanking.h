/*
 * Models an activity's ranking as rows ready to show, and starts the request for it.
 * ActivityDetailRequest keeps the decoded ranks apart from its rows: members() derives the rows
 * once, and setMembers() puts others in their place. The parameters are put together in the source
 * file, while the loading is a template here, so that a caller can pick the type the answer is
 * decoded into.
 */
#pragma once

#include "app/ZQ50API/Plan/Celebration.h"
#include "app/ZQ50API/Post/PostRecords.h"
#include "app/ZQFramework/Network/ZQAPI.h"

// One row of an activity's ranking.
class ActivityMember : public MyTrainingRankModel {
    Q_OBJECT
    Q_CLASSINFO("rankIconName", "-")
    Q_PROPERTY(QString rankIconName READ rankIconName WRITE setRankIconName)
    JSON_FIELD(bool, showMyRank, "-") // it is the user's own
public:
    QString rankIconName() const; // the medal of the first three; else what was set
    void setRankIconName(const QString& name) { iconName = name; }

private:
    QString iconName;
};

class ActivityDetailRequest : public ZQ50Request {
    Q_OBJECT
    Q_PROPERTY(QString fromBarInfo READ fromBarInfo)
    JSON_FIELD(Ref<MyTrainingRankModel>, myTrainingRank, "data.myTrainingRank?")
    JSON_FIELD(QList<Ref<TrainingFinishTopsModel>>, trainingTops, "data.trainingTops?")
    JSON_FIELD(Ref<BarPostListModel>, activityInfo, "-") // the activity's post
    JSON_FIELD(quint64, comeFromWhere, "-")
public:
    using Members = QList<Ref<ActivityMember>>;

    QString fromBarInfo() const;
    const Members& members(); // the user's own row, then the top list; made once
    // After this, members() returns the given list and no longer looks at the decoded ranks.
    void setMembers(const Members& members) { rows = members; }

private:
    // No value means not made yet; an empty list means made, without rows.
    std::optional<Members> rows;
};

namespace ZQ50API {
Ref<ZQNetworkParam> activityCelebrateParam(const QString& pubCustId, qint64 planId, qint64 activityId,
                                           qint64 start, qint64 end, bool getRankOnly);

template <typename Answer = TrainingFinishCelebrateRequest>
AsyncTask<Ref<Answer>> fetchReadActivityCelebrateInfoWithPubCustId(const QString& pubCustId, qint64 planId,
                                                                   qint64 activityId, qint64 start,
                                                                   qint64 end, bool getRankOnly) {
    return ZQAPI::loadWithParam<Answer>(
        activityCelebrateParam(pubCustId, planId, activityId, start, end, getRankOnly));
}
}
