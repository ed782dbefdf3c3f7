/*
 * Passes troubles on to the main thread and keeps failed writes, one for each thing, to try them
 * again after a pause.
 */
#include "platform/core/StorageTroubles.h"

#include "platform/core/NotificationCenter.h"
#include "platform/core/Queue.h"

#include <QHash>

namespace {
QHash<const void*, std::function<bool()>> waitingForRoom;
}

void tellOfTrouble(const QString& notification) {
    mainQueue(nullptr, [notification] { NotificationCenter::shared().post(notification); });
}

void writeWhenThereIsRoom(const void* thing, const std::function<bool()>& write) {
    constexpr double pause = 20;
    if (waitingForRoom.isEmpty()) mainQueueAfter(pause, nullptr, writeWhatWaitsForRoom);
    waitingForRoom[thing] = write;
}

void writeWhatWaitsForRoom() {
    // The map is emptied first, so that the first write to fail again finds it empty and starts
    // the next pause.
    for (const auto& [thing, write] : std::exchange(waitingForRoom, {}).asKeyValueRange())
        if (!write()) writeWhenThereIsRoom(thing, write);
}
