/*
 * Turns the server's dictionaries into records of plans and their trainings, and the trainings
 * back into what is uploaded. The copying methods separate what the server decides from what only
 * this device knows, such as reading time not yet acknowledged. The text "(null)" stands for
 * absent coverage on the way in and out, while a record holds a null string for it.
 */
#include "app/Services/Plans/PlanProgress.h"

#include "app/ZQFramework/Store/ZQDatabaseManager.h"
#include "platform/core/Now.h"

#include <QMetaProperty>

// The user's id is part of both keys, so several users of one device keep separate rows for the
// same plan.
RECORD(ZQReadPlanProgress, .table = "READPLANPROGRES", .key = {"planId", "custId"}, .realNumbers = true,
       .database = ZQDatabaseManager::getUsingDBHelper)
RECORD(ZQTrainingReadProgress, .table = "TRAININGREADPROGRESS", .key = {"planId", "custId", "trainingId"},
       .realNumbers = true, .database = ZQDatabaseManager::getUsingDBHelper)

Ref<ZQTrainingReadProgress>
ZQTrainingReadProgress::trainingReadProgressWithDict(const QVariantMap& dictionary) {
    const auto training = modelWithDictionary<ZQTrainingReadProgress>(dictionary);
    // coverageToSend() does the reverse, so the placeholder never has to be read as Base64.
    if (training->readCoverage == noCoverage) training->readCoverage = QString();
    return training;
}

bool ZQTrainingReadProgress::isSameTraining(const ZQTrainingReadProgress& other) const {
    return planId == other.planId && custId == other.custId && trainingId == other.trainingId;
}

// What an upload has to remember of a training besides its ids and times. The start of the range
// is included, because the answer is later compared with it.
void ZQTrainingReadProgress::copyPlaceAndRates(const ZQTrainingReadProgress& other) {
    chapter = other.chapter;
    chapterStart = other.chapterStart;
    chapterOffset = other.chapterOffset;
    chapterOffsetStart = other.chapterOffsetStart;
    hasFullAuthority = other.hasFullAuthority;
    readCoverage = other.readCoverage;
    todayFinishRate = other.todayFinishRate;
    totalFinishRate = other.totalFinishRate;
    trainingStatus = other.trainingStatus;
}

// Ids, dailyReadTime, todayReadTime and the fields about uploading are left alone: taking them
// from a server's record would lose time that is still to be sent.
void ZQTrainingReadProgress::copyTrainingReadProgress(const ZQTrainingReadProgress& other) {
    copyPlaceAndRates(other);
    coverPic = other.coverPic;
    dailyTargetFinishRate = other.dailyTargetFinishRate;
    isTrainingEnd = other.isTrainingEnd;
    lastSynTime = other.lastSynTime;
    readTime = other.readTime;
    title = other.title;
    totalFinishTime = other.totalFinishTime;
    wordcnt = other.wordcnt;
    wordCntAvg = other.wordCntAvg;
}

// dailyReadTime stays, since yesterday's unsent time is still owed to the server.
void ZQTrainingReadProgress::beginNewDay() {
    todayReadTime = 0;
    todayShowFinishRate = 0;
    todayCelebrateShowTime = 0;
}

// The order of the arguments must follow the format, and each specifier must fit its field's type:
// %lld for qint64, %llu for quint64. Keys such as "daliyReadTime" and "chapterOffSet" differ from
// the field names and are part of what is sent. The coverage goes in without escaping, which
// Base64 and "(null)" don't need.
QString ZQTrainingReadProgress::getUploadJsonData() const {
    return QString::asprintf(
        R"({"chapter":%lld,"chapterOffSet":%lld,"chapterOffSetStart":%lld,"chapterStart":%lld,)"
        R"("daliyReadTime":%llu,"lastSynDate":%llu,"mediaId":"%lld","readCoverage":"%s",)"
        R"("todayFinishRate":%f,"totalFinishRate":%f,"trainingStatus":%lld})",
        chapter, chapterOffset, chapterOffsetStart, chapterStart, dailyReadTime, lastSynTime, mediaId,
        qUtf8Printable(coverageToSend()), todayFinishRate, totalFinishRate, statusToSend());
}

QString ZQTrainingReadProgress::description() const {
    QStringList values;
    // Starting at the offset leaves out inherited properties. todayReadRate is a plain member and
    // so doesn't appear.
    for (int i = staticMetaObject.propertyOffset(); i < staticMetaObject.propertyCount(); ++i) {
        const QVariant value = staticMetaObject.property(i).read(this);
        values << (value.typeId() != QMetaType::Bool ? value.toString() : value.toBool() ? "YES" : "NO");
    }
    return values.join(',');
}

ZQReadPlanProgress::ZQReadPlanProgress() { lastOperationTime = quint64(millisecondsSince1970()); }

Ref<ZQReadPlanProgress> ZQReadPlanProgress::readPlanProgressWithDict(const QVariantMap& dictionary) {
    const auto plan = modelWithDictionary<ZQReadPlanProgress>(dictionary);
    // The list is no JSON field of the plan, so its trainings are read here one by one.
    for (const QVariant& training : dictionary["trainingReadProgress"].toList())
        plan->trainingReadProgress << ZQTrainingReadProgress::trainingReadProgressWithDict(training.toMap());
    return plan;
}

// The map shares the records with the list. If an id occurs twice, the later record wins.
QMap<qint64, Ref<ZQTrainingReadProgress>> ZQReadPlanProgress::trainingReadDict() const {
    QMap<qint64, Ref<ZQTrainingReadProgress>> byId;
    for (const auto& training : trainingReadProgress)
        byId[training->trainingId] = training;
    return byId;
}

QString ZQReadPlanProgress::description() const {
    QStringList trainings;
    for (const auto& training : trainingReadProgress)
        trainings << '(' + training->description() + ')';
    return QStringList{desc,
                       QString::number(finishReadRate),
                       imgUrl,
                       name,
                       QString::number(planId),
                       QString::number(planRemainDay),
                       QString::number(status),
                       trainings.join(' '),
                       custId}
        .join(',');
}

#include "moc_PlanProgress.cpp"
