#include "platform/core/StorageTroubles.h"

#include "platform/core/NotificationCenter.h"
#include "platform/core/Queue.h"

void tellOfTrouble(const QString& notification) {
    mainQueue(nullptr, [notification] { NotificationCenter::shared().post(notification); });
}
