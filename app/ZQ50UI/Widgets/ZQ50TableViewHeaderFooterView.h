#pragma once

#include "platform/core/Command.h"
#include "platform/core/Tuple.h"
#include "platform/ui/UITableViewHeaderFooterView.h"

// Stands above or below a section and tells what happens in it, as rows do.
class ZQ50TableViewHeaderFooterView : public UITableViewHeaderFooterView {
    Q_OBJECT
    FIELD(QVariant, model)
    FIELD(Ref<Command>, selectedCommand)
public:
    using UITableViewHeaderFooterView::UITableViewHeaderFooterView;

    void notifyEvent(const Tuple& event) {
        if (selectedCommand) selectedCommand->execute(QVariant::fromValue(event));
    }
};
