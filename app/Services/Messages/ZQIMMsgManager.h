#pragma once

#include "app/Services/Messages/Store/ChatStore.h"
#include "app/Services/Messages/Store/HomeMsgStore.h"
#include "platform/services/Messaging.h"

// The open chat.
class ZQIMMsgManagerDelegate {
public:
    virtual ~ZQIMMsgManagerDelegate() = default;
    virtual void didReceiveMsg(const ChatStore::ChatRows& rows) = 0; // of the current partner, saved as read
};

// Keeps the user signed in to the messaging service, sends, and files what comes: with the open chat, as an
// unread chat row, or for the notification centre. It follows logins and logouts by itself, and announces
// HomeReceiveNewMsg. Its stores are asked through it: ZQIMMsgManager::unReadMsgCount(). Main thread only.
class ZQIMMsgManager : public Object, public ChatStore, public HomeMsgStore, public MessagingDelegate {
    Q_OBJECT
public:
    static ZQIMMsgManager& sharedManager();

    // Signs in the user, and ends once he is. Cancelled for guests, who can't chat.
    static AsyncTask<> baseConfiguration();
    // Gets the current user an account for messages. Cancelled when there is no user.
    static AsyncTask<> createIMAccount();
    AsyncTask<> configureMessagingService();
    AsyncTask<> loginIMAccount();
    static bool isOnline(); // signed in and connected

    // Another partner than before takes the delegate away.
    static void initializeConversationWithChatter(const ChatPartner& partner);
    void leaveConversation();
    Weak<ZQIMMsgManagerDelegate> delegate;

    // Sends a row of the user's, for the first time or again, and stores how that ended.
    AsyncTask<> send(const Ref<ZQChatTextModel>& row);
    void setSendStatus(const Ref<ZQChatTextModel>& row, int status); // an open chat then shows the row
    Q_SIGNAL void sendStatusChanged(const Ref<ZQChatTextModel>& row);
    Q_SIGNAL void senderIdentified(const ChatPartner& sender, const QString& publicId); // in the rows too
    // Without a row. Messages of one id arrive once.
    AsyncTask<> sendMesageWithContent(const QVariant& content, ChatKind kind, const QString& to,
                                      const QString& id = {});
    static ServiceMessage configureServiceMessageWithContent(const QVariant& content, ChatKind kind,
                                                             const QString& to);

private:
    ZQIMMsgManager();

    void didReceiveMessages(const QList<ServiceMessage>& messages) override;
    void didFinishReceivingMessages() override;
    void didSendMessage(const ServiceMessage& message, const Error& error) override;
    void didLoginFromOtherDevice() override;

    void file(const QList<ServiceMessage>& messages);
    void fileIfTrue(const QList<ServiceMessage>& receipts); // of one sender, for gifts
    // False when it could not be saved. Messages of chats become a row.
    bool saveOnce(const ServiceMessage& message, Ref<ZQChatTextModel>& row);
    bool messageDistribution(const ServiceMessage& message, Ref<ZQChatTextModel>& row);
    void nameSender(const ServiceMessage& message, const ZQChatTextModel& row);
    void askWhetherSenderIs(const QString& publicId, const QString& looks, const QString& account,
                            const QString& receiver);
    void logOff();

    ChatPartner partner;
    struct Sender {
        ChatPartner person;
        QString publicId;
    };
    QHash<QString, Sender> identified; // by receiver and account, in this run
    QSet<QString> askedFor;            // who they were said to be, and under which name and picture
};
