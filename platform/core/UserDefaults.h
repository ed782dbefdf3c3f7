#pragma once

#include <QVariantMap>

#include <memory>

// Small settings that outlive the program, by key. Absent is told apart from zero: contains() and object()
// show it, the typed getters answer their type's zero. Usable from any thread.
class UserDefaults {
public:
    static UserDefaults& standard();

    explicit UserDefaults(const QString& path); // a broken file is set aside, and the defaults start empty
    ~UserDefaults();

    bool contains(const QString& key) const;
    QVariant object(const QString& key) const; // invalid when absent
    QString string(const QString& key) const;  // null when absent
    bool boolean(const QString& key) const;
    qint64 integer(const QString& key) const;
    double real(const QString& key) const;
    QVariantList array(const QString& key) const;
    QVariantMap dictionary(const QString& key) const;

    // Holds at once, and is in the file soon after. Setting nothing removes the key; what no property list
    // can hold is refused and logged.
    void set(const QString& key, const QVariant& value);
    void remove(const QString& key);
    // Writes what is not written yet; false when that fails. A disk may be busy for many seconds: the main
    // thread waits only a moment, and the file is written while the window goes on.
    bool synchronize();
    bool saveAtTheEnd(); // the same, however long it takes

private:
    void changed(); // called under the lock

    struct Store;
    std::shared_ptr<Store> store;
};
