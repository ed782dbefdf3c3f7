#pragma once

#include <QString>

// Any book has been put into its cart, with "bookID".
inline const QString EBookAddToCartNotification = "EBookAddToCartNotification";
// E-books have been taken out, with "bookIDs".
inline const QString DeleteBooksFromCartNotification = "DeleteBooksFromCartNotification";
// With "bookIDs" and "collect".
inline const QString CartCollectFinishedNotification = "cart-collect-finished";
// A check, count or gift of the paper cart has changed, or books were deleted from it; from the CartBusiness
// whose page did it.
inline const QString PaperCartChangeNotification = "PaperCartChangeNotification";
// An order has been made of the paper cart.
inline const QString CartSubmitSuccessNotification = "cart-submit-success";
