/*
 * Declares the page as a BasePostController with an activity on top. The base supplies the
 * comments and the hooks overridden here, while detailBusiness loads and membership joins or
 * quits. The remaining fields carry what must outlive a single load: the introduction's height and
 * the state of the countdown.
 */
#pragma once

#include "app/ReadingActivity/Detail/ActivityCountsCells.h"
#include "app/ReadingActivity/Detail/ActivityMembership.h"
#include "app/ReadingActivity/Detail/ReadingActivityDetailBusiness.h"
#include "app/ReadingActivity/Results/ActivityResultControllers.h"
#include "app/Shared/Posts/BasePostController.h"
#include "platform/core/Timer.h"

class ActivityDetailIntroduceCell;

// sb://ReadingActivity/ReadingActivityDetailController: an activity with its comments, as
// PostContentController embeds it.
class ReadingActivityDetailController : public BasePostController {
    Q_OBJECT
    FIELD(Ref<UIButton>, joinButton)
public:
    // The base and this class share one business object; the typed field spares casts where the
    // activity's own methods are needed.
    ReadingActivityDetailController() { business = detailBusiness; }
    ~ReadingActivityDetailController() override;

    void buildData() override;
    void buildUI() override;
    void loadData(const QVariant& cursor) override;

    Q_SLOT void joinActivity();

private:
    Ref<Activitylist> planActivityInfo() const; // null until it has come

    void loadDetailData();
    void showPost(const Ref<BarPostListModel>& post) override;
    void showBarItems();
    void setBottomView();

    void handleTableCellEvent(const CellEvent& event) override;
    void overviewCellEvent(const CellEvent& event);
    void loadAfterCountdown();
    bool isReadOn() override;
    void introduceCellEvent(ActivityDetailIntroduceCell& cell, const CellEvent& event);
    void memberListCellEvent(const CellEvent& event);
    void openPlan();
    void openResults(const Ref<ActivityResultController>& page);
    void openBar();
    void showRewardRules();

    const Ref<ReadingActivityDetailBusiness> detailBusiness = make<ReadingActivityDetailBusiness>();
    // It gets a plain pointer to this page, and the page in turn owns it.
    const Ref<ActivityMembership> membership = make<ActivityMembership>(this);
    Ref<ZDAlertView> rewardAlertView;
    Ref<Timer> timer; // of the countdown
    // The greatest height told so far, 0 while unknown; each load passes it on so that new rows
    // start with it.
    double introduceCellH = 0;
    // Empty before the first run-out, which therefore never counts as a repetition.
    std::optional<qint64> runOutStatus; // in which the last countdown has ended
    double pauseAfterCountdown = 0;     // seconds
    Subscription comingLoad;
};
