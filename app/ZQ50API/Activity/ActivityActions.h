/*
 * Declares the calls that list reading activities, join or quit one, and ask whether the user is
 * in it. Each returns a task that carries a model object, whose JSON_FIELD lines name the paths in
 * the answer. The two list types read the same path into different elements: ActivityListRequest
 * holds the activities themselves, ActivityListWrap their posts.
 */
#pragma once

#include "app/ZQ50API/Post/PostRecords.h"
#include "platform/core/AsyncTask.h"
#include "platform/core/NSRange.h"

// Also the answer type of joinReadActivityWithMediaDigestId, so a change to the fields has to suit
// that answer as well.
class ActivityListRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QList<Ref<Activitylist>>, activityList, "data.activityList?")
    JSON_FIELD(QString, currentDate, "?")
    JSON_FIELD(QString, systemDate, "?")
    JSON_FIELD(qint64, index, "?")
};

// A column of activities, as their posts.
class ActivityListWrap : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QList<Ref<BarPostListModel>>, activityList, "data.activityList?")
    JSON_FIELD(QString, name, "data.name?")
    JSON_FIELD(qint64, total, "data.total?")
    JSON_FIELD(QString, currentDate, "?")
    JSON_FIELD(QString, systemDate, "?")
    JSON_FIELD(QString, columnCode, "?")
    JSON_FIELD(QString, columnEndTime, "?")
    JSON_FIELD(QString, icon, "?")
    JSON_FIELD(QString, tips, "?")
    JSON_FIELD(qint64, columnType, "?")
    JSON_FIELD(qint64, count, "?")
    JSON_FIELD(bool, isShowHorn, "?")
};

class JoinActivityResult : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(bool, isJoin, "data.isJoin?")
};

namespace ZQ50API {
AsyncTask<Ref<ActivityListRequest>>
fetchRecommendActivityListWithPlanId(const QString& planId, const QString& index, const QString& pageSize);
AsyncTask<Ref<ActivityListRequest>> fetchMyActivityListWithPage(const QString& page, const QString& pageSize);
// The window is a range here, where the calls above take a page as text.
AsyncTask<Ref<ActivityListWrap>> fetchMoreFeatureActivityListWith(const QString& columnCode, NSRange range);

// The type is 1 to join and 0 to quit.
AsyncTask<Ref<ActivityListRequest>> joinReadActivityWithMediaDigestId(const QString& postId,
                                                                      const QString& type);
AsyncTask<Ref<JoinActivityResult>> isJoinActivityWithMediaDigestId(const QString& postId, int type);
}
