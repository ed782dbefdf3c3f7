#pragma once

#include <QString>

// The path of a book that the application has not seen yet: a Chinese one of about so many pages, or a copy
// of the one that the environment variable BENCH_BOOK names.
QString newLongBook(int pages);
