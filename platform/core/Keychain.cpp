#include "platform/core/Keychain.h"

#include "platform/core/DesktopSecrets.h"
#include "platform/core/Files.h"
#include "platform/core/Log.h"
#include "platform/core/PropertyList.h"
#include "platform/core/Sandbox.h"

#include <QFileInfo>
#include <QUuid>

#include <mutex>

namespace {
std::mutex mutex;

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
    if (isInDesktopStore()) return desktopItems();
    if (!QFileInfo::exists(file())) return QVariantMap();
    Error error;
    const auto data = Files::read(file(), &error);
    if (!data) {
        LogError("the keychain can't be read: %1", error);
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
    std::lock_guard lock(mutex);
    auto all = items();
    if (!all) return false;
    QVariantMap accounts = all->value(service).toMap();
    accounts[account] = secret;
    (*all)[service] = accounts;
    return write(*all);
}

bool Keychain::remove(const QString& account, const QString& service) {
    std::lock_guard lock(mutex);
    auto all = items();
    if (!all) return false;
    QVariantMap accounts = all->value(service).toMap();
    if (!accounts.remove(account)) return true;
    accounts.isEmpty() ? void(all->remove(service)) : void((*all)[service] = accounts);
    return write(*all);
}
