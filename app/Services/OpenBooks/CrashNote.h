#pragma once

#include <QString>

// Lies on the disk while something reads a book's file. The libraries that do so may have faults that nobody
// knows yet: a note that is still there at the next start is of a book that has ended the application. Such a
// one isn't touched again until the user asks for it.
//
// Any thread may have one; several may be of the same book.
class CrashNote {
public:
    explicit CrashNote(const QString& book);
    ~CrashNote();
    CrashNote(const CrashNote&) = delete;
    CrashNote& operator=(const CrashNote&) = delete;

    static void readThoseOfLastRun(); // at the start
    static bool isLeftFor(const QString& book);
    static void forget(const QString& book);

private:
    const QString name;
};
