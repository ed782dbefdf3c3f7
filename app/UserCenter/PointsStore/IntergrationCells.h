#pragma once

#include "app/ZQ50API/Wallet/IntergrationGoods.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCell.h"
#include "app/ZQ50UI/Widgets/ZQXibView.h"
#include "platform/ui/UIButton.h"
#include "platform/ui/UIImageView.h"
#include "platform/ui/UILabel.h"

// The band with the user's points. Its model is their text.
class AvaliableIntergrationCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<UIButton>, avaliableButton)
    FIELD(Ref<NSLayoutConstraint>, buttonWidth)
public:
    void setModel(const QVariant& model) override;
};

// The card of one item; hidden without one.
class IntergrationItemView : public ZQXibView {
    Q_OBJECT
    FIELD(Ref<UIImageView>, imageView)
    FIELD(Ref<UILabel>, lblProductName)
    FIELD(Ref<UILabel>, lblProductDesc)
    FIELD(Ref<UILabel>, lblIntergration)
public:
    IntergrationItemView() { loadView(); }

    const Ref<IntergrationGoodsModel>& model() const { return goods; }
    void setModel(const Ref<IntergrationGoodsModel>& model);

private:
    Ref<IntergrationGoodsModel> goods;
};

// Two cards. The sender of its event is the item that was tapped.
class IntergrationItemCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(QList<Ref<IntergrationItemView>>, itemViews)
public:
    void awakeFromNib() override;
    void setModel(const QVariant& model) override;
};
