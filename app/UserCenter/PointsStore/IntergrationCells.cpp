/*
 * Fills the rows of the points store: a band with the points, and rows of item cards. A row's
 * goods are dealt to its cards by position, and a card that gets none hides itself. A tap on a
 * card becomes an event of the cell that carries the item the card shows at that moment.
 */
#include "app/UserCenter/PointsStore/IntergrationCells.h"

#include "app/ZQFramework/Category/NSAttributedString/MultiPart.h"
#include "app/ZQFramework/Category/NSAttributedString/NSTextAttributes.h"
#include "app/ZQFramework/Category/NSString/Util.h"
#include "app/ZQFramework/Category/UIView/GestureSignal.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(AvaliableIntergrationCell)
REGISTER_CLASS(IntergrationItemView)
REGISTER_CLASS(IntergrationItemCell)

void AvaliableIntergrationCell::setModel(const QVariant& model) {
    ZQ50TableViewCell::setModel(model);
    avaliableButton->setTitle(model.isNull() ? "0" : model.toString());
    // The button is as wide as its title plus 40: a title 52 wide gives 92. The title must be set
    // first, because it is what is measured.
    buttonWidth->setConstant(widthWithFont(avaliableButton->title(), avaliableButton->font()) + 40);
}

void IntergrationItemView::setModel(const Ref<IntergrationGoodsModel>& model) {
    goods = model;
    // Set in both directions, since a reused card may have been hidden by its earlier row.
    setHidden(!goods);
    if (!goods) return;
    lblProductName->setText(goods->goodsName);
    lblProductDesc->setText(goods->goodsRemark);
    const QVariantMap red =
        NSTextAttributes::builder().font(UIFont::systemFontOfSize(14)).textColor({239, 40, 40}).attributes;
    lblIntergration->setAttributedText(
        attributeStringWithParts({{goods->goodsIntegralValue, red}, {" 积分", {}}}));
    imageView->setImageWithURL(goods->goodsIcon, UIImage::imageNamed("integralCellBack"));
}

void IntergrationItemCell::awakeFromNib() {
    ZQ50TableViewCell::awakeFromNib();
    // Subscribed once per cell; in setModel each reuse would add another subscription and one tap
    // would be told several times. The closure reads the model only when the tap comes, and its
    // plain pointer stays valid because itemViews holds the card.
    for (const auto& card : std::as_const(itemViews))
        tapGestureSignal(card.get()).subscribe(this, [this, card = card.get()](auto) {
            notifyEvent(0, card->model());
        });
}

void IntergrationItemCell::setModel(const QVariant& model) {
    ZQ50TableViewCell::setModel(model);
    const auto goods = model.value<QList<Ref<IntergrationGoodsModel>>>();
    // Past the end value gives a null Ref: with one item for two cards, the second card is hidden.
    for (qsizetype index = 0; index < itemViews.size(); ++index)
        itemViews[index]->setModel(goods.value(index));
}

#include "moc_IntergrationCells.cpp"
