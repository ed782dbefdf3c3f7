/*
 * Wraps a map so that key-value reads and writes go to its entries.
 */
#include "app/ZQFramework/Category/NSDictionaryObject.h"

#include "platform/core/Log.h"

Ref<NSDictionaryObject> NSDictionaryObject::objectWithNSDictionary(const QVariantMap& dictionary) {
    auto object = make<NSDictionaryObject>();
    object->dictionary = dictionary;
    return object;
}

QVariant NSDictionaryObject::valueForKey(const QString& key) const {
    const auto value = dictionary.constFind(key);
    if (value != dictionary.constEnd()) return *value;
    // Reached only when the map has no entry of that name, so an entry called "dictionary" hides
    // the map itself.
    if (key == "dictionary") return dictionary;
    LogError("%1 has no value for %2", className(), key);
    return {};
}

bool NSDictionaryObject::setValueForKey(const QVariant& value, const QString& key) {
    // An invalid value is not stored, so a later read logs the key as lacking.
    if (value.isValid())
        dictionary[key] = value;
    else
        dictionary.remove(key);
    return true;
}

#include "moc_NSDictionaryObject.cpp"
