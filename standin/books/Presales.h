#pragma once

#include "standin/core/World.h"

// A paper book can be ordered before it is out; nobody has it in stock then.
namespace standin {
qint64 presaleArrival(World& world, const Row& book); // 0 for one that is out
qint64 copiesToOrder(World& world, const Row& book);
}
