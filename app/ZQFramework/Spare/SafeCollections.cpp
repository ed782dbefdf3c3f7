/*
 * Fills dictionaries while leaving out pairs whose key is null or whose value is missing, and
 * reports what was left out. Both ways of filling end in reportDictionary, which sends the
 * method's name with the keys and values as text.
 */
#include "app/ZQFramework/Spare/SafeCollections.h"

#include "platform/core/Log.h"

namespace {
QString textOf(const QString& key) { return key.isNull() ? "nil" : key; }
QString textOf(const QVariant& value) {
    // Tested first, so that a missing value reads "nil" in the report instead of an empty string.
    if (Safe::isMissing(value)) return "nil";
    return value.canConvert<QString>() ? value.toString() : Log::textOf(value);
}

void reportDictionary(const QString& method, const QString& key, const QString& value) {
    Safe::report("dicSafeBury", {{"method", method}, {"key", key}, {"value", value}});
}
}

void Safe::setObject(QVariantMap& dictionary, const QVariant& value, const QString& key) {
    if (key.isNull() || isMissing(value))
        reportDictionary("setObject", textOf(key), textOf(value));
    else
        dictionary[key] = value;
}

// Of two pairs with the same key the later wins. The left out pairs share one report, their keys
// and values strung together without a separator.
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
