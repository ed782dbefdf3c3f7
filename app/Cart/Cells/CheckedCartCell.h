#pragma once

#include "app/ZQ50UI/Table/ZQ50TableViewCell.h"
#include "platform/ui/UIImageView.h"

// A row of a cart, whose mark follows the "is_checked" of its model.
class CheckedCartCell : public ZQ50BindableTableViewCell {
    Q_OBJECT
    FIELD(Ref<UIImageView>, markImageView) // as large as a finger needs it
public:
    enum { MarkTapped = 0 };

    void awakeFromNib() override;
    void setModel(const QVariant& model) override;

protected:
    void follow(Object* object, const QString& property, const std::function<void(const QVariant&)>& show);

private:
    QList<Subscription> following; // until the next model
};
