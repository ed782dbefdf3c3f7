#include "platform/core/Keychain.h"

#include "platform/core/Files.h"
#include "platform/core/Log.h"
#include "platform/core/PropertyList.h"
#include "platform/core/Sandbox.h"

#include <QFileInfo>

#include <mutex>

namespace {
std::mutex mutex;

QString file() { return Sandbox::library() + "/Keychain/items.plist"; }

// Service, then account, then secret. Nothing when the file is there but can't be read.
std::optional<QVariantMap> items() {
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
    Error error;
    const auto xml = PropertyList::write(items, &error);
    if (xml && Files::writeAtomically(file(), *xml, Files::Readers::Owner, &error)) return true;
    LogError("the keychain can't be written: %1", error);
    return false;
}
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
