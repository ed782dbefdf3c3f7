#pragma once

#include "app/ZQFramework/Store/Records/ZQEBook.h"
#include "platform/core/AsyncTask.h"

// A serial that was bought whole is its buyer's alone, though all who use the phone share the shelf.
namespace WholeSerials {
bool mayBeAnothers(const ZQEBook& book); // another account has brought it here, and no plan gives it

// Asks the server whether the user has it whole, too. Otherwise he holds it by the chapter from now on. Ends
// with the book as it is then, or, after a few seconds without an answer, as it was.
AsyncTask<Ref<ZQEBook>> claim(const Ref<ZQEBook>& book);
}
