/*
 * Tells whether a network is there and of which kind, from the environment, from pretend or from
 * Qt's network information. update works out the kind again when Qt reports a change, and emits
 * changed only when the result differs. Once a network is pretended, update leaves it alone.
 */
#include "platform/core/network/Reachability.h"

#include <QNetworkInformation>
#include <QNetworkInterface>

#include <optional>

namespace {
std::optional<Reachability::Network> chosen() {
    static const QMap<QByteArray, Reachability::Network> names{{"none", Reachability::None},
                                                               {"wifi", Reachability::WiFi},
                                                               {"2g", Reachability::Mobile2G},
                                                               {"3g", Reachability::Mobile3G},
                                                               {"4g", Reachability::Mobile4G}};
    // An unset or unknown name finds nothing, and the real network counts.
    const auto name = names.constFind(qgetenv("VELMORA_NETWORK").toLower());
    return name == names.constEnd() ? std::nullopt : std::optional(*name);
}

bool hasInterface() {
    for (const auto& interface : QNetworkInterface::allInterfaces())
        if (interface.flags() & QNetworkInterface::IsRunning && !interface.addressEntries().isEmpty())
            return true;
    return false;
}
}

Reachability& Reachability::shared() {
    static auto* reachability = ::new Reachability;
    return *reachability;
}

Reachability::Reachability() {
    if (const auto network = chosen())
        pretend(*network);
    else if (QNetworkInformation::loadDefaultBackend()) {
        const auto* information = QNetworkInformation::instance();
        connect(information, &QNetworkInformation::reachabilityChanged, this,
                [this](QNetworkInformation::Reachability outside) {
                    // Updated first, so that whoever hears returned already reads the new network.
                    update();
                    if (outside == QNetworkInformation::Reachability::Online) emit returned();
                });
        connect(information, &QNetworkInformation::transportMediumChanged, this, &Reachability::update);
    }
    update();
}

void Reachability::update() {
    if (pretends) return;
    const auto* information = QNetworkInformation::instance();
    // Without a backend there is no information, and a running interface then counts as WiFi. Any
    // cellular medium counts as Mobile4G, because Qt's medium doesn't tell the generations apart;
    // the 2G and 3G values come only from pretending.
    const bool cellular =
        information && information->transportMedium() == QNetworkInformation::TransportMedium::Cellular;
    const Network now = !hasInterface() ? None : cellular ? Mobile4G : WiFi;
    if (std::exchange(network_, now) != now) emit changed();
}

void Reachability::pretend(Network network) {
    pretends = true;
    if (std::exchange(network_, network) != network) emit changed();
}

#include "moc_Reachability.cpp"
