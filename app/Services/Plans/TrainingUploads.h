#pragma once

#include "app/Services/Plans/PlanProgress.h"
#include "platform/core/AsyncTask.h"

// Tells the server of the progress in trainings, so that each stretch of reading time arrives once: what is
// under way is not sent again, and an acknowledgement takes off exactly what it is for.
class TrainingUploads {
public:
    using Training = Ref<ZQTrainingReadProgress>;
    // The record in memory for a row, if there is one.
    using Holder = std::function<Training(const ZQTrainingReadProgress&)>;

    explicit TrainingUploads(Holder heldRecordOf) : heldRecordOf(std::move(heldRecordOf)) {}

    AsyncTask<> uploadTrainingProgress(const ZQTrainingReadProgress& training);
    AsyncTask<> syncReadProgressStart(const ZQTrainingReadProgress& training);
    // All of the user's rows that need it. Answers how many the server has taken.
    AsyncTask<int> batchUploadTrainingProgress();
    bool isBusy() const { return !underWay.isEmpty(); }

private:
    // One training in one request: its key and its lastOperationTime as they were, and the time that is sent.
    using Parcel = Training;

    Parcel pack(const ZQTrainingReadProgress& training, bool withTime);
    AsyncTask<> send(const QString& action, const QVariantMap& parameters, const Parcel& parcel);
    Training settle(const Parcel& parcel, bool isAcknowledged);

    Holder heldRecordOf;
    QList<Parcel> underWay;
};
