/*
 * Registers the parameters that go with requests to the server, and makes the identifier that
 * stands for this installation. The device and the application mode decide some of them; the rest
 * are fixed here. The identifier is read from the user defaults and is made and stored there the
 * first time it is asked for.
 */
#include "app/ZQ50API/ZQ50API.h"

#include "app/ZQFramework/Category/DeviceInfo.h"
#include "app/ZQFramework/Network/ZQAPI.h"
#include "app/ZQFramework/Network/ZQAppMode.h"
#include "platform/core/Bundle.h"
#include "platform/core/UserDefaults.h"

#include <QRandomGenerator>

namespace {
struct Channel {
    const char* channelId;
    const char* fromPlatform;
};

// Mode 1 gives 20020 and 102, mode 2 gives 19000 and 111; a mode without a case of its own falls
// to the default pair.
Channel channel() {
    switch (ZQAppMode::mode()) {
    case 1:
        return {"20020", "102"};
    case 2:
        return {"19000", "111"};
    default:
        return {"10020", "101"};
    }
}

QString deviceType() {
    // "iPad Simulator" becomes "ipad", so a simulator counts as its device. What is not exactly
    // "ipad" after that is sent as "iphone".
    const QString type = UIDevice::appDeviceType().toLower().remove(" simulator");
    return type == "ipad" ? type : "iphone";
}

// "" where there is nothing, for a request always has the same parameters.
QString present(const QString& text) { return text.isNull() ? QString("") : text; }
}

void ZQ50API::initializeCommonParams() {
    const QVariantMap parameters{
        {"returnType", "json"},
        {"deviceType", deviceType()},
        {"channelId", channel().channelId},
        {"clientVersionNo", Bundle::version()},
        {"serverVersionNo", "1.0"},
        {"permanentId", getPermanentId()},
        {"deviceSerialNo", UIDevice::safe_identifier()},
        {"macAddr", present(UIDevice::macAddress())},
        {"resolution", UIDevice::resolution()},
        {"clientOs", UIDevice::clientOS()},
        {"token", ""},
        {"platformSource", "ZQRD-P"},
        {"platform", 2},
        {"fromPlatform", channel().fromPlatform},
        {"orderSource", 30000},
    };
    for (auto [name, value] : parameters.asKeyValueRange())
        ZQNetworkParam::setCommonParameter(value, name);
}

QString ZQ50API::getPermanentId() {
    auto& defaults = UserDefaults::standard();
    const QString known = defaults.string("permanentId");
    if (!known.isEmpty()) return known;
    QString identifier = QDateTime::currentDateTime().toString("yyyyMMddHHmmsszzz");
    // The time gives 17 digits and each round adds exactly six, as the lower bound is 100000: 35
    // digits in all.
    for (int i = 0; i < 3; ++i)
        identifier += QString::number(QRandomGenerator::global()->bounded(100000, 1000000));
    defaults.set("permanentId", identifier);
    return identifier;
}

void ZQ50API::cancelWithIdentifier(const QString& identifier) { ZQAPI::cancelWithIdentifier(identifier); }
