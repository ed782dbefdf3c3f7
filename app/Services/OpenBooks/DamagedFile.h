#pragma once

#include "app/ZQFramework/Store/Records/ZQEBook.h"

// What a reader says of a file that it can't read. Only the store's books can be fetched again.
inline QString damagedFileText(const ZQEBook& book) {
    return book.imported ? "文件已损坏，无法打开" : "文件错误，请重新下载";
}
