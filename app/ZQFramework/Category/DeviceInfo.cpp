/*
 * Describes the device by an identifier, its system, its screen and its hardware address. Only the
 * identifier is kept between runs, in the keychain under the bundle's name; the others are asked
 * for at each call.
 */
#include "app/ZQFramework/Category/DeviceInfo.h"

#include "platform/core/Bundle.h"
#include "platform/core/Keychain.h"
#include "platform/core/Log.h"
#include "platform/ui/UIScreen.h"

#include <QUuid>

QString UIDevice::safe_identifier() {
    const QString account = "custom-id";
    const auto kept = Keychain::find(account, Bundle::identifier());
    if (kept.status == Keychain::Answer::Found) return QString::fromUtf8(kept.secret);
    // Static, so that every call in a run that finds nothing in the keychain gets the same
    // identifier, even if storing it fails.
    static const QString fresh = QUuid::createUuid().toString(QUuid::WithoutBraces).toUpper();
    // While the keychain can't be read there may be an identifier in it: the fresh one then serves this run
    // only.
    if (kept.status == Keychain::Answer::NotFound)
        Keychain::store(fresh.toUtf8(), account, Bundle::identifier());
    return fresh;
}

QString UIDevice::clientOS() { return systemName() + systemVersion(); }

QString UIDevice::resolution() {
    const auto& screen = UIScreen::mainScreen();
    // Bounds are in points: 375x667 at scale 2 gives 750x1334.
    const QSizeF pixels = screen.bounds().size() * screen.scale();
    return QStringLiteral("%1x%2").arg(int(pixels.width())).arg(int(pixels.height()));
}

QString UIDevice::macAddress() {
    const QByteArray address = hardwareAddress();
    if (!address.isEmpty()) return QString::fromLatin1(address.toHex().toUpper());
    LogWarning("there is no hardware address");
    return {};
}
