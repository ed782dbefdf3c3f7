#pragma once

#include "app/ZQFramework/Store/Records/ZQEBook.h"

class UIViewController;

// Whether a book of the monthly subscription may be read.
namespace MonthlyRight {
enum Verdict { Granted, OfAnotherUser, Expired, Returned, Unconfirmed };

Verdict verdictFor(const ZQEBook& book); // from what the phone knows; other books are granted

// The user may buy the book, delete it or have the right confirmed; what that changes on the shelf is
// announced by BookShelfRefresh.
void tellWhyNot(const Ref<ZQEBook>& book, UIViewController* page);
}
