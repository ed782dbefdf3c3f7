#pragma once

#include <QtGlobal>

// The table `rewardActivities`; its columns stand in Campaigns.cpp.
namespace standin::Rewards {
constexpr qint64 readersDay = 7101; // 100 silver bells, offered to every account
constexpr qint64 bookGift = 7102;   // 水浒传 and 50 silver bells, only by a push
}
