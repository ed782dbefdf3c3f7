#pragma once

#include "app/ZQFramework/Network/ZQRequest.h"

#include <QDateTime>

// Prices are fen, times milliseconds since 1970, and rates shares of a book or a plan from 0 to 1.

// Somebody who takes part in a training.
class Joinusers : public ZQModel {
    Q_OBJECT
    JSON_FIELD(qint64, gender, "?")
    JSON_FIELD(qint64, displayId, "?")
    JSON_FIELD(QString, introduct, "?")
    JSON_FIELD(qint64, barOwnerLevel, "?")
    JSON_FIELD(qint64, level, "?")
    JSON_FIELD(QString, nickNameAll, "?")
    JSON_FIELD(bool, createBar, "?")
    JSON_FIELD(qint64, custId, "?")
    JSON_FIELD(qint64, integral, "?")
    JSON_FIELD(QString, nickName, "?")
    JSON_FIELD(QString, pubCustId, "?")
    JSON_FIELD(QString, custImg, "?")
    JSON_FIELD(qint64, experience, "?")
    JSON_FIELD(qint64, channelOwner, "?")
};

// One book of a plan, read on a daily schedule.
class Trainings : public ZQModel {
    Q_OBJECT
    Q_PROPERTY(double todayUncompletedFinishedRate READ todayUncompletedFinishedRate)
    Q_PROPERTY(QString trainPriceStr READ trainPriceStr)
    JSON_FIELD(qint64, dayMinute, "?")
    JSON_FIELD(qint64, maxFinishTime, "?")
    JSON_FIELD(qint64, shelfStatus, "?")
    JSON_FIELD(QString, title, "?")
    JSON_FIELD(double, dailyTargetFinishRate, "?")
    JSON_FIELD(double, totalFinishRate, "?")
    JSON_FIELD(qint64, mtId, "?") // the training's id
    JSON_FIELD(qint64, wordcntAvg, "?")
    JSON_FIELD(qint64, wordcntRead, "?")
    JSON_FIELD(QString, authorName, "?")
    JSON_FIELD(double, discount, "?") // the share of the price that is paid within a plan
    JSON_FIELD(qint64, isWholeAuthority, "?")
    JSON_FIELD(qint64, trainingStatus, "?") // 2: finished
    JSON_FIELD(QString, descs, "?")
    JSON_FIELD(qint64, totalFinishTime, "?") // days
    JSON_FIELD(qint64, joinUserCount, "?")
    JSON_FIELD(qint64, mediaId, "?")
    JSON_FIELD(QString, coverPic, "?")
    JSON_FIELD(QList<Ref<Joinusers>>, joinUsers, "?")
    JSON_FIELD(qint64, lastModifyTime, "?")
    JSON_FIELD(qint64, trainingPrice, "?")
    JSON_FIELD(qint64, originPrice, "?")
    JSON_FIELD(qint64, sourcePrice, "?")
    JSON_FIELD(qint64, createTime, "?")
    JSON_FIELD(double, todayFinishRate, "?")
    JSON_FIELD(qint64, wordcnt, "?")
    JSON_FIELD(qint64, dayRank, "?")
    JSON_FIELD(qint64, isBorrowAuthority, "?")
    JSON_FIELD(qint64, isFreeObtainAuthority, "?")
    JSON_FIELD(qint64, isGiveBookAuthority, "?")
    JSON_FIELD(qint64, isMonthyAuthority, "?")
    JSON_FIELD(bool, isFutureDay, "-") // the plan's page shows a day after today
    JSON_FIELD(qint64, downloadStatus, "-")
    JSON_FIELD(QString, downloadMessage, "-")
    JSON_FIELD(double, expectTotalFinishRate, "-") // on the chosen day
    JSON_FIELD(bool, isFuthureFinished, "-")       // by the chosen day
    JSON_FIELD(bool, isLastTrain, "-")
    JSON_FIELD(bool, isSelected, "-") // for a plan that is being made
    JSON_FIELD(bool, isInvalid, "-")  // it can't be chosen for that
public:
    double todayUncompletedFinishedRate() const; // as a share of the daily target; 0 without one
    QString trainPriceStr() const;
};

// A reading plan, as the user sees it.
class PlanDetail : public ZQModel {
    Q_OBJECT
    Q_CLASSINFO("startDate", "-")
    Q_CLASSINFO("endDate", "-")
    Q_CLASSINFO("showMonthCount", "-")
    Q_PROPERTY(bool isTimeSetted READ isTimeSetted)
    Q_PROPERTY(QDateTime startDate READ startDate WRITE setStartDate)
    Q_PROPERTY(QDateTime endDate READ endDate WRITE setEndDate)
    Q_PROPERTY(qint64 showMonthCount READ showMonthCount WRITE setShowMonthCount)
    Q_PROPERTY(double actualProcessEndTime READ actualProcessEndTime)
    Q_PROPERTY(QString planPriceStr READ planPriceStr)
    JSON_FIELD(qint64, baseExperience, "?")
    JSON_FIELD(qint64, baseIntegral, "?")
    JSON_FIELD(qint64, baseMoney, "?")
    JSON_FIELD(qint64, isFree, "?")
    JSON_FIELD(qint64, planId, "?")
    JSON_FIELD(qint64, planRemainDay, "?")
    JSON_FIELD(qint64, status, "?")
    JSON_FIELD(QList<Ref<Trainings>>, trainings, "?")
    JSON_FIELD(qint64, planPrice, "?")
    JSON_FIELD(qint64, creatorId, "?")
    JSON_FIELD(qint64, processEndTime, "?")
    JSON_FIELD(qint64, discount, "?")
    JSON_FIELD(qint64, processId, "?") // of the user's run of the plan
    JSON_FIELD(qint64, readTime, "?")
    JSON_FIELD(qint64, sourcePrice, "?")
    JSON_FIELD(QString, name, "?")
    JSON_FIELD(qint64, isOwner, "?")
    JSON_FIELD(qint64, isJoinActivity, "?")
    JSON_FIELD(qint64, totalFinishTime, "?") // days
    JSON_FIELD(qint64, maxFinishTiem, "?")
    JSON_FIELD(QString, imgUrl, "?")
    JSON_FIELD(qint64, lastModifyTime, "?")
    JSON_FIELD(qint64, originPrice, "?")
    JSON_FIELD(qint64, isPublic, "?")
    JSON_FIELD(qint64, createTime, "?")
    JSON_FIELD(QString, desc, "?")
    JSON_FIELD(qint64, isRecommended, "?")
    JSON_FIELD(qint64, userPlanStatus, "?")
    JSON_FIELD(qint64, beginTime, "?") // 0 or less: not set
    JSON_FIELD(qint64, expectBeginTime, "?")
    JSON_FIELD(double, finishReadRate, "?")
    JSON_FIELD(qint64, mediaDigestId, "?") // the post of the user's activity for it
    JSON_FIELD(qint64, joinPlanDate, "?")
    JSON_FIELD(qint64, isPlanActivityOwener, "?")
    JSON_FIELD(qint64, isQuitPlanStatus, "?")
    JSON_FIELD(qint64, planIndex, "-") // in the list that shows it
    JSON_FIELD(qint64, allPlanCount, "-")
    JSON_FIELD(qint64, moduleType, "-") // 1: it stands on the plan's page
    JSON_FIELD(bool, showURLImage, "-")
public:
    enum Status { NotStarted, Reading, Finished };

    bool isJoined() const { return userPlanStatus == 1; }  // or bought
    bool wasQuit() const { return isQuitPlanStatus == 1; } // it can't be joined again
    bool isTimeSetted() const { return beginTime > 0 || expectBeginTime > 0; }
    double actualProcessEndTime() const; // it moves with the clock
    QString planPriceStr() const;

    // Worked out where the plan tells them; else what they were last.
    QDateTime startDate() const;
    QDateTime endDate() const;
    qint64 showMonthCount() const; // in the calendar
    void setStartDate(const QDateTime& date) { start = date; }
    void setEndDate(const QDateTime& date) { end = date; }
    void setShowMonthCount(qint64 count) { months = count; }

private:
    mutable QDateTime start;
    mutable QDateTime end;
    mutable qint64 months = 0;
};
