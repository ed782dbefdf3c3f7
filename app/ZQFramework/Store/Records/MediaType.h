#pragma once

#include <QtGlobal>

// The kinds of books, as the server numbers them.
namespace MediaType {
inline constexpr int Serial = 1, EBook = 2, Paper = 3, Comic = 4;

constexpr bool isReadByChapter(qint64 type) { return type == Serial || type == Comic; }
}
