/*
 * Changes the size code within a cover's address.
 */
#include "app/ZQFramework/Spare/ZQBookCover.h"

QString ZQBookCover::ebookCoverURLStringWithBaseURLString(const QString& address, const QSizeF& size) {
    const QString mark = "_cover_";
    const qsizetype place = address.indexOf(mark, 0, Qt::CaseInsensitive);
    if (place < 0) return address;
    // Exactly one character after the mark gives way to the new code; the rest stays.
    return QString(address).replace(place + mark.size(), 1, ebookCoverSizeStringWithImageSize(size));
}
