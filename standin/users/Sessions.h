#pragma once

#include "standin/core/World.h"

namespace standin {
constexpr int daysOfASession = 365;

QString openSession(World& world, qint64 user);          // answers its token
qint64 ownerOfToken(World& world, const QString& token); // refuses a wrong or expired one
bool isGuest(World& world, qint64 user);

// The world keeps neither passwords nor tokens, only what tells them from others.
QString passwordDigest(const QString& password, qint64 user);
}
