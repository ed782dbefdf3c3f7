#pragma once

#include "app/Services/Messages/Store/ZQChatTextModel.h"

struct ServiceMessage;

// The current user's chats. A chatter is a partner's messaging account. Beside the rows a file has the unread
// count of each chatter, and is thereby the list of conversations. Used on the main thread.
class ChatStore {
public:
    using ChatRows = QList<Ref<ZQChatTextModel>>;

    // Each saves a new row: of what the user sends, and of what has come. Null for what is no chat message.
    static Ref<ZQChatTextModel> messageConfigureWithContent(const QVariant& content, ChatKind kind,
                                                            const ChatPartner& to,
                                                            const QVariant& subInfo = {});
    static Ref<ZQChatTextModel> messageConfigureWithContent(const ServiceMessage& received, bool hasRead);
    // Whatever a message says of its sender: the rows show only who the server says it is, "书友" until then.
    static void identifySender(const ChatPartner& sender, const QString& publicId);

    // The ten before a moment, newest first; they get the partner's name and avatar of today.
    static ChatRows searchMessagesInDBWithUsername(const ChatPartner& partner, qint64 lastTimestamp);
    static ChatRows messagesAfter(const QString& chatter, qint64 timestamp); // oldest first
    static void removeMsgWithChatter(const QString& chatter);
    static void failUnsentMessages();

    static ChatRows unReadChatMsg(); // the last row of each conversation, newest first
    static int unReadCountWithChatter(const QString& chatter);
    // 0 resets the count; -1 only sees to it that the conversation is listed.
    static void changeChatNoReadNumberWithChatter(const QString& chatter, int addCount);
    static void countReceived(const ChatRows& rows); // those that are unread; all conversations are listed
    static QString unReadChatMsgFilePath();

    static int unReadMsgCount(); // of received rows
    static Ref<ZQChatTextModel> unReadLatestOnlyChatMsg();
    // Without a chatter: of all conversations.
    static void resetChatMsgIsReadWithType(const QString& chatter = {});
    static void resetChatMsgCountWityChatter(const QString& chatter = {});
    static void deleteChatMsgHome(); // all of it
};
