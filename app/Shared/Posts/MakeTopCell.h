#pragma once

#include "app/ZQ50UI/Table/ZQ50TableViewCell.h"
#include "platform/core/Subscription.h"
#include "platform/ui/UIImageView.h"
#include "platform/ui/UILabel.h"

// A pinned post in one line. Its model is a BarPostListModel.
class MakeTopCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<UILabel>, topPostLabel)
    FIELD(Ref<UIImageView>, wonderfulImageView)
    FIELD(Ref<UIView>, voteView)
    FIELD(Ref<UIView>, lineView)
public:
    void setModel(const QVariant& model) override;

private:
    Subscription following;
};
