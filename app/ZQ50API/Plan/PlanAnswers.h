/*
 * Answers to the calls about reading plans. Each answer is a ZQ50Request that picks its fields
 * from under "data" in the reply. Plans arrive as PlanDetail and books as Trainings, so the same
 * record serves whichever call brought it, and only the interest tag has a record of its own here.
 */
#pragma once

#include "app/ZQ50API/Plan/PlanRecords.h"

// An interest, which leads to recommended plans.
class ReadingPlanTags : public ZQModel {
    Q_OBJECT
    JSON_FIELD(qint64, createTime, "?")
    JSON_FIELD(qint64, isPlanTag, "?")
    JSON_FIELD(qint64, isRecommend, "?")
    JSON_FIELD(qint64, lastModifiedTime, "?")
    JSON_FIELD(qint64, tagId, "?")
    JSON_FIELD(QString, tagName, "?")
    JSON_FIELD(qint64, tagType, "?")
    JSON_FIELD(qint64, rowIndex, "-") // picks its colour
};

class ReadPlanDetailRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(Ref<PlanDetail>, planDetail, "data.planDetail?")
};

class ReadPlanJoinCountRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(quint64, planCount, "data.planCount?")
};

class MyReadingPlanRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QList<Ref<PlanDetail>>, myPlanList, "data.myPlanList?")
};

class ReadingPlanInterestTagRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QList<Ref<ReadingPlanTags>>, tags, "data.tags?")
};

// The picture comes beside the list and not within a plan, so it is there to use even when plans
// is empty.
class ReadingPlanRecommendRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QList<Ref<PlanDetail>>, plans, "data.plans?")
    JSON_FIELD(QString, imgUrl, "data.imgUrl?") // for the card of a plan of one's own
};

// The counterpart of ReadingPlanRecommendRequest for single books: same shape, but with Trainings
// in place of whole plans.
class ReadingPlanRecommendTrainingRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QList<Ref<Trainings>>, trainings, "data.trainings?")
    JSON_FIELD(QString, imgUrl, "data.imgUrl?")
};

class ReadingPlanCustomPlanRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(Ref<PlanDetail>, plan, "data.plan?")
};

// The list holds one page, so compare totalCount with what has been gathered over the pages, not
// with this list's length.
class SearchTrainingRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QList<Ref<Trainings>>, searchTrainingList, "data.searchTrainingList?")
    JSON_FIELD(qint64, totalCount, "data.totalCount?") // on all pages
};
