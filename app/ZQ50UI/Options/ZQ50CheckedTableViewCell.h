#pragma once

#include "app/ZQ50UI/Options/OptionGroup.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCell.h"
#include "platform/ui/UIImageView.h"

// A row of a single-choice list. Its mark follows the option that is its model, and a tap on the mark chooses
// that option. A page that lets the whole row choose calls check() when the row is selected.
class ZQ50CheckedTableViewCell : public ZQ50BindableTableViewCell {
    Q_OBJECT
    FIELD(Ref<UIImageView>, checkedImageView)
    FIELD(UIImage, checkedImage)
    FIELD(UIImage, defaultImage)
public:
    enum Event { Chosen = 9999, Cleared = 10000 };

    using ZQ50BindableTableViewCell::ZQ50BindableTableViewCell;

    Object* checkedModel() const; // null unless the model is a ZQCheckableTableViewCellViewModel
    virtual void check();

    void awakeFromNib() override;

protected:
    OptionGroup* group() const;

private:
    void followModel();

    Subscription following;
};

// The same, but a second tap clears the choice.
class ZQ50CheckedSwitchTableViewCell : public ZQ50CheckedTableViewCell {
    Q_OBJECT
public:
    using ZQ50CheckedTableViewCell::ZQ50CheckedTableViewCell;
    void check() override;
};
