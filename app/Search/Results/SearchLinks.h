#pragma once

#include <QVariant>

namespace SearchLinks {
// Opens the page of a store book, a channel, a bar or an article that was found for the word, in that row.
void open(const QVariant& found, const QString& searchWord, int row);
}
