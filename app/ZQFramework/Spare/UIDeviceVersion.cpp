/*
 * Turns the system's version text into one number, worked out on the first call and kept.
 */
#include "app/ZQFramework/Spare/UIDeviceVersion.h"

double UIDevice::versionValue() {
    static const double value = [] {
        QString version = systemVersion();
        const qsizetype point = version.indexOf('.') + 1;
        // Only the first point stays: "9.3.2" splits into "9." and "3.2", which loses its point,
        // giving "9.32". Without a point the first half is empty and the whole text is read.
        return double((version.left(point) + version.mid(point).remove('.')).toFloat());
    }();
    return value;
}
