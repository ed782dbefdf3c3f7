#pragma once

#include "app/ReadingPlan/Choosing/PlanPage.h"
#include "app/ReadingPlan/Custom/TrainingBusinesses.h"
#include "platform/ui/UIButton.h"
#include "platform/ui/UICollectionView.h"
#include "platform/ui/UIImageView.h"
#include "platform/ui/UILabel.h"

// A book that can be chosen for a plan by a tap on its cover.
class ReadPlanCreatePlanTrainingCollectionViewCell : public UICollectionViewCell {
    Q_OBJECT
    FIELD(Ref<UIImageView>, coverImageView)
    FIELD(Ref<UIButton>, selectBtn)
    FIELD(Ref<UIView>, maskView)
    FIELD(Ref<UILabel>, bookNameLabel)
    FIELD(Ref<UILabel>, authorLabel)
    FIELD(Ref<UILabel>, planDaysLabel)
    FIELD(Ref<UILabel>, minutesLabel)
    FIELD(Ref<UILabel>, priceLabel)
public:
    Block tapped; // never for a book that is in another plan

    void setModel(const Ref<Trainings>& training);
    void layoutSubviews() override;

private:
    Q_SLOT void coverTapped();

    Ref<Trainings> model;
};

// A page with three columns of trainings to choose from. Its business is a TrainingPagesBusiness.
class TrainingGridController : public PlanChoosingPage<ZQViewController>,
                               public UICollectionViewDataSource,
                               public UICollectionViewDelegate {
    Q_OBJECT
    FIELD(Ref<UICollectionView>, collectionView)
public:
    Ref<PlanChoice> choice = make<PlanChoice>();

    void buildUI() override;

    int numberOfItemsInSection(UICollectionView*, int) override { return int(pages().resultArr.size()); }
    Ref<UICollectionViewCell> cellForItem(UICollectionView*, const NSIndexPath& path) override;
    double minimumInteritemSpacingForSection(UICollectionView*, UICollectionViewFlowLayout*, int) override;
    bool shouldSelectItem(UICollectionView*, const NSIndexPath&) override { return false; }

protected:
    virtual bool isChosen(const Trainings& training) const = 0;
    virtual void toggle(const Ref<Trainings>& training) = 0;
    virtual void showChoice(); // after every change of it
    void endLoadingMore(bool hasFailed = false);

private:
    const TrainingPagesBusiness& pages() const { return static_cast<TrainingPagesBusiness&>(*business); }
    void showPages();
};
