#pragma once

#include <QString>

// Both with the books' ids as "bookIDs", a list of texts.
inline const QString BuyBookSuccessNotification = "BuyBookSuccessNotification";
inline const QString BorrowRenewBookSuccessNotification = "BorrowRenewBookSuccessNotification";
// An order of paper books has been paid online.
inline const QString OrderPaidNotification = "OrderPaidNotification";
// Bells have been bought, restored or given.
inline const QString refreshBellsNotification = "refreshBellsNotification";
