#pragma once

#include "app/BookStore/Detail/Cells/IconTextView.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCell.h"

// What the shop promises with a paper book. Its model is a PaperBookModel.
class BookServicesCell : public ZQ50BindableTableViewCell {
    Q_OBJECT
    FIELD(QList<Ref<IconTextView>>, serviceViews)
    FIELD(QList<Ref<NSLayoutConstraint>>, spacingConstraints)
public:
    void setModel(const QVariant& model) override;
};
