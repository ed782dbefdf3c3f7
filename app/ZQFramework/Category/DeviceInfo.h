#pragma once

#include "platform/core/UIDevice.h"

// The device as the seller's servers want to know it.
namespace UIDevice {
inline QString appDeviceType() { return QStringLiteral("iphone"); }
QString safe_identifier(); // made once, and kept in the keychain
QString clientOS();        // "iPhone OS9.3"
QString resolution();      // in pixels: "750x1334"
QString macAddress();      // twelve digits; null when there is none
}
