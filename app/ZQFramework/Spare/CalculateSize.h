#pragma once

#include "app/ZQFramework/Category/CalculateSize.h"

// For maxLineCount lines of which only the last keeps the limit free, for something beside it such as a
// button.
QSizeF calculateSizeWithLimitOnLastLine(const QString& text, const UIFont& font, const TextRoom& room,
                                        qsizetype* validTitleLength = nullptr);
