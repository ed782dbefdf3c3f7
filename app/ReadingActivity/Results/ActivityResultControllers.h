#pragma once

#include "app/ReadingActivity/Results/ActivityResultBusinesses.h"
#include "app/ZQ50UI/Table/ZQTableContentWithProxyViewController.h"
#include "app/ZQFramework/Route/Scheme.h"

class ShareInfo;

// A page with the ranking of an activity, below a light bar.
class ActivityResultController : public ZQTableContentWithProxyViewController, public Routable {
    Q_OBJECT
    FIELD(qint64, planId)
    FIELD(qint64, activityId)
public:
    Schemes schemes() const override;
    void buildUI() override;
    UIStatusBarStyle preferredStatusBarStyle() override { return UIStatusBarStyle::Default; }

protected:
    AsyncTask<> fetch(ActivityResultBusiness& results) const;
};

// xib://ReadActivityRankViewController: the user's own result, and the ten best.
class ReadActivityRankViewController : public ActivityResultController {
    Q_OBJECT
public:
    ReadActivityRankViewController() { business = rankBusiness; }

    void buildUI() override;
    void loadData(const QVariant& cursor) override;
    void handleTableCellEvent(const CellEvent& event) override;
    ZQPromptMetadata promptMetadataForError(int code) override;

private:
    const Ref<ReadActivityRankBusiness> rankBusiness = make<ReadActivityRankBusiness>();
};

// xib://ReadActivityFinishViewController: what an activity that has ended has brought the user.
class ReadActivityFinishViewController : public ActivityResultController {
    Q_OBJECT
public:
    ReadActivityFinishViewController() { business = finishBusiness; }

    void buildUI() override;
    void loadData(const QVariant& cursor) override;
    void handleTableCellEvent(const CellEvent&) override {}
    ZQPromptMetadata promptMetadataForError(int code) override;

    Ref<ShareInfo> shareInfo() const; // null until there is a result

private:
    AsyncTask<> fetchUntilRewarded();
    void configureRightBarButtonItem();
    void followScrolling();

    const Ref<ReadActivityFinishBusiness> finishBusiness = make<ReadActivityFinishBusiness>();
    int loadCount = 0;
};
