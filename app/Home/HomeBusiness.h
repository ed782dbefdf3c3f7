#pragma once

#include "app/ZQFramework/Store/Records/ZQEBook.h"

namespace HomeBusiness {
enum BookStatus { Readable = 0, LoanExpired = 1 };
BookStatus bookStatus(const ZQEBook& book);
}
