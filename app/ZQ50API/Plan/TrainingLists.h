/*
 * Records for what the readers of a training have done and how they rank, with the two answers
 * that bring them. In both answers the records lie under "data", while systemDate and currentDate
 * are read from the top level of the reply. People appear as a UserBaseInfo within each record.
 */
#pragma once

#include "app/ZQFramework/Network/ZQRequest.h"

// The news and the ranking of a training.

class Trainingnews : public ZQModel {
    Q_OBJECT
    JSON_FIELD(qint64, custId, "?")
    JSON_FIELD(qint64, trainingFinishRate, "?")
    JSON_FIELD(qint64, processId, "?")
    JSON_FIELD(qint64, mediaId, "?")
    JSON_FIELD(qint64, trainingId, "?")
    JSON_FIELD(qint64, lastModifyTime, "?") // the list's cursor
    JSON_FIELD(double, todayFinishRate, "?")
    JSON_FIELD(double, dailyTargetFinishRate, "?")
    JSON_FIELD(qint64, trainingStatus, "?")
    JSON_FIELD(Ref<UserBaseInfo>, userBaseInfo, "?")
    JSON_FIELD(QString, todayFinishDesc, "?") // what the user wrote about the day
};

// The user's own place, which comes apart from the ranking's rows. Its names differ from those of
// Trainingtops (myUserInfo for userBaseInfo, myRankIndex for rankIndex), so code that draws a row
// can't take one for the other unchanged.
class Mytrainingrank : public ZQModel {
    Q_OBJECT
    JSON_FIELD(double, weekFinishRate, "?")
    JSON_FIELD(qint64, lastModifyTime, "?")
    JSON_FIELD(Ref<UserBaseInfo>, myUserInfo, "?")
    JSON_FIELD(qint64, myRankIndex, "?")
};

// rankIndex is unsigned while myRankIndex is signed; convert one of them before comparing the two.
class Trainingtops : public ZQModel {
    Q_OBJECT
    JSON_FIELD(double, todayFinishRate, "?")
    JSON_FIELD(double, weekFinishRate, "?")
    JSON_FIELD(qint64, processId, "?")
    JSON_FIELD(qint64, mediaId, "?")
    JSON_FIELD(qint64, trainingId, "?")
    JSON_FIELD(qint64, lastModifyTime, "?")
    JSON_FIELD(qint64, custId, "?")
    JSON_FIELD(Ref<UserBaseInfo>, userBaseInfo, "?")
    JSON_FIELD(quint64, rankIndex, "?")
};

// To go on from this page, take lastModifyTime from an item of trainingNews; an empty list gives
// no cursor.
class TrainingNewsWrap : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QString, systemDate, "?")
    JSON_FIELD(QList<Ref<Trainingnews>>, trainingNews, "data.trainingNews?")
    JSON_FIELD(QString, currentDate, "?")
};

class TrainingTopsWrap : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(Ref<Mytrainingrank>, myTrainingRank, "data.myTrainingRank?")
    JSON_FIELD(QList<Ref<Trainingtops>>, trainingTops, "data.trainingTops?")
    JSON_FIELD(QString, currentDate, "?")
    JSON_FIELD(QString, systemDate, "?")
};
