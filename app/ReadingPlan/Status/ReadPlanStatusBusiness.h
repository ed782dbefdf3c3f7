#pragma once

#include "app/ZQ50API/Plan/TrainingLists.h"
#include "app/ZQFramework/Business/ZQBusiness.h"

// One list about a training: what its readers have done, or their ranks of this week.
class ReadPlanStatusBusiness : public ZQSupportPagingBusiness {
    Q_OBJECT
public:
    static constexpr int listIsMissing = 25045; // the server's code

    AsyncTask<> fetchTrainsStatusWithProcessId(qint64 processId, qint64 trainingId,
                                               const QVariant& lastModifyTime);
    AsyncTask<> fetchTrainsRankWithTrainingId(qint64 trainingId, const QVariant& pagesLoaded);

    Ref<Mytrainingrank> myRank; // of the first page; null while the user has none

    // "08:05", "昨天08:05", "03-03", "2015-03-03"
    static QString fromatDateToStringWithDate(const QDateTime& date);
};
