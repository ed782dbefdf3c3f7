#pragma once

#include "app/Services/Messages/Store/ZQHomeMsgDBModel.h"
#include "app/ZQ50UI/Table/ZQ50SwipeTableViewCell.h"
#include "platform/ui/UIImageView.h"

// A row of a list of messages, which a swipe offers to delete. A stored message fills those of its title,
// description and time that its layout has.
class HomeMessageCell : public ZQ50SwipeTableViewCell {
    Q_OBJECT
    FIELD(Ref<UILabel>, titleLabel)
    FIELD(Ref<UILabel>, descLabel)
    FIELD(Ref<UILabel>, timeLabel)
    FIELD(Ref<UIImageView>, coverImage)
    FIELD(double, gapBelow) // between cards; the button keeps off it
public:
    enum Event { Delete = 0 };

    void awakeFromNib() override;
    void setModel(const QVariant& model) override;
    void didTriggerRightUtilityButton(int) override { notifyEvent(Delete); }
    UIEdgeInsets rightButtonViewInsets() const override { return makeInsets(0, 0, gapBelow, 0); }

protected:
    virtual void showMessage(const ZQHomeMsgDBModel&) {}
    void showCover(const QString& address, const QString& placeholder);
};
