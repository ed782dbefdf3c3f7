#pragma once

#include "platform/core/Now.h"

#include <QList>

// Asks those who open the application often to rate it.
namespace ZQRate {
void addOpenTimeToCacheArray();
void decideWhetherShowRateViewOrSendFreeBookPackage();

bool isNeedShowRateRemindView(const QDateTime& now = currentDateTime());
QList<double> openTimeArray(); // seconds since 1970
bool rate();                   // false when the store's review page can't be opened
}
