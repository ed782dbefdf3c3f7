#pragma once

class Database;

// The table in which early versions kept their marks.
namespace OldMarks {
// Saves its rows as ZQBookMarks and drops it. The very first versions knew a chapter by its file, so their
// books are opened to find it; marks of books that are gone are left behind.
bool takeOver(Database& database, bool findsChaptersByFile);
}
