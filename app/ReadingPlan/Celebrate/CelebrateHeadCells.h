/*
 * Heads for the tables that celebrate a finished book or plan, with a common base for place and
 * reward and derived cells for what was finished.
 */
#pragma once

#include "app/ZQ50UI/Table/ZQ50TableViewCell.h"
#include "platform/ui/UIImageView.h"
#include "platform/ui/UILabel.h"

// The models of these are a TrainingFinishCelebrateRequest.

// The user's place and reward.
class CelebrateHeadCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<UILabel>, rankDescLabel)
    FIELD(Ref<UILabel>, bellDescLabel)
    FIELD(Ref<UILabel>, integralDescLabel)
    FIELD(Ref<UILabel>, experienceDescLabel)
public:
    // Derived cells have to call this from their own setModel, or the four labels above stay
    // unset.
    void setModel(const QVariant& model) override;
};

// Adds the book: its cover, its title and how much of it was completed.
class ReadPlanTrainFinishCelebrateHeadCell : public CelebrateHeadCell {
    Q_OBJECT
    FIELD(Ref<UILabel>, trainNameLabel)
    FIELD(Ref<UILabel>, totalFInishLabel)
    FIELD(Ref<UIImageView>, coverImageView)
    FIELD(Ref<UILabel>, bookNameLabel)
public:
    void setModel(const QVariant& model) override;
};

// Adds only the plan's name.
class ReadPlanPlanFinishCelebrateHeadCell : public CelebrateHeadCell {
    Q_OBJECT
    FIELD(Ref<UILabel>, planNameLabel)
public:
    void setModel(const QVariant& model) override;
};

// The heading of a plan's books.
class ReadPlanFinishCelebratePlanCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<UILabel>, planNameLable)
public:
    void setModel(const QVariant& model) override;
};
