#pragma once

#include "app/ZQ50UI/Table/ZQ50TableViewCellViewModel.h"
#include "platform/core/Command.h"

// A post's page reports "prasiseCount", "commentCount", "isPrasised" and "wonderful" when it closes. They go
// into the row from which it was opened, wherever that row is by then; a pinned row takes only the last.
namespace PostWriteBack {
void apply(ZQ50TableViewCellViewModel& row, const QVariantMap& report);
Ref<Command> commandFor(const Ref<ZQ50TableViewCellViewModel>& row); // gets the tuple (report)
}
