#pragma once

#include "app/ZQ50API/Friends/BookGiftPacket.h"

// Opens gift packets by their ids.
namespace ZQMediaPacketHandler {
// Somebody else's: the closed packet while books remain in it, else its result page.
void handleMediaPackt(const QString& packetId);
void handleMyOwnMediaPackt(const QString& packetId); // the result page

void showMediaPacketViewWithMediaPacktStatus(const Ref<ZQMediaPacketStausRequest>& status);
void showResultViewWithMediaPacktId(const QString& packetId);
}
