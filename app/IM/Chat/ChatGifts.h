#pragma once

#include "app/Services/Messages/Store/ZQChatTextModel.h"

#include <QHash>

struct Notification;

// The gifts of all chats. Their pages tell everybody how they have ended; the message goes to the partner in
// whose chat they were begun, though that may have been left.
class ChatGifts : public Object {
    Q_OBJECT
public:
    static ChatGifts& shared();

    void give(const ChatPartner& partner);
    void openPacket(const ZQChatTextModel& row, const ChatPartner& partner);

private:
    ChatGifts();
    void sendPacket(const Notification& note);
    void noteReceipt(const Notification& note);

    QHash<QString, ChatPartner> givers; // of the packets that were opened
};
