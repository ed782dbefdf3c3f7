#pragma once

#include <QVariantMap>

// Records something that was done in a reader, with the time of it, for the usage statistics.
void addReaderClick(const QString& action, QVariantMap values = {});
// What the statistics call the place from which a book was opened.
QString clickValueOfSource(int from);
