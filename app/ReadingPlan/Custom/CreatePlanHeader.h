#pragma once

#include "app/ReadingPlan/Custom/CreatePlanViews.h"

// Lies in the list of trainings, above its cells: the plan's card and, while books are chosen, their strip.
// When it is scrolled out of sight with books in it, it waits above the edge to be pulled down by a handle.
class CreatePlanHeader : public UIView {
    Q_OBJECT
    FIELD(Ref<UIImageView>, topBGImageView)
public:
    static constexpr double cardHeight = 100;
    static constexpr double fullHeight = 270;

    Ref<CreatePlanPlanInfoView> planInfoView;
    Ref<CreatePlanSelectedView> selectedView; // while books are chosen
    Ref<CreatePlanDragView> dragView;         // while it waits, or is pulled down

    void awakeFromNib() override;
    void putInto(UICollectionView* list);
    void show(const PlanChoice& choice);
    Q_SIGNAL void bookDeleted(const Ref<Trainings>& training);

private:
    void addStrip();
    void removeStrip();
    void takeHeight(double height);
    void followScrolling();
    void addHandle();
    void removeHandle();
    void pullBy(double distance);
    void slide(bool opens);
    void placeHandle(double y);

    UICollectionView* list = nullptr;
};
