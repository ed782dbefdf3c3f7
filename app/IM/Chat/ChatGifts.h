#pragma once

#include "app/IM/Chat/ChatBusiness.h"

struct Notification;

// The gifts of one chat. Their pages tell everybody how they have ended; only the chat that began it acts.
class ChatGifts : public Object {
    Q_OBJECT
public:
    explicit ChatGifts(const Ref<ChatBusiness>& chat);

    void give();
    void openPacket(const ZQChatTextModel& row);

private:
    void sendPacket(const Notification& note);
    void noteReceipt(const Notification& note);

    static inline QPointer<ChatGifts> giver, receiver;
    const Ref<ChatBusiness> chat;
    QString openedPacket;
};
