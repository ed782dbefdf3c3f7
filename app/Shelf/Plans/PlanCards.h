#pragma once

#include "app/Shared/Plans/BFPlanProgressView.h"
#include "platform/core/Command.h"
#include "platform/ui/UICollectionViewCell.h"
#include "platform/ui/UIImageView.h"

// A card of the shelf's carousel. Its picture reaches up behind the navigation bar.
class BFBasePlanCollectionViewCell : public UICollectionViewCell {
    Q_OBJECT
    OBSERVED(QVariant, model, setModel)
    FIELD(Ref<UIImageView>, backgroundImageView)
    FIELD(Ref<NSLayoutConstraint>, backgroundImageTopConstraint)
public:
    enum Action { CardTapped, JoinTapped, DetailTapped };

    Ref<Command> selectedCommand; // gets the card, an Action and the model
    void report(Action action);
    void pinBackground(double gridOffset); // its upper edge stays where it is on the screen

    void awakeFromNib() override;

private:
    double restingTop = 0;
};

// A recommended plan, a PlanDetail.
class BFRecommendPlanCollectionCell : public BFBasePlanCollectionViewCell {
    Q_OBJECT
    FIELD(QList<Ref<UIImageView>>, trainImageViews)
    FIELD(Ref<UILabel>, planNameLbl)
    FIELD(Ref<UILabel>, originPriceLbl)
    FIELD(Ref<UILabel>, planPriceLbl)
public:
    void setModel(const QVariant& model) override;
    Q_SLOT void detailBtnAction() { report(DetailTapped); }
};

// One of the user's plans, a ZQReadPlanProgress; or, as "BFCycleJoinCell", how many people have one.
class BFCycleCollectionViewCell : public BFBasePlanCollectionViewCell {
    Q_OBJECT
    FIELD(Ref<UILabel>, planNameLabel)
    FIELD(Ref<UILabel>, startTimeLabel)
    FIELD(Ref<BFPlanProgressView>, progressView)
    FIELD(Ref<UILabel>, joinCountLabel)
public:
    void setModel(const QVariant& model) override;
    Q_SLOT void joinBtnAction() { report(JoinTapped); }
};
