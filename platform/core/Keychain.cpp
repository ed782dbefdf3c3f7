#include "platform/core/Keychain.h"

#include "platform/core/DesktopSecrets.h"
#include "platform/core/DiskWrites.h"
#include "platform/core/Files.h"
#include "platform/core/Log.h"
#include "platform/core/PropertyList.h"
#include "platform/core/Sandbox.h"
#include "platform/core/StorageTroubles.h"

#include <QFileInfo>
#include <QUuid>

#include <functional>
#include <memory>
#include <mutex>

namespace {
std::mutex mutex; // guards these three, and is never held while secrets are written
std::shared_ptr<const QVariantMap> unwritten; // newer than what is stored
bool isStored = true;                         // what was last written

QString file() { return Sandbox::library() + "/Keychain/items.plist"; }

// Is there once the secrets are in the desktop's store, and names their item.
QString itemFile() { return Sandbox::library() + "/Keychain/desktop-item"; }
bool isInDesktopStore() { return QFileInfo::exists(itemFile()); }
QByteArray desktopItem() { return Files::read(itemFile()).value_or(""); }

std::optional<QVariantMap> desktopItems() {
    if (const auto data = DesktopSecrets::read(desktopItem())) return PropertyList::parse(*data).toMap();
    LogError("the desktop's secret store doesn't open; to begin without it, remove %1", itemFile());
    return {};
}

bool writeToDesktop(const QByteArray& item, const QVariantMap& items) {
    const auto xml = PropertyList::write(items);
    return xml && DesktopSecrets::write(item, "Velmora (" + Sandbox::home() + ')', *xml);
}

// Service, then account, then secret. Nothing when the file is there but can't be read.
std::optional<QVariantMap> items() {
    if (unwritten) return *unwritten;
    if (isInDesktopStore()) return desktopItems();
    if (!QFileInfo::exists(file())) return QVariantMap();
    Error error;
    const auto data = Files::read(file(), &error);
    if (!data) {
        LogError("the keychain can't be read: %1", error);
        tellOfTrouble(DataIsOutOfReachNotification);
        return {};
    }
    const QVariant list = PropertyList::parse(*data, &error);
    if (list.typeId() == QMetaType::QVariantMap) return list.toMap();
    if (Files::setAside(file(), error ? error.message : "it is no dictionary").isEmpty()) return {};
    return QVariantMap();
}

bool write(const QVariantMap& items) {
    if (isInDesktopStore()) return writeToDesktop(desktopItem(), items);
    Error error;
    const auto xml = PropertyList::write(items, &error);
    if (xml && Files::writeAtomically(file(), *xml, Files::Readers::Owner, &error)) return true;
    LogError("the keychain can't be written: %1", error);
    return false;
}

// Another thread's newer secrets may be written by the way, or have been.
bool writeNewest() {
    std::unique_lock lock(mutex);
    const auto newest = unwritten;
    if (!newest) return isStored;
    lock.unlock();
    const bool isWritten = write(*newest);
    lock.lock();
    if (unwritten == newest) unwritten = nullptr;
    return isStored = isWritten;
}

// False also when nothing may be changed, as the stored secrets can't be read.
bool change(const std::function<void(QVariantMap&)>& edit) {
    {
        std::lock_guard lock(mutex);
        auto all = items();
        if (!all) return false;
        edit(*all);
        unwritten = std::make_shared<const QVariantMap>(*all);
    }
    return DiskWrites::run(writeNewest) != DiskWrites::Failed;
}
}

bool Keychain::moveToDesktopStore() {
    std::lock_guard lock(mutex);
    if (!isInDesktopStore()) {
        const auto all = items();
        const QByteArray item = QUuid::createUuid().toByteArray(QUuid::Id128);
        if (!all || !writeToDesktop(item, *all) || !DesktopSecrets::read(item)) return false;
        if (!Files::writeAtomically(itemFile(), item, Files::Readers::Owner)) return false;
    }
    QFile::remove(file());
    return true;
}

Keychain::Answer Keychain::find(const QString& account, const QString& service) {
    std::lock_guard lock(mutex);
    const auto all = items();
    if (!all) return {Answer::Failed, {}};
    const QVariantMap accounts = all->value(service).toMap();
    if (!accounts.contains(account)) return {Answer::NotFound, {}};
    return {Answer::Found, accounts[account].toByteArray()};
}

bool Keychain::store(const QByteArray& secret, const QString& account, const QString& service) {
    return change([&](QVariantMap& all) {
        QVariantMap accounts = all[service].toMap();
        accounts[account] = secret;
        all[service] = accounts;
    });
}

bool Keychain::remove(const QString& account, const QString& service) {
    if (find(account, service).status == Answer::NotFound) return true;
    return change([&](QVariantMap& all) {
        QVariantMap accounts = all[service].toMap();
        accounts.remove(account);
        accounts.isEmpty() ? void(all.remove(service)) : void(all[service] = accounts);
    });
}
