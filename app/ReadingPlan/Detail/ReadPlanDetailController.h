/*
 * Declares the page that joins a plan's data to its header, menu and rows. The plan itself is kept
 * in planDetailBusiness, while the page holds what belongs to the view: the projection by day, the
 * last local update and the book waited for. Rows go out through one subject, so a change of day
 * can send them again without a new fetch.
 */
#pragma once

#include "app/ReadingPlan/Detail/PlanCalendarMode.h"
#include "app/ReadingPlan/Detail/PlanDetailCells.h"
#include "app/ReadingPlan/Detail/PlanDetailMenu.h"
#include "app/ReadingPlan/Detail/ReadPlanReadingBusiness.h"
#include "app/ZQ50UI/Table/ZQTableContentWithProxyViewController.h"
#include "app/ZQFramework/Route/Scheme.h"

struct Notification;

// sb://ReadingPlanSub/ReadPlanDetailController: a plan that the user is in, with its trainings on today or on
// a later day, and its activity.
class ReadPlanDetailController : public ZQTableContentWithProxyViewController, public Routable {
    Q_OBJECT
    FIELD(QString, planId)
    FIELD(Ref<PlanDetailHeaderView>, headerView)
    FIELD(Ref<NSLayoutConstraint>, bottomViewToSuperConstraint)
public:
    ~ReadPlanDetailController() override;
    Schemes schemes() const override { return {{"planId", {Scheme::Optional, "NSString"}}}; }
    void buildData() override;
    void buildUI() override;
    void loadData(const QVariant&) override;
    Signal<CellViewModels> tableViewDataSourceSignal() override { return rows.signal(); }
    void handleTableCellEvent(const CellEvent& event) override;
    ZQPromptMetadata promptMetadataForError(int code) override;
    UIStatusBarStyle preferredStatusBarStyle() override;

private:
    // Null until the first answer has come; code that can run earlier, such as showDownload, has
    // to check it.
    Ref<PlanDetail> plan() const { return planDetailBusiness->plan(); }
    void buildHead();
    void observeNotifications();
    void showPlan();
    void showRows();
    void syncLocalData();
    void showChosenDay();
    void followScrolling();

    void read(const Ref<Trainings>& training);
    void startPlanByReading();
    void showStatusOf(const Ref<Trainings>& training);
    void showDownload(const QString& bookId, ReadPlanDetailCell::DownloadStatus status,
                      const QString& message = {});
    void downloadEnded(const QString& bookId, ReadPlanDetailCell::DownloadStatus status,
                       const QString& message);
    void celebrate();
    Q_SLOT void startActivity();

    const Ref<ReadPlanDetailBusiness> planDetailBusiness = make<ReadPlanDetailBusiness>();
    const Ref<ReadPlanReadingBusiness> readingBusiness = make<ReadPlanReadingBusiness>();
    // Takes planDetailBusiness and must stay declared after it, since members are initialized in
    // the order of their declaration.
    const Ref<PlanDetailMenu> menu = make<PlanDetailMenu>(*this, planDetailBusiness);
    // This and the next two are null until buildHead has run.
    Ref<PlanDetailBar> bar;
    Ref<PlanDetailBackdrop> backdrop;
    Ref<PlanCalendarMode> head;
    Subject<CellViewModels> rows{this};
    // Worked out anew by showRows; the index is the header's clickCount(), with 0 for today.
    ReadPlanDetailBusiness::Projection projection;
    QVariantMap trainingUpdate; // the last one; it holds over what the server says
    QString awaitedBook;        // it is to be read, and is being fetched
};
