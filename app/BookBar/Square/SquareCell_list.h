#pragma once

#include "app/ZQ50UI/Table/ZQ50TableViewCell.h"
#include "platform/ui/UIImageView.h"
#include "platform/ui/UILabel.h"

class BarContentModel;

// A bar as a row of a list ("SquareCell-list"). Its model is a BarContentModel or a MyBarModel.
class SquareCell_list : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<UIImageView>, headImageView)
    FIELD(Ref<UILabel>, titleLabel)
    FIELD(Ref<UILabel>, contentLabel)
    FIELD(Ref<UILabel>, numberLabel)
    FIELD(Ref<UILabel>, activityLabel)
    FIELD(Ref<UIView>, bottomLine)
    FIELD(Ref<NSLayoutConstraint>, contentWidth)
    FIELD(int, type) // which count it shows, where the bar doesn't say; set before the model
public:
    enum Count { Members = 2, Posts = 3 };

    void setModel(const QVariant& model) override;

    static NSAttributedString editString(const QString& text, const QString& blackPart);

private:
    NSAttributedString countOf(const BarContentModel& bar) const;
};
