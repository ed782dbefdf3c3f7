#pragma once

#include <QString>

inline const QString UIDeviceBatteryLevelDidChangeNotification = "UIDeviceBatteryLevelDidChangeNotification";

// The phone that the application believes to run on. Screen and brightness are UIScreen's.
// The application adds its own questions by reopening the namespace.
namespace UIDevice {
QString name(); // as its owner calls it
QString model();
QString systemName();
QString systemVersion();

double batteryLevel();          // from 0 to 1; -1 when there is no battery
void enableBatteryMonitoring(); // on the main thread; from then on changes of the level are announced

// How the phone is held: upright, until a page says otherwise.
enum class Orientation { Unknown, Portrait, PortraitUpsideDown, LandscapeLeft, LandscapeRight };
Orientation orientation();
void setOrientation(Orientation orientation); // the screen follows when a page asks it to

QByteArray hardwareAddress();    // six bytes of the first network interface; empty when there is none
QString advertisingIdentifier(); // made once for each installation
}
