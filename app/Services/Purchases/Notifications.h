#pragma once

#include <QString>

// Both with the books' ids as "bookIDs", a list of texts.
inline const QString BuyBookSuccessNotification = "BuyBookSuccessNotification";
inline const QString BorrowRenewBookSuccessNotification = "BorrowRenewBookSuccessNotification";
// What was on offer is outdated: the server has just refused it for another price, or as off sale or owned.
// With "bookIDs" or "planId".
inline const QString OfferOutdatedNotification = "OfferOutdatedNotification";
// An order of paper books has been paid online.
inline const QString OrderPaidNotification = "OrderPaidNotification";
// Bells have been bought, restored or given; or what was paid without network has come, also a membership.
inline const QString refreshBellsNotification = "refreshBellsNotification";
