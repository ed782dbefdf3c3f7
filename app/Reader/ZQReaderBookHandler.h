/*
 * Opening a book tells the user that the reader is still to come and returns false, as no book was
 * opened.
 */
#pragma once

#include "app/Common/ComesLater.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Store/Records/ZQEBook.h"

// Opens books in the reader.
namespace ZQReaderBookHandler {
inline bool openBookWithEBook(const ZQEBook& book) {
    comesLater("Reading " + book.name);
    ZQHUD::alertWithMessage("阅读器即将上线，敬请期待");
    return false;
}
}
