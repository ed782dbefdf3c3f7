#pragma once

#include "platform/core/Tuple.h"
#include "platform/ui/UICollectionViewCell.h"

class BookShelfCycleScrollView;
class ZQBookShelfReadPlanBusiness;

// The reading plans above the shelf's grid: the carousel, what it shows, and where its cards lead.
class ShelfPlans : public Object {
public:
    static constexpr double height = 211;

    ShelfPlans();
    ~ShelfPlans() override;

    const Ref<UICollectionReusableView>& header() const { return headerView; }
    void load();
    void setContentOffSet(const QPointF& offset); // of the grid, from where it rests

private:
    void handleCycleViewCellEvent(const Tuple& event);

    const Ref<ZQBookShelfReadPlanBusiness> business;
    const Ref<UICollectionReusableView> headerView;
    const Ref<BookShelfCycleScrollView> cycleScrollView;
};
