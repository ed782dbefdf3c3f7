/*
 * Answers what the application asks about its phone, partly with fixed values and partly from the
 * machine it runs on. The battery is measured on each question until monitoring starts; from then
 * on a timer measures once a minute and questions get the kept level. The advertising identifier
 * is stored in a preferences file, and the orientation is just held in memory.
 */
#include "platform/core/UIDevice.h"

#include "platform/core/NotificationCenter.h"
#include "platform/core/Sandbox.h"
#include "platform/core/UserDefaults.h"

#include <QCoreApplication>
#include <QDir>
#include <QFile>
#include <QNetworkInterface>
#include <QSysInfo>
#include <QTimer>
#include <QUuid>

namespace {
double measureBattery() {
    const QDir supplies("/sys/class/power_supply");
    // The first battery whose capacity can be read decides: a file with 87 gives 0.87.
    for (const QString& supply : supplies.entryList({"BAT*"})) {
        QFile file(supplies.filePath(supply + "/capacity"));
        if (file.open(QIODevice::ReadOnly)) return file.readAll().trimmed().toInt() / 100.0;
    }
    return -1;
}

std::atomic<bool> monitorsBattery = false;
std::atomic<double> monitoredLevel = -1; // a battery can be slow to answer
}

QString UIDevice::name() { return QSysInfo::machineHostName(); }
QString UIDevice::model() { return "iPhone"; }
QString UIDevice::systemName() { return "iPhone OS"; }
QString UIDevice::systemVersion() { return "9.3"; }

double UIDevice::batteryLevel() { return monitorsBattery ? monitoredLevel.load() : measureBattery(); }

void UIDevice::enableBatteryMonitoring() {
    if (monitorsBattery) return;
    // Measured before the flag is set, so that batteryLevel() doesn't hand out the initial -1 in
    // between.
    monitoredLevel = measureBattery();
    monitorsBattery = true;
    auto* timer = new QTimer(QCoreApplication::instance());
    timer->start(std::chrono::minutes(1));
    timer->callOnTimeout([] {
        const double level = measureBattery();
        // exchange() returns the level before, so only a change is announced: 0.87 after 0.87 is
        // silent, 0.86 is not.
        if (monitoredLevel.exchange(level) != level)
            NotificationCenter::shared().post(UIDeviceBatteryLevelDidChangeNotification);
    });
}

QByteArray UIDevice::hardwareAddress() {
    for (const QNetworkInterface& interface : QNetworkInterface::allInterfaces()) {
        // Twelve hex digits without the colons make six bytes; interfaces with another length are
        // passed over.
        const QByteArray address = QByteArray::fromHex(interface.hardwareAddress().remove(':').toLatin1());
        const bool loopback = interface.flags().testFlag(QNetworkInterface::IsLoopBack);
        if (!loopback && address.size() == 6) return address;
    }
    return {};
}

QString UIDevice::advertisingIdentifier() {
    // Set up once a run, on the first question; later ones don't touch the file.
    static const QString identifier = [] {
        UserDefaults device(Sandbox::library() + "/Preferences/device.plist");
        QString known = device.string("advertisingIdentifier");
        if (known.isEmpty())
            device.set("advertisingIdentifier",
                       known = QUuid::createUuid().toString(QUuid::WithoutBraces).toUpper());
        return known;
    }();
    return identifier;
}

namespace {
UIDevice::Orientation heldOrientation = UIDevice::Orientation::Portrait;
}

UIDevice::Orientation UIDevice::orientation() { return heldOrientation; }

void UIDevice::setOrientation(Orientation orientation) { heldOrientation = orientation; }
