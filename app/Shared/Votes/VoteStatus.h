#pragma once

#include "platform/ui/NSAttributedString.h"

// How many options a vote has, and whether it is open. The deadline is in milliseconds since 1970.
NSAttributedString totalOptionLabelTextAttibute(qint64 optionCount, qint64 deadline,
                                                const QString& unit = "个选项");
