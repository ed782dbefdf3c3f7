#pragma once

#include "standin/core/Call.h"

// The table `addresses`: id, userId, name, mobile, tel, provinceId, cityId, townId, quarterId (rows of
// `regions`, or 0), street, postcode, isDefault, created.
namespace standin {
QString regionName(World& world, qint64 region); // empty for 0
QString addressLine(World& world, const Row& address);
Row defaultAddressOf(World& world, qint64 user);
}
