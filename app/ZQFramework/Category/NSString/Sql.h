#pragma once

#include <QVariantList>

// A condition for a query: "bookId = '%@' AND type = %zd". A text between single quotes stays one literal,
// whatever it holds. Knows %@, %d, %D, %i, %u, %U, %x, %X, %f, %ld, %lu, %lf, %lld, %llu and %zd; any other
// character after a percent sign stands for itself.
QString sqlStringWithFormat(const QString& format, const QVariantList& values = {});
