#pragma once

#include "app/Services/Messages/ZQIMMsgManager.h"
#include "app/ZQFramework/Business/ZQBusiness.h"

// The conversation of one chat page: the rows that it shows, and what it sends to its own partner.
class ChatBusiness : public ZQBusiness, public ZQIMMsgManagerDelegate {
    Q_OBJECT
public:
    explicit ChatBusiness(const ChatPartner& partner);
    ~ChatBusiness() override;

    const ChatPartner partner;
    const ChatStore::ChatRows& messagesArray() const { return rows; } // oldest first
    Q_SIGNAL void rowsAdded(const QList<int>& places);                // together, in order
    Q_SIGNAL void rowChanged(int index);

    bool loadHistoryPage(); // false when there is no more
    void resume();          // takes the conversation over, with what has come meanwhile
    void pause();           // nobody looks: what comes now is unread
    void clearHistory();

    void send(const QString& text);
    void resend(const Ref<ZQChatTextModel>& row);

    void didReceiveMsg(const ChatStore::ChatRows& rows) override;

private:
    void setUpConversation();
    void markAsRead();
    void addModels(const ChatStore::ChatRows& added);
    void takeSender(const ChatPartner& sender, const QString& publicId);
    void takeSendStatus(const Ref<ZQChatTextModel>& row);
    int indexOf(const ZQChatTextModel& row) const;

    ChatStore::ChatRows rows;
    qint64 oldestLoaded = std::numeric_limits<qint64>::max(); // 0 once the history has ended
    bool hasNewMsg = false;
};
