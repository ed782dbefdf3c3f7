/*
 * Reports a place or an error to the delegate on a later turn of the main queue, after reading the
 * setting afresh. Starting again before that replaces the pending report, so only one arrives, and
 * stopping cancels it.
 */
#include "platform/services/LocationManager.h"

#include "platform/core/Queue.h"

#include <optional>

namespace {
QString locationSetting() { return qEnvironmentVariable("VELMORA_LOCATION", "39.9087,116.3975").toLower(); }

std::optional<Location> locationFrom(const QString& text) {
    bool hasLatitude = false, hasLongitude = false;
    // The second part is everything after the first comma, so "1,2,3" fails as a longitude.
    const Location place{text.section(',', 0, 0).toDouble(&hasLatitude),
                         text.section(',', 1).toDouble(&hasLongitude)};
    // Comparisons with nan are false, which rules it out too.
    const bool isOnEarth = std::abs(place.latitude) <= 90 && std::abs(place.longitude) <= 180;
    return hasLatitude && hasLongitude && isOnEarth ? std::optional(place) : std::nullopt;
}
}

bool LocationManager::locationServicesEnabled() { return locationSetting() != "off"; }

void LocationManager::startUpdatingLocation() {
    report.cancel();
    report = mainQueueAfter(0, this, [this] { tellDelegate(); });
}

void LocationManager::tellDelegate() {
    if (!delegate) return;
    const QString setting = locationSetting();
    if (const auto place = locationFrom(setting))
        return delegate->locationManagerDidUpdateLocation(this, *place);
    Error error;
    error.domain = "Location";
    // The setting is in lower case by now, so "OFF" counts as well. Text that can't be read as a
    // place ends as LocationUnknown.
    error.code = setting == "off" || setting == "refused" ? Denied : LocationUnknown;
    error.reason = "VELMORA_LOCATION is " + setting;
    delegate->locationManagerDidFail(this, error);
}

#include "moc_LocationManager.cpp"
