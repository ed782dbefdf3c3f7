/*
 * Sends reading progress to the server, singly or in a batch, and works the answers into the local
 * records. Each request is packed as a parcel, a snapshot that stays in `underWay` until it is
 * settled. Time in a parcel is held back from later ones, and is taken off the local record only
 * when it is acknowledged. Time that got no acknowledgement goes out again under the same ids, so
 * the server can tell a repetition from new reading.
 */
#include "app/Services/Plans/TrainingUploads.h"

#include "app/Common/UserInfo.h"
#include "app/Services/Plans/Notifications.h"
#include "app/Services/Plans/ZQReaderPlanDatabaseManager.h"
#include "app/ZQFramework/Network/RawAnswer.h"
#include "app/ZQFramework/Network/ZQAPI.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/UserDefaults.h"
#include "platform/ui/input/ByHand.h"

#include <QJsonDocument>
#include <QJsonObject>
#include <QUuid>

namespace {
// Time that was sent and not acknowledged may have arrived all the same. So each stretch of it has an id, and
// the server counts it once, however often it is sent.
namespace Stretches {
const QString key = "sentTrainingTimes"; // by their ids

// The user belongs to the name because the stretches of all users lie in one dictionary.
QString nameOf(const ZQTrainingReadProgress& training) {
    return QString("%1 %2 %3").arg(training.custId).arg(training.planId).arg(training.trainingId);
}

// Called only for acknowledged stretches. The others must stay stored, or a repetition would get a
// new id and be counted twice.
void forget(const QVariantMap& stretches) {
    QVariantMap sent = UserDefaults::standard().dictionary(key);
    for (const QString& id : stretches.keys())
        sent.remove(id);
    UserDefaults::standard().set(key, sent);
}

// Those that a training's unsent time is made of, with their lengths, but for what is under way.
QVariantMap of(const ZQTrainingReadProgress& training, quint64 time, const QStringList& underWay) {
    QVariantMap sent = UserDefaults::standard().dictionary(key), found;
    // With 500 to send and stored stretches of 300 and 150, both are reused and the remaining 50
    // gets a new id.
    quint64 rest = time;
    for (const auto& [id, stretch] : sent.asKeyValueRange()) {
        const quint64 length = stretch.toMap()["time"].toULongLong();
        // A stretch longer than the rest would claim more time than is unsent, so it is passed
        // over and stays stored.
        if (stretch.toMap()["training"] != nameOf(training) || underWay.contains(id) || length > rest)
            continue;
        found[id] = qint64(length);
        rest -= length;
    }
    // This also covers a request without time, which gets no stretch at all.
    if (rest == 0) return found;
    const QString id = QUuid::createUuid().toString(QUuid::Id128);
    found[id] = qint64(rest);
    sent[id] = QVariantMap{{"training", nameOf(training)}, {"time", qint64(rest)}};
    // Stored before the request leaves, so that the id is known even if no answer ever comes.
    UserDefaults::standard().set(key, sent);
    return found;
}
}

QVariantMap stretchesOf(const ZQTrainingReadProgress& parcel) { return parcel.attached("stretches").toMap(); }

AsyncTask<RawAnswer> postProgress(const QString& action, QVariantMap parameters,
                                  const QList<Ref<ZQTrainingReadProgress>>& parcels) {
    const ByHand byHand(false); // what doesn't arrive is sent again
    parameters["token"] = UserInfo::sharedInstance().token;
    // Grouped by training: a stretch "a" of 500 for training 12 becomes {"12":{"a":500}}.
    QVariantMap times;
    for (const auto& parcel : parcels)
        times[QString::number(parcel->trainingId)] = stretchesOf(*parcel);
    parameters["readTimes"] =
        QJsonDocument(QJsonObject::fromVariantMap(times)).toJson(QJsonDocument::Compact);
    return RawAnswer::accepted(ZQAPI::post<QVariant>(action, parameters));
}

void tellOfUpload(const ZQTrainingReadProgress& training, bool hasArrived) {
    NotificationCenter::shared().post(
        ReaderTrainingUpdateNotification, nullptr,
        {{"planId", training.planId}, {"trainigId", training.trainingId}, {"hasArrived", hasArrived}});
}

QVariantMap placeAndRatesOf(const ZQTrainingReadProgress& training) {
    return {{"mediaId", QString::number(training.mediaId)},
            {"trainingId", QString::number(training.trainingId)},
            {"totalFinishRate", QString::number(training.totalFinishRate, 'f', 6)},
            {"todayFinishRate", QString::number(training.todayFinishRate, 'f', 6)},
            {"chapter", QString::number(training.chapter)},
            {"chapterOffSet", QString::number(training.chapterOffset)},
            {"chapterStart", QString::number(training.chapterStart)},
            {"chapterOffSetStart", QString::number(training.chapterOffsetStart)}};
}

// What was read since the request left is newer than the answer, unless a new day has begun.
void takeServersView(const QVariantMap& view, const ZQTrainingReadProgress& sent,
                     ZQTrainingReadProgress& local) {
    const auto server = ZQTrainingReadProgress::trainingReadProgressWithDict(view);
    // An answer about another training changes nothing.
    if (server->trainingId != local.trainingId) return;
    const bool hasChanged =
        local.lastOperationTime != sent.lastOperationTime || local.start() != sent.start();
    // Places compare by chapter first, then by offset. A server's start beyond both known ones,
    // such as (4, 0) after (3, 50), means a new range, so its view wins even over newer local
    // reading.
    if (!hasChanged || server->start() > std::max(local.start(), sent.start())) {
        ZQReaderPlanDatabaseManager::updateTrainingReadProgress(*server, local);
        return;
    }
    // The local place is kept, and stamp and status can only move forward. As unlisted is the
    // highest status, an answer that says reading doesn't undo it.
    local.lastSynTime = std::max(local.lastSynTime, server->lastSynTime);
    local.trainingStatus = std::max(local.trainingStatus, server->trainingStatus);
    ZQReaderPlanDatabaseManager::updateTrainingReadProgress(local);
}
}

AsyncTask<> TrainingUploads::uploadTrainingProgress(const ZQTrainingReadProgress& training) {
    // The request carries the current user's token, so another user's training must not go out
    // with it.
    if (training.custId != UserInfo::sharedInstance().userPubId) return AsyncTask<>::cancelled();
    const Parcel parcel = pack(training, true);
    QVariantMap parameters = placeAndRatesOf(training);
    // The time comes from the parcel, not the training, because pack() has already taken off what
    // earlier requests carry.
    parameters.insert({{"daliyReadTime", QString::number(parcel->dailyReadTime)},
                       {"readCoverage", training.coverageToSend()},
                       {"lastSynDate", QString::number(training.lastSynTime)},
                       {"trainingStatus", QString::number(training.statusToSend())}});
    return send("synReadProgress", parameters, parcel);
}

// Moves the start without sending time, so the parcel holds nothing back from an upload that runs
// beside it.
AsyncTask<> TrainingUploads::syncReadProgressStart(const ZQTrainingReadProgress& training) {
    return send("synReadProgressStart", placeAndRatesOf(training), pack(training, false));
}

AsyncTask<int> TrainingUploads::batchUploadTrainingProgress() {
    QList<Parcel> parcels;
    QStringList elements;
    for (const Training& row : ZQReaderPlanDatabaseManager::searchUploadTrainings()) {
        const auto isOfRow = [&](const Parcel& parcel) { return parcel->isSameTraining(*row); };
        // A training with a request under way is left out. So nothing is taken off a packed row's
        // time, and the row's own JSON agrees with its parcel.
        if (std::ranges::any_of(underWay, isOfRow)) continue;
        parcels << pack(*row, true);
        // The result is an array with one object a training, such as [{"12":{...}},{"15":{...}}].
        elements << QString(R"({"%1":%2})").arg(row->trainingId).arg(row->getUploadJsonData());
    }
    if (parcels.isEmpty()) return AsyncTask<int>::withValue(0);
    return postProgress("synReadProgressMulti", {{"readProgressJson", '[' + elements.join(',') + ']'}},
                        parcels)
        .continueWith(nullptr, [this, parcels](const AsyncTask<RawAnswer>& request) {
            // The answer lists the trainings taken, by their ids. Whatever is not listed is
            // settled as unacknowledged and stays marked for upload.
            const QVariant listed = request.result().data.value("synResult");
            int taken = 0;
            for (const Parcel& parcel : parcels) {
                const bool isTaken = listed.toMap().contains(QString::number(parcel->trainingId));
                settle(parcel, isTaken);
                taken += isTaken;
                if (isTaken && parcel->custId == UserInfo::sharedInstance().userPubId)
                    tellOfUpload(*parcel, true);
            }
            // An answer without a list is reported as cancelled, to differ from a list that names
            // none of the parcels. The parcels are settled in both cases.
            return listed.typeId() == QMetaType::QVariantMap ? AsyncTask<int>::withValue(taken)
                                                             : AsyncTask<int>::cancelled();
        });
}

// Each parcel made here must reach settle(), or its time would stay held back from later requests.
// lastOperationTime is copied to show afterwards whether the user has read on.
TrainingUploads::Parcel TrainingUploads::pack(const ZQTrainingReadProgress& training, bool withTime) {
    const auto parcel = make<ZQTrainingReadProgress>();
    parcel->custId = training.custId;
    parcel->planId = training.planId;
    parcel->trainingId = training.trainingId;
    parcel->copyPlaceAndRates(training);
    parcel->lastOperationTime = training.lastOperationTime;
    parcel->dailyReadTime = withTime ? training.dailyReadTime : 0;
    QStringList stretchesUnderWay;
    for (const Parcel& earlier : underWay) {
        if (!earlier->isSameTraining(training)) continue;
        // With 500 unsent and 300 under way, this parcel carries 200. The minimum keeps the
        // unsigned number from wrapping below 0.
        parcel->dailyReadTime -= std::min(parcel->dailyReadTime, earlier->dailyReadTime);
        stretchesUnderWay << stretchesOf(*earlier).keys();
    }
    parcel->attach("stretches", Stretches::of(*parcel, parcel->dailyReadTime, stretchesUnderWay));
    underWay << parcel;
    return parcel;
}

AsyncTask<> TrainingUploads::send(const QString& action, const QVariantMap& parameters,
                                  const Parcel& parcel) {
    return postProgress(action, parameters, {parcel})
        .continueWith(nullptr, [this, parcel](const AsyncTask<RawAnswer>& request) {
            // Settling comes first: it takes off the acknowledged time and finds the record that
            // the server's view is then merged into. The record is null when the training has no
            // row any more.
            const Training local = settle(parcel, request.succeeded());
            if (local)
                takeServersView(request.result().data.value("readProgressInfo").toMap(), *parcel, *local);
            // The row has been settled by now, but pages of the current user aren't told about
            // somebody else's training.
            if (parcel->custId != UserInfo::sharedInstance().userPubId) return AsyncTask<>::cancelled();
            tellOfUpload(*parcel, request.succeeded());
            return request.withoutValue();
        });
}

// Also for a user who has left meanwhile: the row is still theirs.
TrainingUploads::Training TrainingUploads::settle(const Parcel& parcel, bool isAcknowledged) {
    underWay.removeOne(parcel);
    if (isAcknowledged) Stretches::forget(stretchesOf(*parcel));
    // A record held in memory comes before the row, because others may share it and would
    // otherwise keep the old time.
    Training local = heldRecordOf(*parcel);
    if (!local)
        local = ZQReaderPlanDatabaseManager::searchTrainingReadProgress(parcel->custId, parcel->planId,
                                                                        parcel->trainingId);
    if (!local) return nullptr;
    // If 300 was sent and the record has grown to 420 meanwhile, 120 is left and the training
    // still needs an upload.
    if (isAcknowledged) local->dailyReadTime -= std::min(local->dailyReadTime, parcel->dailyReadTime);
    local->isNeedUpload =
        !isAcknowledged || local->dailyReadTime > 0 || local->lastOperationTime != parcel->lastOperationTime;
    ZQReaderPlanDatabaseManager::updateTrainingReadProgress(*local);
    return local;
}
