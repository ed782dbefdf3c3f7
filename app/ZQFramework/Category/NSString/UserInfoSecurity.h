#pragma once

#include <QString>

// Personal data as others may see them: a part is covered by stars. Short texts stay as they are.
inline QString securityForAddress(const QString& address) {
    if (address.size() < 3) return address;
    const int covered = address.size() < 5 ? 2 : 4;
    return QString(covered, '*') + address.sliced(covered);
}
inline QString securityForMobile(const QString& mobile) {
    return mobile.size() < 5 ? mobile : QString(mobile).replace(mobile.size() / 2 - 1, 4, "****");
}
inline QString securityForTel(const QString& tel) { return tel.size() < 5 ? tel : tel.chopped(4) + "****"; }
