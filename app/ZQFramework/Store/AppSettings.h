#pragma once

#include "platform/core/Object.h"

// A group of settings that lasts. The properties that the class itself declares are kept together in the user
// defaults.
class AppSettings : public Object {
    Q_OBJECT
public:
    // As they were saved; what was not saved keeps its first value.
    template <typename T>
    static Ref<T> loadSettings() {
        const auto settings = make<T>();
        settings->loadFromKey(settings->keyForSave());
        return settings;
    }

    virtual QString keyForSave() const { return className(); }

    void loadFromKey(const QString& key);
    void setDictionary(const QVariantMap& values); // by property; unknown names are skipped
    bool save() { return saveUnderKey(keyForSave()); }
    bool saveUnderKey(const QString& key); // false when it isn't on the disk

    QStringList propertiesNames() const;
    QVariantMap dictionaryOfPropertiesAndValues() const;
};
