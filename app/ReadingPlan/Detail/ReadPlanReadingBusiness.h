#pragma once

#include "app/ZQ50API/Plan/PlanRecords.h"
#include "app/ZQFramework/Business/ZQBusiness.h"

class UIViewController;

// The step from a training to its book: opens it, fetches it first, or offers it when the training has ended.
// How a download ends is announced by the library (Library/Notifications.h): completed, failed or paused.
class ReadPlanReadingBusiness : public ZQBusiness {
    Q_OBJECT
public:
    using DownloadStatus = std::function<void(bool isDownloading)>;

    // `opened` runs just before the reader opens, `dismissHandle` when it has closed. Each may be empty.
    void openBookWithTrainingModel(const Ref<Trainings>& training, UIViewController* currentController,
                                   const Block& opened, const DownloadStatus& downloadStatus,
                                   const Block& dismissHandle);
    static bool isHaveFull(const QString& bookId);
    AsyncTask<> buyEndedTrainWithBookId(const Trainings& training);

private:
    void downloadFromStore(const QString& bookId, const DownloadStatus& downloadStatus);

    QPointer<QObject> vc;
};
