#pragma once

#include "platform/core/NumberFormat.h"

// The number at single precision, in a pattern such as "0.00".
inline QString decimalwithFormat(double number, const QString& pattern) {
    return NumberFormat::text(float(number), pattern);
}
