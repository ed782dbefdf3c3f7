#pragma once

#include "app/ZQ50UI/Table/ZQ50TableViewCell.h"
#include "platform/ui/UIButton.h"
#include "platform/ui/UIImageView.h"
#include "platform/ui/UILabel.h"

class PlanDetail;

// The lowest card of the stack, which leads to a plan of one's own. Its model is its picture's address.
class ReadPlanRecommendCustomCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<UIImageView>, bgImageView)
    FIELD(Ref<UIImageView>, bgMaskImageView)
public:
    void setModel(const QVariant& model) override;
};

// A PlanDetail as a card. In the stack its picture reaches below the corners of the next one.
class ReadPlanRecommendPlanCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<UIImageView>, upImageView) // a shade for the texts
    FIELD(Ref<UIImageView>, currentImageView)
    FIELD(Ref<UILabel>, planNameLabel)
    FIELD(Ref<UILabel>, descriptionLabel)
    FIELD(Ref<UILabel>, planDaysLabel)
    FIELD(Ref<UILabel>, originPriceLabel)
    FIELD(Ref<UILabel>, planPriceLabel)
    FIELD(Ref<UILabel>, trainsCountLabel)
    FIELD(Ref<UIView>, maskViewCust)
    FIELD(Ref<NSLayoutConstraint>, currentImageViewHeightConstraint)
public:
    void setModel(const QVariant& model) override;

private:
    void showPicture(const PlanDetail& plan);
    void showPrices(const PlanDetail& plan);
};

// A book of a plan; its model is a Trainings.
class ReadPlanRecommendBookCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<UIImageView>, coverImageView)
    FIELD(Ref<UILabel>, bookNameLabel)
    FIELD(Ref<UILabel>, authorLabel)
    FIELD(Ref<UILabel>, planPriceLabel)
    FIELD(Ref<UILabel>, planDaysLabel)
    FIELD(Ref<UILabel>, minutesLabel)
    FIELD(Ref<UILabel>, descriptionLabel)
    FIELD(Ref<UIButton>, discountBtn)
public:
    enum Event { BookTapped = 1 };

    void setModel(const QVariant& model) override;
    void layoutSubviews() override;

private:
    Q_SLOT void bookTapped() { notifyEvent(BookTapped, model()); }
};
