/*
 * Reports misuse of collections to analytics together with the calls that led to it. reportList
 * describes a wrong index and passes it to report, which adds the stack and sends two events.
 */
#include "app/ZQFramework/Category/SafeCollections.h"

#include "app/ZQFramework/Category/ZQUtilities.h"
#include "platform/services/Analytics.h"

#include <execinfo.h>

#include <memory>

namespace {
constexpr int ownFrames = 2; // of the functions below

// The three calls that led to the misuse.
QVariantMap callers() {
    // Room for the frames skipped below and the three that are kept.
    void* frames[ownFrames + 3];
    const int count = backtrace(frames, int(std::size(frames)));
    // backtrace_symbols allocates one block for the array and its strings, so a single free
    // releases both. It gives null on failure, and the stack then stays empty.
    const std::unique_ptr<char*, decltype(&free)> lines(backtrace_symbols(frames, count), free);
    QVariantMap stack;
    for (int i = ownFrames; lines && i < count; ++i)
        stack["stack" + QString::number(i - ownFrames + 1)] = QString::fromLocal8Bit(lines.get()[i]);
    return stack;
}
}

void Safe::report(const QString& event, QVariantMap record) {
    record.insert(callers());
    // The first event carries the whole record as one JSON text, the second has it as separate
    // fields.
    Analytics::event(event + "Test", {{"message", ZQJSONStringFromObject(record)}});
    Analytics::event(event, record);
}

void Safe::reportList(const QString& method, const QString& index, qsizetype count) {
    report("arraySafeBury", {{"method", method}, {"index", index}, {"arryCount", count}});
}
