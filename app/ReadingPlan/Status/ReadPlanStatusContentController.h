/*
 * Declares the screen that pages between the news and the ranks of one training. The row at
 * indexForDataArr names the training, with traingsModel as the fallback, and the slots for the
 * buttons and the segments are thin entries to step and setCurrent. The tabs keep no choice of
 * their own: they are given their ids whenever the training or the page changes.
 */
#pragma once

#include "app/ZQ50API/Plan/PlanRecords.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCellViewModel.h"
#include "app/ZQFramework/Controller/SMPXViewController.h"
#include "app/ZQFramework/Route/Scheme.h"
#include "platform/ui/UIBarButtonItem.h"
#include "platform/ui/UIButton.h"
#include "platform/ui/components/TitleSegmentedControl.h"

class ShareInfo;
class TrainingListController;

// sb://ReadingPlanSub/ReadPlanStatusContentController: the news and the ranks of a plan's trainings, one
// training at a time.
class ReadPlanStatusContentController : public SMPXViewController, public Routable {
    Q_OBJECT
    FIELD(Ref<Trainings>, traingsModel) // the one that was tapped
    FIELD(Ref<PlanDetail>, planModel)
    FIELD(QList<Ref<ZQ50TableViewCellViewModel>>, allViewModels) // a row for each training
    FIELD(int, indexForDataArr)                                  // of the one that is shown
    FIELD(Ref<UIButton>, leftButton)
    FIELD(Ref<UIButton>, rightButton)
    FIELD(Ref<UILabel>, bookNameLabel)
    FIELD(Ref<TitleSegmentedControl>, segmentControl)
public:
    Schemes schemes() const override;
    void buildUI() override;
    UIStatusBarStyle preferredStatusBarStyle() override { return UIStatusBarStyle::Default; }

    // Has to agree with the Tab values and with the section titles set in buildUI.
    int numberOfPages() override { return 2; }
    Page controllerAtIndex(int index) override;
    bool stopPreLoadingPage() override { return true; }
    void didScrollToPage(int index) override;
    void scrollToPage(int index) override;

    Q_SLOT void showPreviousTraining() { step(-1); }
    // Harmless at the last row, since step ignores a move to a row that does not exist.
    Q_SLOT void showNextTraining() { step(1); }
    Q_SLOT void segmentChanged() { setCurrent(segmentControl->selectedSegmentIndex(), true); }

    Ref<ShareInfo> shareInfo() const;

private:
    // The order is that of the segments, because segment and page indexes are exchanged without
    // conversion.
    enum Tab { News, Ranks };

    void buildBar();
    Ref<Trainings> shownTraining() const;
    // Gives the visible page by a plain cast, so it relies on controllerAtIndex making nothing but
    // training lists.
    TrainingListController* currentTab() const;
    void step(int by);
    void reloadTableViewData();

    Ref<UIBarButtonItem> shareItem;
};
