#pragma once

#include "standin/core/World.h"

namespace standin {
// Keeps a user's picture in `uploads` and answers its "path", "width" and "height". Refuses what is none.
QJsonObject storePicture(World& world, qint64 user, const QByteArray& content, const QString& module);
}
