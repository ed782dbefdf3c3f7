/*
 * Keeps settings as a map in memory, answers reads from it, and brings it to a property list file
 * in the background. A change raises the store's version and schedules a save; save() copies the
 * map under the lock, writes the copy without it, and remembers which version is in the file.
 * Timers hold the store weakly, so they don't keep it alive, and the destructor and the end of the
 * application save what is left.
 */
#include "platform/core/UserDefaults.h"

#include "platform/core/Bundle.h"
#include "platform/core/DiskWrites.h"
#include "platform/core/Files.h"
#include "platform/core/Log.h"
#include "platform/core/Properties.h"
#include "platform/core/PropertyList.h"
#include "platform/core/Queue.h"
#include "platform/core/Sandbox.h"

#include <QCoreApplication>
#include <QFileInfo>

#include <atomic>
#include <mutex>

struct UserDefaults::Store : std::enable_shared_from_this<Store> {
    const QString path;
    std::mutex mutex; // guards all below
    QVariantMap values;
    quint64 version = 0;
    bool saveIsDue = false;

    std::mutex fileMutex; // writers take turns, so that an older state never replaces a newer one
    quint64 writtenVersion = 0;
    std::atomic<bool> isToRepeat = false;

    explicit Store(const QString& path) : path(path) { load(); }

    void load() {
        if (!QFileInfo::exists(path)) return;
        Error error;
        const auto data = Files::read(path, &error);
        const QVariant list = data ? PropertyList::parse(*data, &error) : QVariant();
        if (list.typeId() == QMetaType::QVariantMap) {
            values = list.toMap();
            return;
        }
        Files::setAside(path, error ? error.message : "it is no dictionary");
        // With no data there is nothing to salvage, and version stays 0, so save() has nothing to
        // write until something changes.
        if (!data) return;
        values = PropertyList::salvage(*data);
        version = 1; // still to be written
    }

    bool save() {
        std::lock_guard turn(fileMutex);
        std::unique_lock lock(mutex);
        // Cleared before the copy is made, so that a change during the write schedules a save of
        // its own. If version 7 is being written and a set() makes it 8, writtenVersion becomes 7
        // and the next save writes 8.
        saveIsDue = false;
        if (version == writtenVersion) return true;
        const QVariantMap state = values;
        const quint64 stateVersion = version;
        // Reads and changes go on while the disk is slow; fileMutex alone is held during the
        // write.
        lock.unlock();
        if (!PropertyList::writeFile(path, state)) return false;
        writtenVersion = stateVersion;
        return true;
    }

    // A full disk may have room again when nothing changes any more.
    void saveUntilItWorks() {
        constexpr double pause = 20;
        // At most one repeat waits at a time: whoever finds isToRepeat already set leaves the work
        // to it.
        if (save() || isToRepeat.exchange(true)) return;
        Queue::background().after(pause, [waiting = weak_from_this()] {
            const auto store = waiting.lock();
            if (!store) return;
            store->isToRepeat = false;
            store->saveUntilItWorks();
        });
    }
};

UserDefaults& UserDefaults::standard() {
    static UserDefaults defaults(Sandbox::library() + "/Preferences/" + Bundle::identifier() + ".plist");
    static const bool savedAtTheEnd = [] {
        // Registered once, on the first call; Qt runs it when the application object is destroyed.
        qAddPostRoutine([] { standard().saveAtTheEnd(); });
        return true;
    }();
    Q_UNUSED(savedAtTheEnd)
    return defaults;
}

UserDefaults::UserDefaults(const QString& path) : store(std::make_shared<Store>(path)) {}

UserDefaults::~UserDefaults() { store->save(); }

bool UserDefaults::contains(const QString& key) const {
    std::lock_guard lock(store->mutex);
    return store->values.contains(key);
}

QVariant UserDefaults::object(const QString& key) const {
    std::lock_guard lock(store->mutex);
    return store->values.value(key);
}

QString UserDefaults::string(const QString& key) const { return object(key).toString(); }
bool UserDefaults::boolean(const QString& key) const { return truthOf(object(key)); }
double UserDefaults::real(const QString& key) const { return object(key).toDouble(); }
QVariantList UserDefaults::array(const QString& key) const { return object(key).toList(); }
QVariantMap UserDefaults::dictionary(const QString& key) const { return object(key).toMap(); }

qint64 UserDefaults::integer(const QString& key) const {
    QVariant value = object(key);
    return fitInto(QMetaType::fromType<qint64>(), value) ? value.toLongLong() : 0;
}

void UserDefaults::set(const QString& key, const QVariant& value) {
    if (!value.isValid()) return remove(key);
    Error error;
    // Tried out first, so that a value no property list can hold stays out of the map, which
    // save() writes as a whole.
    if (!PropertyList::write(value, &error)) {
        LogError("the user default %1 is not set: %2", key, error);
        return;
    }
    std::lock_guard lock(store->mutex);
    store->values.insert(key, value);
    changed();
}

void UserDefaults::remove(const QString& key) {
    std::lock_guard lock(store->mutex);
    if (store->values.remove(key)) changed();
}

bool UserDefaults::synchronize() {
    // The closure shares the store, so the write does not depend on this object staying alive.
    return DiskWrites::run([store = store] { return store->save(); }) != DiskWrites::Failed;
}

bool UserDefaults::saveAtTheEnd() { return store->save(); }

void UserDefaults::changed() {
    ++store->version;
    // A burst of changes shares one save: ten within half a second are written together.
    if (std::exchange(store->saveIsDue, true)) return;
    Queue::background().after(0.5, [waiting = std::weak_ptr(store)] {
        if (const auto store = waiting.lock()) store->saveUntilItWorks();
    });
}
