#pragma once

#include "platform/core/Object.h"

// A dictionary that is read like an object: its keys are its properties.
class NSDictionaryObject : public Object {
    Q_OBJECT
    FIELD(QVariantMap, dictionary)
public:
    static Ref<NSDictionaryObject> objectWithNSDictionary(const QVariantMap& dictionary);

    QVariant valueForKey(const QString& key) const override;                 // a key that it lacks is logged
    bool setValueForKey(const QVariant& value, const QString& key) override; // nothing removes the key
};
