#pragma once

#include "app/Cart/Cells/CheckedCartCell.h"
#include "platform/ui/UILabel.h"

// An e-book of the cart: a Products.
class BookCartCell : public CheckedCartCell {
    Q_OBJECT
public:
    void setModel(const QVariant& model) override;
};

// Above the books of the promotion: an EBookCartSection.
class EbookCartSectionCell : public CheckedCartCell {
    Q_OBJECT
    FIELD(Ref<UILabel>, lblTitle)
    FIELD(Ref<UILabel>, lblContent)
public:
    void setModel(const QVariant& model) override;
};

// Below them, without a mark: the PromotionModel.
class EbookCartPromotionEndCell : public CheckedCartCell {
    Q_OBJECT
    FIELD(Ref<UILabel>, lblContent)
public:
    void setModel(const QVariant& model) override;
};
