#pragma once

#include <QSizeF>
#include <QString>

// Addresses of e-book covers for books that come without one. Sizes are in pixels.
namespace ZQBookCover {
QString ebookCoverSizeStringWithImageSize(const QSizeF& size); // one letter
QString ebookCoverURLStringWithProductID(const QString& productId, const QSizeF& size);
QString ebookCoverURLStringForBookShelfWithProductID(const QString& productId);
}
