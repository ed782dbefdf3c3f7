#pragma once

#include "app/ZQFramework/Store/Records/ZQEBook.h"
#include "platform/core/AsyncTask.h"

class UIViewController;

// Whether a book may be read now: it is the user's own, or a reading plan, a loan or a membership gives it.
namespace ReadingRight {
bool mayRead(const ZQEBook& book); // by what the phone knows

// What has run out here may have been renewed or bought on another phone, or paid though the answer was lost.
// So before anything is offered, the server is asked again. Ends with the book as the shelf then has it, or
// null; without an answer after a few seconds. Cancelled when the user has gone on to another page.
AsyncTask<Ref<ZQEBook>> askAgain(const QString& bookId);

// And offers what helps. Ends with the book when a late answer says that its loan runs on all the same.
AsyncTask<Ref<ZQEBook>> tellWhyNot(const Ref<ZQEBook>& book, UIViewController* page);
}
