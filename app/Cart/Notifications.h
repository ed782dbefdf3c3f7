#pragma once

#include <QString>

inline const QString EBookAddToCartNotification = "EBookAddToCartNotification"; // with "bookID"; any book
inline const QString DeleteBooksFromCartNotification = "DeleteBooksFromCartNotification";
inline const QString CartCollectFinishedNotification =
    "cart-collect-finished"; // with "bookIDs" and "collect"
