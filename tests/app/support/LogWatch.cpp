/*
 * Receives the application's log lines, prints or fails on them, and keeps them for timesLogged.
 * Expected errors are a map from a part of the text to whether it has come, which end() checks and
 * empties. One mutex guards both collections, as lines may be logged from several threads.
 */
#include "tests/app/support/LogWatch.h"

#include "platform/core/Log.h"
#include "tests/app/support/Logged.h"

#include <QMap>

#include <gtest/gtest.h>

#include <mutex>

namespace {
std::mutex logMutex;
QStringList loggedLines;
QMap<QString, bool> expectedErrors; // and whether each has come

bool isExpected(const QString& line) {
    bool found = false;
    // The pairs hold references, so this marks the map's own entries. It doesn't stop at the
    // first, as one line may meet several expectations.
    for (auto [part, hasCome] : expectedErrors.asKeyValueRange())
        if (line.contains(part)) found = hasCome = true;
    return found;
}

void takeLine(const Log::Line& line) {
    std::lock_guard lock(logMutex);
    loggedLines << line.text();
    if (line.level == Log::Error && !isExpected(line.text()))
        ADD_FAILURE_AT(line.file, line.line) << "An error was logged: " << line.message.toStdString();
    else
        std::printf("    %s\n", qPrintable(line.text().left(300)));
}
}

void LogWatch::begin() { Log::setSink(takeLine); }

void LogWatch::end() {
    std::lock_guard lock(logMutex);
    for (const QString& part : expectedErrors.keys(false))
        ADD_FAILURE() << "No error was logged with: " << part.toStdString();
    expectedErrors.clear();
}

void expectError(const QString& part) {
    std::lock_guard lock(logMutex);
    // Expecting the same part again keeps a mark it already has.
    expectedErrors.insert(part, expectedErrors.value(part));
}

void tolerateErrors() {
    std::lock_guard lock(logMutex);
    // Entered as already come, so that end() doesn't ask for it.
    expectedErrors.insert("", true);
}

int timesLogged(const QString& part) {
    std::lock_guard lock(logMutex);
    return int(loggedLines.filter(part).size());
}
