#pragma once

#include "app/ZQ50UI/Table/ZQ50TableViewCellProtocol.h"

// The base of the cells of bound tables. A subclass overrides setModel, or observes its model.
class ZQ50TableViewCell : public UITableViewCell, public ZQ50TableViewCellProtocol {
    Q_OBJECT
    ZQ50_CELL_PROPERTIES
    OBSERVED(QVariant, model, setModel)
public:
    ZQ50TableViewCell() : ZQ50TableViewCell(Default) {}
    explicit ZQ50TableViewCell(Style style, const QString& reuseIdentifier = {});
    ~ZQ50TableViewCell() override;

    void awakeFromNib() override;
    void prepareForReuse() override;
};

// A cell without code: the views that its layout file gives the outlet bindViews show the model.
class ZQ50BindableTableViewCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(QList<Ref<UIView>>, bindViews)
public:
    using ZQ50TableViewCell::ZQ50TableViewCell;
    void awakeFromNib() override;
};
