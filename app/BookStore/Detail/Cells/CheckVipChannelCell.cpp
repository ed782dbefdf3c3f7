/*
 * Builds the title from three parts, of which the middle one, the model's text, is red while the
 * outer two keep the label's own look.
 */
#include "app/BookStore/Detail/Cells/CheckVipChannelCell.h"

#include "app/ZQFramework/Category/NSAttributedString/MultiPart.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(CheckVipChannelCell)

void CheckVipChannelCell::setModel(const QVariant& model) {
    ZQ50TableViewCell::setModel(model);
    const QVariantMap red{{NSForegroundColorAttributeName, QColor(255, 78, 78)}};
    lblTitle->setAttributedText(
        attributeStringWithParts({{"查看VIP频道 ", {}}, {model.toString(), red}, {" VIP图书免费读", {}}}));
}

#include "moc_CheckVipChannelCell.cpp"
