#pragma once

#include "app/ZQ50API/Plan/Celebration.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCellViewModel.h"
#include "app/ZQFramework/Business/ZQBusiness.h"

// Pages through the ranking of an activity. The model holds the rows of the page that came last.
class ActivityResultBusiness : public ZQBusiness {
public:
    using Answer = Ref<TrainingFinishCelebrateRequest>;

    qint64 start = 0, end = 9; // of the next page, both included
    bool hasMoreData = false;

    AsyncTask<> fetchReadActivityCelebrateInfoWithPubCustId(const QString& pubCustId, qint64 planId,
                                                            qint64 activityId);

protected:
    explicit ActivityResultBusiness(TrainingFinishCelebrateRequest::Kind kind) : kind(kind) {}

    // The rows above the ranking; nothing when the first page is not to be shown yet.
    virtual std::optional<CellViewModels> leadingRows(const Answer& firstPage) = 0;

    const TrainingFinishCelebrateRequest::Kind kind;

private:
    void take(const Answer& answer);
};

class ReadActivityRankBusiness : public ActivityResultBusiness {
public:
    ReadActivityRankBusiness() : ActivityResultBusiness(TrainingFinishCelebrateRequest::OfActivityRanking) {}

private:
    std::optional<CellViewModels> leadingRows(const Answer& firstPage) override;
};

// Its first page counts only with the user's place and reward.
class ReadActivityFinishBusiness : public ActivityResultBusiness {
public:
    ReadActivityFinishBusiness() : ActivityResultBusiness(TrainingFinishCelebrateRequest::OfActivity) {}

    Answer requestResult; // the first page, once it counts

private:
    std::optional<CellViewModels> leadingRows(const Answer& firstPage) override;
};
