/*
 * Declares the page on which a plan is put together and bought. It is reached through a route that
 * fills in the fields named by schemes, draws its grid through TrainingGridController, and is the
 * delegate of the search page it opens.
 */
#pragma once

#include "app/ReadingPlan/Custom/CreatePlanHeader.h"
#include "app/ReadingPlan/Custom/ReadPlanCreatePlanSearchViewController.h"
#include "app/ZQFramework/Route/Scheme.h"

// sb://ReadingPlan/ReadPlanCreatePlanViewController: up to five books become a plan of one's own, which is
// made and bought at once.
class ReadPlanCreatePlanViewController : public TrainingGridController,
                                         public Routable,
                                         public ReadPlanCreatePlanSearchViewControllerDelegate {
    Q_OBJECT
    FIELD(qint64, tagId)
    FIELD(QString, tagName)
    FIELD(qint64, planCount)
    FIELD(quint64, fromType) // see JoinedPlan::Way
    FIELD(Ref<UIButton>, buyPlanBtn)
public:
    ~ReadPlanCreatePlanViewController() override;
    Schemes schemes() const override;
    // The base knows the business as a plain ZQBusiness; trainingBusiness keeps its own type for
    // imgUrl and the recommended pages.
    void buildData() override { business = trainingBusiness; }
    void buildUI() override;
    void viewWillAppear(bool animated) override;
    void loadData(const QVariant&) override;
    ZQPromptMetadata promptMetadataForError(int code) override;
    // Called by the search page and, for a deletion, by this page's own header.
    void selectedItems(const TrainingList& added, const TrainingList& dropped) override;

private:
    bool isChosen(const Trainings& training) const override {
        return hasBookOf(choice->selectedTrians, training);
    }
    void toggle(const Ref<Trainings>& training) override;
    void showChoice() override;

    void buildBar();
    void keepDraft();
    void goSearchAction();
    Q_SLOT void buyPlanAction();
    void showPricesOf(const PlanDetail& plan);
    AsyncTask<> buyReadPlan(const Ref<PlanDetail>& plan);
    void showFailure(const Error& error);

    const Ref<ReadPlanRecommendTrainingBusiness> trainingBusiness = make<ReadPlanRecommendTrainingBusiness>();
    Ref<CreatePlanHeader> header;
    // Stores the present choice as the draft. Empty until keepDraft has run, so test it before
    // calling.
    Block keepChoice;
};
