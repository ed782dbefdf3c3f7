#pragma once

#include "app/ZQFramework/Store/Records/ZQEBook.h"

class UIViewController;

// The check before a book of the monthly subscription opens.
namespace MonthlyRight {
enum Verdict { Granted, OfAnotherUser, Expired, Returned, Unconfirmed };

Verdict verdictFor(const ZQEBook& book); // from what the phone knows; other books are granted

// True when the book may open now. Otherwise the user is told why, and may buy it, delete it or have the
// right confirmed; what that changes on the shelf is announced by BookShelfRefresh.
bool verifyMonthlyPaymentRight(const Ref<ZQEBook>& book, UIViewController* page);
}
