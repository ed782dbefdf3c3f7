#pragma once

#include "app/ZQ50API/Order/Invoices.h"

// An invoice's title as an option. While it is the chosen one, it offers the contents.
class ExpandableModel : public Object, public ZQCheckableTableViewCellViewModel {
    Q_OBJECT
    OPTION_ITEM
    FIELD(QString, invoiceTitle)
public:
    QList<Ref<Invoice>> items;
    Ref<OptionGroup> itemGroup = make<OptionGroup>();
};
