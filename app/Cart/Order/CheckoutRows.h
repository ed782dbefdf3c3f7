#pragma once

#include "app/ZQ50UI/Options/OptionGroup.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCellViewModel.h"

// For the businesses that make the rows of carts, orders and payments.
namespace CheckoutRows {
template <typename Model = QVariant>
Ref<ZQ50TableViewCellViewModel> row(const QString& identifier, const Model& model = {}) {
    return ZQ50TableViewCellViewModel::modelWithReuseIdentifier(identifier, model);
}

template <typename Models>
CellViewModels rowsFor(const QString& identifier, const Models& models) {
    CellViewModels rows;
    for (const auto& model : models)
        rows << row(identifier, model);
    return rows;
}

inline Ref<ZQ50TableViewCellViewModel> gap() {
    return ZQ50TableViewCellViewModel::modelWithNib("SeparatorCell", QVariant(), 10);
}

// Without a line below the last.
inline CellViewModels block(const CellViewModels& rows) {
    if (!rows.isEmpty()) rows.last()->sep_visible = false;
    return rows;
}

// Makes a single choice of the options. The first that fits is chosen, or else the one at the fallback.
template <typename Option, typename Fits>
Ref<OptionGroup> choiceAmong(const QList<Ref<Option>>& options, Fits fits, qsizetype fallback = 0) {
    for (const Ref<Option>& option : options)
        option->setChecked(false);
    const auto found = std::ranges::find_if(options, [&](const Ref<Option>& each) { return fits(*each); });
    const auto group =
        OptionGroup::groupWithOptions(options, found == options.end() ? fallback : found - options.begin());
    for (const Ref<Option>& option : options)
        option->optionsGroup = group.get();
    return group;
}
}
