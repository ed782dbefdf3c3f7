#pragma once

#include "app/Services/Plans/PlanProgress.h"
#include "app/Services/Plans/TrainingUploads.h"

class PlanDetail;
class ZQReadBook;

// The one owner of the user's plans and of the progress in their trainings: keeps them in step with the
// tables and the server, and announces changes (Notifications.h). A record that it has handed out stays the
// record of its training. Main thread only.
class ZQReaderPlanManager : public Object {
    Q_OBJECT
public:
    using Plan = Ref<ZQReadPlanProgress>;
    using Training = Ref<ZQTrainingReadProgress>;

    static ZQReaderPlanManager& sharedReaderPlanManager();
    static bool hesternalReadTime(double secondsSince1970); // before today; both by the servers' clock

    QList<Plan> readPlanProcess() const; // the active ones, the last used first
    Q_SIGNAL void readPlanProcessChanged();
    std::optional<qint64> planCount;

    AsyncTask<> syncReaderPlan(); // cancelled without an account
    // Ends with the upload, after which the record is as the server has it.
    AsyncTask<> updateTrainingProgress(const Training& training, bool uploadData, bool showCelebrate);
    void syncReadProgressStart(const Training& training);

    // In memory.
    Training getTrainingProgress(const QString& bookId) const; // an active one before one that has ended
    Training searchTraining(qint64 planId, qint64 trainingId) const;
    Training getLocalTrainingProgressByTrainingId(qint64 trainingId) const;
    Plan getReadingProgress(qint64 planId) const;
    void existTrainingProgress(ZQReadBook& book) const; // marks it when it is read for an active training
    bool updateReadPlanByPlanDetail(const PlanDetail& detail);
    bool removeReadPlanProgress(const QString& custId, qint64 planId);
    void grantFullAuthority(const QString& bookId); // the user has bought it

    // In the tables.
    bool updateReadPlanProgress(const ZQReadPlanProgress& plan);
    bool updateDBTrainingReadProgress(const ZQTrainingReadProgress& training);
    bool insertDBReadPlanProgress(const Plan& plan);
    Training searchDBTraining(const QString& bookId) const; // of any user, the current one's first
    Training searchDBTraining(const QString& custId, const QString& bookId) const;
    Training searchDBTraining(const QString& custId, qint64 planId, qint64 trainingId) const;
    QList<Plan> searchDBReadPlanProgress(const QString& custId) const;
    Plan searchDBPlan(const QString& custId, qint64 planId) const;
    QList<Training> searchDBAlltraining() const;

private:
    ZQReaderPlanManager();

    QList<Training> trainings() const;
    Training heldRecordOf(const ZQTrainingReadProgress& row) const;
    void setReadPlanProcess(const QList<Plan>& list);
    void copyToHoldersOfBook(const ZQTrainingReadProgress& saved, bool uploadData);

    void takeSynchronisation(const QVariantMap& data);
    void merge(const QList<Plan>& listed);
    void endAllOf(const QString& custId);

    QList<Plan> plans;
    // All that still live. An open book keeps its record when the plan has gone or the login has expired.
    QList<QPointer<ZQTrainingReadProgress>> records;
    TrainingUploads uploads;
    int synchronisations = 0; // only the answer to the last one counts
    int saves = 0;
};
