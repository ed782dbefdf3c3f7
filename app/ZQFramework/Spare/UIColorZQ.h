/*
 * Passes on the placeholder colour from Look, so that it is defined in one place.
 */
#pragma once

#include "platform/ui/Look.h"

namespace UIColor {
inline QColor zqPlaceholderColor() { return Look::placeholder(); }
}
