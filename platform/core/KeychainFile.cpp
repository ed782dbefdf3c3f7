/*
 * Loads and saves all secrets as one property list. A missing file is an empty keychain, but an
 * unreadable one gives nothing, so that a caller doesn't take it for empty and write over it. A
 * file that can be read but holds no dictionary is set aside, and the keychain starts empty.
 */
#include "platform/core/KeychainFile.h"

#include "platform/core/Files.h"
#include "platform/core/Log.h"
#include "platform/core/PropertyList.h"
#include "platform/core/Sandbox.h"
#include "platform/core/StorageTroubles.h"

#include <QFileInfo>

QString KeychainFile::path() { return Sandbox::library() + "/Keychain/items.plist"; }

std::optional<QVariantMap> KeychainFile::read() {
    if (!QFileInfo::exists(path())) return QVariantMap();
    Error error;
    const auto data = Files::read(path(), &error);
    if (!data) {
        LogError("the keychain can't be read: %1", error);
        tellOfTrouble(DataIsOutOfReachNotification);
        return {};
    }
    const QVariant list = PropertyList::parse(*data, &error);
    if (list.typeId() == QMetaType::QVariantMap) return list.toMap();
    // If the damaged file can't be moved away, an empty answer would let the next write replace
    // it.
    if (Files::setAside(path(), error ? error.message : "it is no dictionary").isEmpty()) return {};
    return QVariantMap();
}

bool KeychainFile::write(const QString& path, const QVariantMap& secrets) {
    Error error;
    const auto xml = PropertyList::write(secrets, &error);
    // The file is touched only after the conversion has worked, so a failure there leaves the old
    // secrets in place.
    if (xml && Files::writeAtomically(path, *xml, Files::Readers::Owner, &error)) return true;
    LogError("the keychain can't be written: %1", error);
    return false;
}
