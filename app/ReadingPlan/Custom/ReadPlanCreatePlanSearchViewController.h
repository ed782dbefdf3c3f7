/*
 * Declares the search page, a grid of books whose pages come from ReadPlanSearchBusiness. The
 * opener sets delegate and choice before it pushes the page, and hears of the outcome through
 * selectedItems, as one list of books added and one of books dropped.
 */
#pragma once

#include "app/ReadingPlan/Custom/TrainingGridController.h"
#include "platform/core/Timer.h"
#include "platform/ui/UITextField.h"

class ReadPlanCreatePlanSearchViewControllerDelegate {
public:
    virtual ~ReadPlanCreatePlanSearchViewControllerDelegate() = default;
    // The plan page takes out dropped before it appends added, so a book that is in both lists
    // ends up chosen.
    virtual void selectedItems(const TrainingList& added, const TrainingList& dropped) = 0;
};

// sb://ReadingPlan/ReadPlanCreatePlanSearchViewController: finds more books for a plan that is being made.
// What is chosen and dropped here counts only when it is confirmed.
class ReadPlanCreatePlanSearchViewController : public TrainingGridController {
    Q_OBJECT
    FIELD(Ref<UITextField>, textField)
    FIELD(Ref<UIView>, defaultView)
    FIELD(Ref<UIView>, searchNoneView)
    FIELD(Ref<UIButton>, confirmBtn)
public:
    Weak<ReadPlanCreatePlanSearchViewControllerDelegate> delegate;

    ~ReadPlanCreatePlanSearchViewController() override;
    // Must be set before the base's buildUI, which connects to its modelChanged, and must be a
    // TrainingPagesBusiness, because the grid casts it to one.
    void buildData() override { business = searchBusiness; }
    void buildUI() override;
    void viewWillAppear(bool animated) override;
    void viewDidAppear(bool animated) override;
    void viewWillDisappear(bool animated) override;
    void loadData(const QVariant&) override;

private:
    bool isChosen(const Trainings& training) const override;
    void toggle(const Ref<Trainings>& training) override;
    void showChoice() override;

    Q_SLOT void keywordTyped();
    void searchFieldValueChanged();
    void showResults(const AsyncTask<>& search);
    Q_SLOT void confimChoiceAction();
    Q_SLOT void cancelSearchAction();

    const Ref<ReadPlanSearchBusiness> searchBusiness = make<ReadPlanSearchBusiness>();
    TrainingList selectedTriansNew;
    TrainingList deletedTrians;
    Ref<Timer> typingPause;
};
