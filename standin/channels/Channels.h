#pragma once

#include "standin/core/Call.h"

// The tables `channels` and `channelSubscribers`; their columns stand in Channels.cpp.
namespace standin {
namespace Channels {
constexpr qint64 redChamber = 601; // 红楼夜话: shen's
constexpr qint64 classics = 602;   // 砚秋读经典: chen's
constexpr qint64 editor = 603;     // 编辑的书桌: jiang's
constexpr qint64 monthly = 612;    // that of the VIP books
}

qint64 subscriberCount(World& world, qint64 channel);
bool isSubscriber(World& world, qint64 channel, qint64 user);
QJsonObject channelJson(Call& call, const Row& channel); // as a column lists it
}
