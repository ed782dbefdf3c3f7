/*
 * Holds the signed-in user's plans in memory and keeps them in step with the tables and the
 * server. syncReaderPlan shows the stored rows at once, then asks the server; its answer is merged
 * into the rows first and from there into memory. Reading goes the other way:
 * updateTrainingProgress writes the row, copies the progress to the other plans with the same
 * book, uploads it and synchronises again. Records keep their identity through all this, so an
 * open book goes on using its own. The counters synchronisations and saves let late answers be
 * recognised and dropped.
 */
#include "app/Services/Plans/ZQReaderPlanManager.h"

#include "app/Common/UserInfo.h"
#include "app/Services/OpenBooks/ZQReadBook.h"
#include "app/Services/Plans/Celebrations.h"
#include "app/Services/Plans/Notifications.h"
#include "app/Services/Plans/ZQReaderPlanDatabaseManager.h"
#include "app/Services/Purchases/Notifications.h"
#include "app/ZQ50API/Plan/PlanRecords.h"
#include "app/ZQFramework/Network/NetworkReturn.h"
#include "app/ZQFramework/Network/RawAnswer.h"
#include "app/ZQFramework/Network/ServersTime.h"
#include "app/ZQFramework/Network/ZQAPI.h"
#include "app/ZQFramework/Notifications.h"
#include "platform/core/NotificationCenter.h"
#include "platform/ui/UIApplication.h"

#include <QMetaProperty>

namespace {
namespace Tables = ZQReaderPlanDatabaseManager;

constexpr double finishCelebrationDelay = 0.5; // the reader closes first

QString planOwner() { return UserInfo::sharedInstance().userPubId; }

void postReadPlanUpdateNotification() { NotificationCenter::shared().post(ReaderReadPlanUpdateNotification); }

// Copies the properties that Record itself declares; propertyOffset() skips those of its base
// class. A member that is not a property is not copied and has to be assigned by the caller.
template <typename Record>
void takeFields(Record& record, const Record& other) {
    const QMetaObject& fields = Record::staticMetaObject;
    for (int i = fields.propertyOffset(); i < fields.propertyCount(); ++i)
        fields.property(i).write(&record, fields.property(i).read(&other));
}

// 0 for the name of an imported file, whatever digits it begins with.
qint64 mediaIdOf(const QString& bookId) { return bookId.toLongLong(); }

// Nothing for what is no list of plans.
std::optional<QList<Ref<ZQReadPlanProgress>>> plansListedIn(const QVariant& list) {
    if (list.typeId() != QMetaType::QVariantList) return {};
    QList<Ref<ZQReadPlanProgress>> plans;
    for (const QVariant& entry : list.toList()) {
        const auto plan = ZQReadPlanProgress::readPlanProgressWithDict(entry.toMap());
        // One entry without an id discards the whole list. merge ends whatever is not listed, so a
        // list with gaps would end plans that still run.
        if (!plan->planId) return {};
        plan->custId = planOwner();
        for (const auto& training : plan->trainingReadProgress) {
            if (!training->trainingId) return {};
            training->custId = plan->custId;
            training->planId = plan->planId;
        }
        plans << plan;
    }
    return plans;
}
}

ZQReaderPlanManager& ZQReaderPlanManager::sharedReaderPlanManager() {
    static auto* manager = ::new ZQReaderPlanManager;
    return *manager;
}

ZQReaderPlanManager::ZQReaderPlanManager()
    : uploads([this](const ZQTrainingReadProgress& row) { return heldRecordOf(row); }) {
    NotificationCenter& center = NotificationCenter::shared();
    for (const QString& name : {UserDidLoginNotification, CreateOrJoinReadPlanNotiification,
                                UIApplicationWillEnterForegroundNotification, NetworkDidReturnNotification})
        center.addObserver(this, name, [this](const Notification&) { syncReaderPlan(); });
    center.addObserver(this, UserDidLogoutNotification, [this](const Notification&) { plans.clear(); });
    center.addObserver(this, ExitReadPlanSuccessNotification, [this](const Notification& exit) {
        if (!exit.object) return;
        removeReadPlanProgress(planOwner(), exit.object->property("planId").toLongLong());
        syncReaderPlan(); // an answer that is under way still lists it
    });
    center.addObserver(this, BuyBookSuccessNotification, [this](const Notification& purchase) {
        for (const QString& bookId : purchase.userInfo["bookIDs"].toStringList())
            grantFullAuthority(bookId);
    });
}

// True for a time before the start of today, where the server's clock says which day it is and the
// device's time zone where it begins. In UTC, with the server at 90000, today begins at 86400:
// 86399 answers true, 86400 false.
bool ZQReaderPlanManager::hesternalReadTime(double seconds) {
    const QDate today = QDateTime::fromSecsSinceEpoch(qint64(serversTime())).date();
    return seconds < double(today.startOfDay().toSecsSinceEpoch());
}

QList<ZQReaderPlanManager::Plan> ZQReaderPlanManager::readPlanProcess() const {
    QList<Plan> active = plans;
    active.removeIf([](const Plan& plan) { return plan->status >= ZQReadPlanProgress::Ended; });
    std::ranges::stable_sort(active, std::greater(),
                             [](const Plan& plan) { return plan->lastOperationTime; });
    return active;
}

// Records that are held already take the new values, and stay.
void ZQReaderPlanManager::setReadPlanProcess(const QList<Plan>& list) {
    QList<Plan> kept;
    records.removeAll(nullptr);
    for (const Plan& plan : list) {
        for (Training& training : plan->trainingReadProgress)
            if (const Training held = heldRecordOf(*training)) {
                // The values move into the held record, and the plan's list is then pointed at it.
                // Were the held one replaced instead, an open book would go on with a record that
                // no longer gets updates.
                takeFields(*held, *training);
                training = held;
            } else {
                records << training.get();
            }
        // This looks in plans, which still has the old list, so plans may be replaced only after
        // the loop. The custId is compared because getReadingProgress goes by planId alone.
        const Plan held = getReadingProgress(plan->planId);
        kept << (held && held->custId == plan->custId ? held : plan);
        takeFields(*kept.last(), *plan);
        kept.last()->trainingReadProgress = plan->trainingReadProgress;
    }
    plans = kept;
    emit readPlanProcessChanged();
    postReadPlanUpdateNotification();
}

AsyncTask<> ZQReaderPlanManager::syncReaderPlan() {
    if (!UserInfo::isUserLogin()) return AsyncTask<>::cancelled();
    const QString user = planOwner();
    // Held records take the values of their rows here. A change to a held record therefore has to
    // be written to its row before a synchronisation starts, or it is overwritten.
    setReadPlanProcess(Tables::searchReadPlanProgress(user));
    const QVariantMap parameters{{"token", UserInfo::sharedInstance().token}, {"planStatus", "0,1"}};
    return RawAnswer::accepted(ZQAPI::get<QVariant>("getUserMultiReadProgress", parameters))
        .then(this, [this, user, number = ++synchronisations](const RawAnswer& answer) {
            if (number == synchronisations && UserInfo::isUserLogin() && user == planOwner())
                takeSynchronisation(answer.data);
        });
}

void ZQReaderPlanManager::takeSynchronisation(const QVariantMap& data) {
    const AsyncTask<int> batch = uploads.batchUploadTrainingProgress(); // as it was before the merge
    const auto listed = plansListedIn(data["multiReadProgressInfos"]);
    // An unusable answer and an empty list are different things: the first changes no plans, the
    // second may end them all, though not before the batch below has finished.
    const bool hasNoPlans = listed && listed->isEmpty();
    if (listed && !hasNoPlans) {
        planCount = data["planCount"].toLongLong();
        merge(*listed);
    }
    batch.then(this, [this, hasNoPlans, user = planOwner(), number = synchronisations](int taken) {
        // A later synchronisation decides for itself. Otherwise progress that the server has just
        // taken makes its answer outdated, so it is asked again. An empty list is acted upon only
        // when nothing was taken and no upload is under way, because ending the trainings clears
        // their isNeedUpload.
        if (number != synchronisations) return;
        if (taken > 0)
            syncReaderPlan(); // the answer did not know of this progress
        else if (hasNoPlans && !uploads.isBusy())
            endAllOf(user);
    });
}

void ZQReaderPlanManager::merge(const QList<Plan>& listed) {
    QMap<qint64, Plan> byId;
    for (const Plan& plan : listed)
        byId[plan->planId] = plan;
    // The inner call writes the plans and answers their trainings for the outer one. Both work on
    // the records that listed refers to, so these carry the merged values when setReadPlanProcess
    // gets them at the end.
    Tables::updateTrainingDatas(Tables::updateReadPlanDatas(byId, planOwner()), planOwner());
    // What is no longer listed has ended, also for a book that is open.
    for (ZQTrainingReadProgress* record : std::as_const(records))
        if (record && record->custId == planOwner() && !byId.contains(record->planId) && !record->hasEnded())
            record->trainingStatus = ZQTrainingReadProgress::unlisted;
    // An end of which the server does not know yet holds.
    for (const Plan& plan : listed)
        for (Training& training : plan->trainingReadProgress) {
            // takeUpAgain left such a row as it was, so the server's record still shows the
            // training as running. The row takes its place in the plan until the end has been
            // sent. An unlisted row does not count, as it was not ended by reading.
            const Training row = searchDBTraining(plan->custId, plan->planId, training->trainingId);
            if (row && row->hasEnded() && !row->isUnlisted() && row->isNeedUpload) training = row;
        }
    setReadPlanProcess(listed);
}

// Their rows stay: they tell which books of the shelf came with a plan, and are not the user's own.
void ZQReaderPlanManager::endAllOf(const QString& custId) {
    // With nothing listed no row finds a partner: active plans become Ended, active trainings
    // unlisted.
    Tables::updateTrainingDatas(Tables::updateReadPlanDatas({}, custId), custId);
    postReadPlanUpdateNotification();
}

AsyncTask<> ZQReaderPlanManager::updateTrainingProgress(const Training& training, bool uploadData,
                                                        bool showCelebrate) {
    if (!training) return AsyncTask<>::cancelled();
    // Read before the row is overwritten, to tell the save that ends the training from later saves
    // of an ended one. Without it the celebration would come again with each of those.
    const Training before = searchDBTraining(training->custId, training->planId, training->trainingId);
    if (showCelebrate && Celebrations::isDayDue(*training)) {
        // Set before the row is written and copied, so that the other plans with this book also
        // know that the day has been celebrated.
        training->todayCelebrateShowTime = serversTime();
        const Block celebrate = Celebrations::ofDay(*training);
        mainQueue(this, [celebrate] { Celebrations::whenNobodyReads(celebrate); }); // the reader still leaves
    }
    // The flag goes into the row before anything is sent. If the upload does not get through, or
    // none is wanted now, batchUploadTrainingProgress can still find the row.
    training->isNeedUpload = true;
    Tables::updateTrainingReadProgress(*training);
    copyToHoldersOfBook(*training, uploadData);
    if (before && !before->hasEnded() && training->hasEnded())
        mainQueueAfter(finishCelebrationDelay, this, [celebrate = Celebrations::ofTraining(*training)] {
            Celebrations::whenNobodyReads(celebrate);
        });
    if (!uploadData) return AsyncTask<>::withValue({});
    const AsyncTask<> upload = uploads.uploadTrainingProgress(*training);
    // With several saves in quick succession only the last one synchronises: when the upload of
    // save 7 is done after save 8 has begun, 7 does nothing.
    upload.then(this, [this, number = ++saves](Nothing) {
        if (number == saves) syncReaderPlan();
    });
    return upload;
}

// The same book may be read in several plans. Each of its trainings reports the reading for itself.
void ZQReaderPlanManager::copyToHoldersOfBook(const ZQTrainingReadProgress& saved, bool uploadData) {
    for (const Training& holder : trainings()) {
        const bool isSame = holder->isSameTraining(saved);
        if (!isSame &&
            (holder->mediaId != saved.mediaId || holder->custId != saved.custId || holder->hasEnded()))
            continue;
        // The part of today's time that this holder has not counted yet. With 300 saved and 180
        // held, 120 is added to its dailyReadTime; with 400 held it is 0, as min() keeps the
        // unsigned difference from wrapping round. It has to be worked out before todayReadTime is
        // overwritten below.
        const quint64 newTime = saved.todayReadTime - std::min(saved.todayReadTime, holder->todayReadTime);
        const qint64 status = holder->trainingStatus;
        holder->copyPlaceAndRates(saved);
        // Being unlisted concerns the one plan that dropped the book. The holder gets its own
        // status back, so that the book goes on in the other plans.
        if (saved.isUnlisted()) holder->trainingStatus = status;
        holder->dailyReadTime = isSame ? saved.dailyReadTime : holder->dailyReadTime + newTime;
        holder->todayReadTime = saved.todayReadTime;
        holder->lastOperationTime = saved.lastOperationTime;
        holder->todayShowFinishRate = saved.todayShowFinishRate;
        holder->todayCelebrateShowTime = saved.todayCelebrateShowTime;
        holder->synReadProgressStartTime = saved.synReadProgressStartTime;
        holder->isNeedUpload = true;
        Tables::updateTrainingReadProgress(*holder);
        // The saved training itself is left out, because updateTrainingProgress uploads it after
        // this.
        if (uploadData && !isSame) uploads.uploadTrainingProgress(*holder);

        // Relies on the holder's planId being that of a plan in plans, from which trainings() took
        // it. The new time moves the plan to the front of readPlanProcess.
        const Plan plan = getReadingProgress(holder->planId);
        plan->lastOperationTime = saved.lastOperationTime;
        Tables::updateReadPlanProgress(*plan);
    }
}

void ZQReaderPlanManager::syncReadProgressStart(const Training& training) {
    Tables::updateTrainingReadProgress(*training);
    uploads.syncReadProgressStart(*training);
}

QList<ZQReaderPlanManager::Training> ZQReaderPlanManager::trainings() const {
    QList<Training> all;
    for (const Plan& plan : plans)
        all << plan->trainingReadProgress;
    return all;
}

// Searches records and not plans, so it also finds a training whose plan has gone from the list
// while something, such as an open book, still holds the record. Entries may be null and are
// skipped.
ZQReaderPlanManager::Training ZQReaderPlanManager::heldRecordOf(const ZQTrainingReadProgress& row) const {
    for (ZQTrainingReadProgress* record : records)
        if (record && record->isSameTraining(row)) return Training(record);
    return nullptr;
}

// A running training wins over an ended one wherever it stands: of ended, ended, running the third
// is answered. Without a running one it is the first ended, so callers have to check hasEnded().
ZQReaderPlanManager::Training ZQReaderPlanManager::getTrainingProgress(const QString& bookId) const {
    Training ended;
    for (const Training& training : trainings()) {
        if (!training->isOfBook(bookId)) continue;
        if (!training->hasEnded()) return training;
        if (!ended) ended = training;
    }
    return ended;
}

ZQReaderPlanManager::Training ZQReaderPlanManager::searchTraining(qint64 planId, qint64 trainingId) const {
    const Plan plan = getReadingProgress(planId);
    return plan ? plan->trainingReadDict().value(trainingId) : nullptr;
}

// Several plans may have the same training, and this answers the first in the order of plans.
// Where the plan matters, use searchTraining.
ZQReaderPlanManager::Training
ZQReaderPlanManager::getLocalTrainingProgressByTrainingId(qint64 trainingId) const {
    for (const Training& training : trainings())
        if (training->trainingId == trainingId) return training;
    return nullptr;
}

ZQReaderPlanManager::Plan ZQReaderPlanManager::getReadingProgress(qint64 planId) const {
    for (const Plan& plan : plans)
        if (plan->planId == planId) return plan;
    return nullptr;
}

void ZQReaderPlanManager::existTrainingProgress(ZQReadBook& book) const {
    const Training training = getTrainingProgress(book.bookId);
    if (training && !training->hasEnded() && !book.isTrial()) book.isReadPlanTraining = true;
}

bool ZQReaderPlanManager::updateReadPlanByPlanDetail(const PlanDetail& detail) {
    // This is the held record, so its users see the new values even if writing the row fails. A
    // plan that is not held answers false, whether or not it has a row.
    const Plan plan = getReadingProgress(detail.planId);
    if (!plan) return false;
    plan->desc = detail.desc;
    plan->name = detail.name;
    plan->imgUrl = detail.imgUrl;
    plan->status = detail.status;
    const bool isWritten = Tables::updateReadPlanProgress(*plan);
    postReadPlanUpdateNotification();
    return isWritten;
}

bool ZQReaderPlanManager::removeReadPlanProgress(const QString& custId, qint64 planId) {
    const Plan plan = getReadingProgress(planId);
    if (!plan || plan->custId != custId) return false;
    plan->status = ZQReadPlanProgress::Ended;
    Tables::updateReadPlanProgress(*plan);
    for (const Training& training : plan->trainingReadProgress) {
        // An end reached by reading is kept as it is. isNeedUpload is not touched, so progress
        // that is still waiting goes out with the next batch although the plan has been left.
        if (!training->hasEnded()) training->trainingStatus = ZQTrainingReadProgress::unlisted;
        Tables::updateTrainingReadProgress(*training);
    }
    plans.removeOne(plan);
    emit readPlanProcessChanged();
    postReadPlanUpdateNotification();
    return true;
}

void ZQReaderPlanManager::grantFullAuthority(const QString& bookId) {
    QList<Training> granted = trainings();
    const Training stored = getTrainingProgress(bookId) ? nullptr : searchDBTraining(bookId);
    // The search by book alone can answer another user's row, and a purchase must not grant him
    // the book.
    if (stored && stored->custId == planOwner()) granted << stored; // of a plan that he has left
    for (const Training& training : std::as_const(granted)) {
        if (!training->isOfBook(bookId)) continue;
        training->hasFullAuthority = 1;
        Tables::updateTrainingReadProgress(*training);
    }
}

bool ZQReaderPlanManager::updateReadPlanProgress(const ZQReadPlanProgress& plan) {
    return Tables::updateReadPlanProgress(plan);
}

bool ZQReaderPlanManager::updateDBTrainingReadProgress(const ZQTrainingReadProgress& training) {
    return Tables::updateTrainingReadProgress(training);
}

// Writes the row and leaves plans as it is; the new plan appears there with the next
// synchronisation. The notification is posted even if nothing was inserted.
bool ZQReaderPlanManager::insertDBReadPlanProgress(const Plan& plan) {
    const bool isInserted = Tables::insertDBReadPlanProgress(plan);
    postReadPlanUpdateNotification();
    return isInserted;
}

// An id of 0 is not looked up, since it stands for an imported file. What is answered comes from
// the table and is not the held record, so changes to it don't reach an open book.
ZQReaderPlanManager::Training ZQReaderPlanManager::searchDBTraining(const QString& bookId) const {
    return mediaIdOf(bookId) ? Tables::searchTrainingReadProgress(mediaIdOf(bookId)) : nullptr;
}

ZQReaderPlanManager::Training ZQReaderPlanManager::searchDBTraining(const QString& custId,
                                                                    const QString& bookId) const {
    return mediaIdOf(bookId) ? Tables::searchTrainingReadProgress(custId, mediaIdOf(bookId)) : nullptr;
}

ZQReaderPlanManager::Training ZQReaderPlanManager::searchDBTraining(const QString& custId, qint64 planId,
                                                                    qint64 trainingId) const {
    return Tables::searchTrainingReadProgress(custId, planId, trainingId);
}

QList<ZQReaderPlanManager::Plan> ZQReaderPlanManager::searchDBReadPlanProgress(const QString& custId) const {
    return Tables::searchDBReadPlanProgress(custId);
}

ZQReaderPlanManager::Plan ZQReaderPlanManager::searchDBPlan(const QString& custId, qint64 planId) const {
    return Tables::searchReadProgress(custId, planId);
}

// The rows of all users in any state, not just those of whoever is signed in.
QList<ZQReaderPlanManager::Training> ZQReaderPlanManager::searchDBAlltraining() const {
    return Tables::searchAllTrainings();
}

#include "moc_ZQReaderPlanManager.cpp"
