#pragma once

#include "app/ZQFramework/Store/Records/ZQEBook.h"

class UIViewController;

namespace RecentBookOpening {
// Opens a book of the shelf. One whose loan has expired is offered for renewal instead.
void readerBook(const Ref<ZQEBook>& book, UIViewController& page);

// At the start: goes on with the book in which the application ended, if the user has chosen so.
void reopenLastBook();
}
