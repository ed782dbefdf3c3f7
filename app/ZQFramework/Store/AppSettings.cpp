/*
 * Moves settings between an object's properties and one dictionary in the user defaults, stored
 * whole under a key.
 */
#include "app/ZQFramework/Store/AppSettings.h"

#include "platform/core/Properties.h"
#include "platform/core/UserDefaults.h"

void AppSettings::loadFromKey(const QString& key) { setDictionary(UserDefaults::standard().dictionary(key)); }

// Properties that the dictionary doesn't name are left as they are.
void AppSettings::setDictionary(const QVariantMap& values) {
    for (auto [name, value] : values.asKeyValueRange())
        if (hasSetter(*this, name)) setValueForKey(value, name);
}

bool AppSettings::saveUnderKey(const QString& key) {
    auto& defaults = UserDefaults::standard();
    defaults.set(key, dictionaryOfPropertiesAndValues());
    // The result is that of writing out the defaults, not of the set before it.
    return defaults.synchronize();
}

// metaObject() is virtual, so this base class sees the properties of the subclass; that needs
// Q_OBJECT there.
QStringList AppSettings::propertiesNames() const { return ownProperties(*metaObject()); }

QVariantMap AppSettings::dictionaryOfPropertiesAndValues() const {
    QVariantMap values;
    // A null property is left out, and so keeps its first value when loaded.
    for (const QString& name : propertiesNames())
        if (const QVariant value = valueForKey(name); !value.isNull())
            values[name] = value; // nothing can't be stored
    return values;
}

#include "moc_AppSettings.cpp"
