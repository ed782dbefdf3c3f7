#pragma once

#include <QMap>
#include <QSizeF>
#include <QString>

// The image servers keep every cover in a fixed set of sizes, and the size stands in the address as a code
// between underscores. This chooses the size that fits a view.
namespace ImageURLFormatter {
using Table = QMap<QString, QString>; // from a size such as "210x300" to its code

// Sizes are those of views, in points.
QString formatEBookCoverURL(const QString& address, const QSizeF& size);
QString formatPBookCoverURL(const QString& address, const QSizeF& size);
// An e-book's or a paper book's, as the address is marked; without a mark it stays as it is.
QString formatBookCoverURL(const QString& address, const QSizeF& size);

QString normalizeCoverURL(const QString& address, bool pbook); // with its mark
bool isCoverURL(const QString& address);
bool isPbookCover(const QString& address);

QString formatEBookCoverURL(const QString& address, const QSizeF& size, const Table& mapper);
QString valueForSize(const QSizeF& size, const Table& mapper); // null when there is none
QString keyFromCGSize(const QSizeF& size);
QSizeF mapControlSizeToPBookSize(const QSizeF& size); // paper books' covers are square
}
