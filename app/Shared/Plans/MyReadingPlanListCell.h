#pragma once

#include "app/Shared/Plans/BFPlanProgressView.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCell.h"

// The card of one of the user's plans, a PlanDetail.
class MyReadingPlanListCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<UIImageView>, backGroundImageView)
    FIELD(Ref<UILabel>, planNameLabel)
    FIELD(Ref<UILabel>, predictDaysLabel)
    FIELD(Ref<UILabel>, planPriceLabel)
    FIELD(Ref<UILabel>, planDescLabel)
    FIELD(Ref<BFPlanProgressView>, progressView)
    FIELD(Ref<NSLayoutConstraint>, bottomSpaceCons) // the gap below the card, which is 150 points high

public:
    static inline const QColor freeOnPicture{254, 215, 38}; // "免费" above a plan's picture

    void setModel(const QVariant& model) override;
};
