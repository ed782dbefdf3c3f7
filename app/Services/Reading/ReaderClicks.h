#pragma once

#include "app/ZQFramework/Store/Records/ZQClick.h"

// Records something that was done in a reader, for the usage statistics.
inline void addReaderClick(const QString& action, const QVariantMap& values = {}) {
    addTimedClick(action, values);
}
// What the statistics call the place from which a book was opened.
QString clickValueOfSource(int from);
