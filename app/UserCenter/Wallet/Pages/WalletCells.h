/*
 * Lays out the row types of the wallet's lists, each of which overrides setModel to fill its
 * labels from one record. A model of another type leaves the labels as they were.
 */
#pragma once

#include "app/ZQ50UI/Labels/ZQ50Label.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCell.h"
#include "platform/ui/UIImageView.h"

// The rows of the wallet's lists. Each has the record of its name as model.

class ZQGoldenBellCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<UILabel>, topUpNumberLabel)
    FIELD(Ref<UILabel>, topUpDateLabel)
public:
    void setModel(const QVariant& model) override;
};

// The one row here that changes its whole look with the record's state, not just its texts.
class ZQSilverBellCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<UILabel>, activityName)
    FIELD(Ref<UILabel>, faceValue)
    FIELD(Ref<UILabel>, surplusMoney)
    FIELD(Ref<UILabel>, availableTime)
    FIELD(Ref<UILabel>, remainTime)
    FIELD(Ref<UIImageView>, backgroundImageView)
    FIELD(Ref<UIImageView>, statusImageView)
    FIELD(Ref<UIView>, contentBackgroundView)
public:
    void setModel(const QVariant& model) override;

private:
    // Sets background, images and text colours together for either state, so a row that is used
    // again keeps nothing of the former one.
    void showAvailability(bool isAvailable, const QString& statusImage);
};

// The original price needs a ZQ50PriceLabel for its strike line, which is coloured or made
// transparent by how much is left.
class ZQMyGiftCardCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<UILabel>, lblRemainPrice)
    FIELD(Ref<ZQ50PriceLabel>, lblOriginPrice)
    FIELD(Ref<UILabel>, lblAvailableDate)
public:
    void setModel(const QVariant& model) override;
};

class ZQMyGiftTicketCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<UILabel>, valueLabel)
    FIELD(Ref<UILabel>, nameLabel)
    FIELD(Ref<UILabel>, conditionLabel)
    FIELD(Ref<UILabel>, lblAvailableDate)
public:
    void setModel(const QVariant& model) override;
};

// Shows a change of the score with its reason, time and sign.
class ZQMyScoreCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<UILabel>, reasonLabel)
    FIELD(Ref<UILabel>, timeLabel)
    FIELD(Ref<UILabel>, scoreLabel)
public:
    void setModel(const QVariant& model) override;
};
