#pragma once

#include "app/ZQ50UI/Table/ZQ50TableViewCell.h"
#include "platform/ui/UIImageView.h"
#include "platform/ui/UILabel.h"

// The heading of a group of rows. Its model is the group's number. Two of them lead to a page with more.
class OtherUserCenterHeaderCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<UIImageView>, typeImage)
    FIELD(Ref<UILabel>, typeLabel)
    FIELD(Ref<UIImageView>, arrow)
    FIELD(Ref<NSLayoutConstraint>, typeImageTopConstraint)
public:
    enum Group { Channel = 1, Reading, Publications, Plans };

    void setModel(const QVariant& model) override;

private:
    void show(const QString& image, const QString& text, const QColor& color, double top);
};

// A reading plan of somebody else, and how far that user has come.
class OtherCenterPlanCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<UILabel>, titleLabel)
    FIELD(Ref<UILabel>, descLabel)
    FIELD(Ref<UIImageView>, perImageView)
    FIELD(Ref<UILabel>, perWordLabel)
    FIELD(Ref<UILabel>, perDescLabel)
    FIELD(Ref<UIView>, bottomSepView)
public:
    void setModel(const QVariant& model) override;

private:
    void showProgress(double rate, QColor color);
};
