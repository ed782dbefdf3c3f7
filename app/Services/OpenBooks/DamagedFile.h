#pragma once

#include "app/Services/OpenBooks/Kernel/ZQKernel.h"
#include "app/ZQFramework/Store/Records/ZQEBook.h"

// What a reader says of a file that it can't read. Only the store's books can be fetched again.
QString damagedFileText(const ZQEBook& book);

// The same when there is nothing to read in it, or only with a password; otherwise empty.
QString objectionToFile(ZQKernel* file, const ZQEBook& book);
