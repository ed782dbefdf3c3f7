#pragma once

#include <QUrl>

// The service that reads books aloud. This machine is silent.
namespace Speech {
void start(const QString& parameters);
bool handleOpenURL(const QUrl& link);
}
