#pragma once

#include "app/ZQFramework/Store/Records/ZQEBook.h"

// How a book of the shelf stands, and the flags on its cover.
enum class BookStatus { Readable = 0, LoanExpired = 1 };

bool isBorrowExpired(const ZQEBook& book);
BookStatus bookStatus(const ZQEBook& book);

// Empty for none.
QString imageNameOfStatus(const ZQEBook& book);
QString imageNameOfStatusBottom(const ZQEBook& book);
