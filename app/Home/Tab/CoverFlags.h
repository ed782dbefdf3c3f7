#pragma once

#include "app/ZQFramework/Store/Records/ZQEBook.h"

// The flags on a book's cover; empty for none.
QString imageNameOfStatus(const ZQEBook& book);
QString imageNameOfStatusBottom(const ZQEBook& book);
