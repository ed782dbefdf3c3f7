/*
 * Declares the grid of interests and its cell. The page is its own data source and delegate: the
 * grid asks it for counts, cells and spacing and reports taps to it, and its answers come from the
 * tags in interestingBusiness and from selectedItemIndex. The cell keeps no tag; it is dressed
 * anew from the one passed to setModel().
 */
#pragma once

#include "app/ReadingPlan/Choosing/ChoosingBusinesses.h"
#include "app/ReadingPlan/Choosing/PlanPage.h"
#include "app/ZQFramework/Route/Scheme.h"
#include "platform/ui/UIButton.h"
#include "platform/ui/UICollectionView.h"

// An interest, in one of three colours. Taps go to its grid.
class ReadPlanInterestingCollectionViewCell : public UICollectionViewCell {
    Q_OBJECT
    FIELD(Ref<UIButton>, itemBtn)
public:
    // Reads tag.rowIndex for the colour, so the caller has to set that before.
    void setModel(const ReadingPlanTags& tag);
};

// sb://ReadingPlan/ZQReadPlanInterestingViewController: the first step to a new plan, at which one interest
// is picked.
class ZQReadPlanInterestingViewController : public PlanChoosingPage<ZQViewController>,
                                            public Routable,
                                            public UICollectionViewDataSource,
                                            public UICollectionViewDelegate {
    Q_OBJECT
    FIELD(quint64, fromType) // see JoinedPlan::Way
    FIELD(Ref<UICollectionView>, collectionView)
    FIELD(Ref<UIButton>, nextStepBtn)
public:
    // A route to this page has to bring fromType, which the page does not use itself but passes on
    // to the page of plans.
    Schemes schemes() const override { return {{"fromType", {Scheme::Required, "NSUInteger"}}}; }
    void buildData() override;
    void buildUI() override;
    void loadData(const QVariant&) override;
    ZQPromptMetadata promptMetadataForError(int code) override;
    void viewDidDisappear(bool animated) override;

    int numberOfItemsInSection(UICollectionView*, int) override {
        return int(interestingBusiness->tags().size());
    }
    Ref<UICollectionViewCell> cellForItem(UICollectionView*, const NSIndexPath& path) override;
    Ref<UICollectionReusableView> viewForSupplementaryElement(UICollectionView*, UICollectionElementKind,
                                                              const NSIndexPath&) override;
    double minimumInteritemSpacingForSection(UICollectionView*, UICollectionViewFlowLayout*, int) override;
    void didSelectItem(UICollectionView*, const NSIndexPath& path) override;

private:
    // Lies outside the rows, which start at 0, so it equals no path.row and finds no tag.
    static constexpr int none = -1;

    // Change the pick through this and not through selectedItemIndex alone, or the button and the
    // cells will show the old one.
    void choose(int index);
    Q_SLOT void nextStep();

    // Made with the page and kept for its whole life; buildData() also sets it as the page's
    // business.
    const Ref<ReadPlanInterestingBusiness> interestingBusiness = make<ReadPlanInterestingBusiness>();
    int selectedItemIndex = none;
};
