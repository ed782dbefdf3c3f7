/*
 * Hands the notification to the main queue, so observers hear it there.
 */
#include "platform/core/FullDisk.h"

#include "platform/core/NotificationCenter.h"
#include "platform/core/Queue.h"

void tellOfFullDisk() {
    mainQueue(nullptr, [] { NotificationCenter::shared().post(DiskIsFullNotification); });
}
