#pragma once

#include <QUrl>

// What a launch and a link would tell the application that brings a phone its voices. There is none here: the
// voices of the folder `speech` need no start, and no link is theirs.
namespace Speech {
void start(const QString& parameters);
bool handleOpenURL(const QUrl& link);
}
