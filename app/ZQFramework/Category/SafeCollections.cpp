#include "app/ZQFramework/Category/SafeCollections.h"

#include "app/ZQFramework/Category/ZQUtilities.h"
#include "platform/core/Log.h"
#include "platform/services/Analytics.h"

#include <execinfo.h>

#include <memory>

namespace {
constexpr int ownFrames = 2; // of the functions below

// The three calls that led to the misuse.
QVariantMap callers() {
    void* frames[ownFrames + 3];
    const int count = backtrace(frames, int(std::size(frames)));
    const std::unique_ptr<char*, decltype(&free)> lines(backtrace_symbols(frames, count), free);
    QVariantMap stack;
    for (int i = ownFrames; lines && i < count; ++i)
        stack["stack" + QString::number(i - ownFrames + 1)] = QString::fromLocal8Bit(lines.get()[i]);
    return stack;
}

void send(const QString& event, QVariantMap record) {
    record.insert(callers());
    Analytics::event(event + "Test", {{"message", ZQJSONStringFromObject(record)}});
    Analytics::event(event, record);
}

QString textOf(const QString& key) { return key.isNull() ? "nil" : key; }
QString textOf(const QVariant& value) {
    if (Safe::isMissing(value)) return "nil";
    return value.canConvert<QString>() ? value.toString() : Log::textOf(value);
}
}

void Safe::reportList(const QString& method, const QString& index, qsizetype count) {
    send("arraySafeBury", {{"method", method}, {"index", index}, {"arryCount", count}});
}

void Safe::reportDictionary(const QString& method, const QString& key, const QString& value) {
    send("dicSafeBury", {{"method", method}, {"key", key}, {"value", value}});
}

void Safe::setObject(QVariantMap& dictionary, const QVariant& value, const QString& key) {
    if (key.isNull() || isMissing(value))
        reportDictionary("setObject", textOf(key), textOf(value));
    else
        dictionary[key] = value;
}

QVariantMap Safe::dictionaryWithObjects(const QList<std::pair<QString, QVariant>>& pairs) {
    QVariantMap dictionary;
    QString keys, values;
    for (const auto& [key, value] : pairs) {
        if (!key.isNull() && !isMissing(value)) {
            dictionary[key] = value;
            continue;
        }
        keys += textOf(key);
        values += textOf(value);
    }
    if (!keys.isEmpty()) reportDictionary("safeDictionaryWithObjects", keys, values);
    return dictionary;
}
