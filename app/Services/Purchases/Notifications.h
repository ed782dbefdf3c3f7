#pragma once

#include <QString>

// Both with the books' ids as "bookIDs", a list of texts.
inline const QString BuyBookSuccessNotification = "BuyBookSuccessNotification";
inline const QString BorrowRenewBookSuccessNotification = "BorrowRenewBookSuccessNotification";
// Bells have been bought or restored.
inline const QString refreshBellsNotification = "refreshBellsNotification";
