#pragma once

#include "standin/core/World.h"

namespace standin {
// A message that the seller pushes; the letter box keeps it.
struct Push {
    QString type;
    QString target; // an id or an address
    QString title;
    QString description;
    QString picture = {};
    qint64 user = 0; // 0: everybody
};

qint64 push(World& world, const Push& message, qint64 time = 0); // answers its plan's id
}
