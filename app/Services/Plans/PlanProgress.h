#pragma once

#include "app/ZQFramework/Network/ZQModel.h"

// How far the user has come with one book of a plan. Places are a chapter and an element in it, rates shares
// from 0 to 1, durations milliseconds. All who hold a training share its record.
class ZQTrainingReadProgress : public ZQModel {
    Q_OBJECT
    JSON_FIELD(qint64, chapter, "?") // the furthest place of today
    JSON_FIELD(qint64, chapterOffset, "?")
    JSON_FIELD(qint64, chapterOffsetStart, "?") // where today's range starts
    JSON_FIELD(qint64, chapterStart, "?")
    JSON_FIELD(QString, coverPic, "?")
    JSON_FIELD(QString, custId, "?") // the user's public id
    JSON_FIELD(float, dailyTargetFinishRate, "?")
    JSON_FIELD(qint64, hasFullAuthority, "?") // 1: the user may read beyond today's range
    JSON_FIELD(bool, isTrainingEnd, "?")
    JSON_FIELD(quint64, lastSynTime, "?") // the server's stamp, in seconds since 1970
    JSON_FIELD(qint64, mediaId, "?")
    JSON_FIELD(qint64, planId, "?")
    JSON_FIELD(QString, readCoverage, "?") // see ReadCoverage
    JSON_FIELD(quint64, readTime, "?")
    JSON_FIELD(QString, title, "?")
    JSON_FIELD(float, todayFinishRate, "?") // of the whole book
    JSON_FIELD(float, totalFinishRate, "?")
    JSON_FIELD(quint64, totalFinishTime, "?")
    JSON_FIELD(qint64, trainingId, "?")
    JSON_FIELD(qint64, trainingStatus, "?")
    JSON_FIELD(qint64, wordCntAvg, "?")
    JSON_FIELD(qint64, wordcnt, "?")
    JSON_FIELD(quint64, dailyReadTime, "?") // what the server has not acknowledged yet
    JSON_FIELD(quint64, todayReadTime, "?")
    JSON_FIELD(quint64, lastOperationTime, "-") // milliseconds since 1970
    JSON_FIELD(bool, isNeedUpload, "-")
    JSON_FIELD(double, todayCelebrateShowTime, "-")   // seconds since 1970, by the servers' clock
    JSON_FIELD(double, synReadProgressStartTime, "-") // of the last save or move of the start, by the phone's
    JSON_FIELD(float, todayShowFinishRate, "-")       // of today's task
public:
    // Read to the end; or no longer in the list of the user's plans, which only the phone knows and which
    // ends when it is listed again.
    static constexpr qint64 reading = 1, ended = 2, unlisted = 3;
    using Place = std::pair<qint64, qint64>;

    static Ref<ZQTrainingReadProgress> trainingReadProgressWithDict(const QVariantMap& dictionary);

    float todayReadRate = 0; // how much of today's range is covered; it is not stored

    bool hasEnded() const { return trainingStatus >= ended; }
    bool isUnlisted() const { return trainingStatus == unlisted; }
    bool isOfBook(const QString& bookId) const { return QString::number(mediaId) == bookId; }
    bool isSameTraining(const ZQTrainingReadProgress& other) const;
    Place start() const { return {chapterStart, chapterOffsetStart}; }
    Place furthest() const { return {chapter, chapterOffset}; }

    void copyTrainingReadProgress(const ZQTrainingReadProgress& other); // all that the server keeps
    void copyPlaceAndRates(const ZQTrainingReadProgress& other);
    void beginNewDay();

    QString coverageToSend() const { return readCoverage.isNull() ? noCoverage : readCoverage; }
    qint64 statusToSend() const { return isUnlisted() ? reading : trainingStatus; }
    QString getUploadJsonData() const;
    QString description() const;

    static inline const QString noCoverage = "(null)";
};

// A plan that the user has joined. Times are milliseconds since 1970.
class ZQReadPlanProgress : public ZQModel {
    Q_OBJECT
    JSON_FIELD(QString, custId, "?")
    JSON_FIELD(quint64, expectBeginTime, "?")
    JSON_FIELD(quint64, beginTime, "?")
    JSON_FIELD(QString, desc, "?")
    JSON_FIELD(float, finishReadRate, "?")
    JSON_FIELD(QString, imgUrl, "?")
    JSON_FIELD(QString, name, "?")
    JSON_FIELD(qint64, planId, "?")
    JSON_FIELD(qint64, planRemainDay, "?")
    JSON_FIELD(qint64, status, "?")
    JSON_FIELD(quint64, lastOperationTime, "-")
public:
    enum Status { NotStarted, Running, Ended };

    ZQReadPlanProgress();
    static Ref<ZQReadPlanProgress> readPlanProgressWithDict(const QVariantMap& dictionary);

    QList<Ref<ZQTrainingReadProgress>> trainingReadProgress;
    QMap<qint64, Ref<ZQTrainingReadProgress>> trainingReadDict() const; // by their ids
    QString description() const;
};
