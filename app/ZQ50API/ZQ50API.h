#pragma once

#include <QString>

// The action catalogue: one function for each action of the server, by topic in the files beside this one.
namespace ZQ50API {
// What every request tells of this installation. Its token is empty until somebody has signed in.
void initializeCommonParams();
QString getPermanentId(); // of the installation

void cancelWithIdentifier(const QString& identifier);
}
