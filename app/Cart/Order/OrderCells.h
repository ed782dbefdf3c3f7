#pragma once

#include "app/ZQ50UI/Table/ZQ50TableViewCell.h"
#include "platform/ui/UISwitch.h"

// The rows of the order page that do more than show their model's values.

// Shows a choice of an OrderList, or else asks for it.
class OrderChoiceCell : public ZQ50BindableTableViewCell {
    Q_OBJECT
    FIELD(Ref<UIView>, choiceView)
    FIELD(Ref<UILabel>, promptLabel)
protected:
    void showChoice(bool isMade);
    bool has(const QString& value) const;
};

class OrderAddressCell : public OrderChoiceCell {
    Q_OBJECT
public:
    void setModel(const QVariant& model) override;
};

class DeliverMethodCell : public OrderChoiceCell {
    Q_OBJECT
public:
    void setModel(const QVariant& model) override;
};

class InvoiceCell : public OrderChoiceCell {
    Q_OBJECT
public:
    void setModel(const QVariant& model) override;
};

// The first books of an OrderList. A tap on a cover sends its index.
class OrderItemsCell : public ZQ50BindableTableViewCell {
    Q_OBJECT
    FIELD(QList<Ref<UIView>>, coverViews)
    FIELD(Ref<UIView>, moreLabel)
public:
    void awakeFromNib() override;
    void setModel(const QVariant& model) override;
};

class CreditsCell : public ZQ50BindableTableViewCell {
    Q_OBJECT
    FIELD(Ref<UISwitch>, switchControl)
public:
    enum Event { Use, CancelUse };

    Q_SLOT void switched();
};

// A row whose buttons send 0 and 1.
class CheckoutButtonsCell : public ZQ50BindableTableViewCell {
    Q_OBJECT
    FIELD(QList<Ref<UIControl>>, buttons)
public:
    void awakeFromNib() override;
};
