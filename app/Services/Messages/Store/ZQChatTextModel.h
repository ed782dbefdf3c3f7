#pragma once

#include "platform/core/Object.h"

enum class ChatKind { Text = 0, Share = 2, Book = 4, Notify = 5 };

// The other person of a conversation.
struct ChatPartner {
    QString imAccount;
    QString nickName;
    QString custImg;
    int channelOwner = 0;
};

class ZQChatBaseModel : public Object {
    Q_OBJECT
};

// One chat message that the user has sent or received.
class ZQChatTextModel : public ZQChatBaseModel {
    Q_OBJECT
    FIELD(QString, msgId)
    FIELD(QString, type)    // "Text", "Share", "Book" or "Notify"
    FIELD(QString, userId)  // the sender's public id
    FIELD(QString, content) // the text, or the JSON of any other kind
    FIELD(QString, subContent)
    FIELD(QString, userPicFrom)
    FIELD(QString, userPicTo)
    FIELD(QString, nickNameTo)
    FIELD(QString, nickNameFrom)
    FIELD(QString, mfrom) // messaging accounts
    FIELD(QString, mto)
    FIELD(QString, time) // when it was sent
    FIELD(bool, isSelf)
    FIELD(qint64, timestamp) // when it was saved, and the key: one of the same millisecond takes the next
    FIELD(bool, isRead)
    FIELD(bool, isHomeDelete)
    FIELD(int, count)
    FIELD(int, sendStatus)
    FIELD(int, channelOwner)
public:
    enum SendStatus { Failed = -1, BeingSent = 0, Sent = 1 };

    const QString& chatter() const { return isSelf ? mto : mfrom; }
    QVariantMap contentFields() const; // empty for a text
};

// A gift's message outside the database.
class ZQSendBookModel : public ZQChatBaseModel {
    Q_OBJECT
    FIELD(QString, msgId)
    FIELD(QString, type)
    FIELD(QString, userId)
    FIELD(QString, content)
    FIELD(QString, subContent)
    FIELD(QString, userPicFrom)
    FIELD(QString, userPicTo)
    FIELD(QString, nickNameTo)
    FIELD(QString, nickNameFrom)
    FIELD(QString, mfrom)
    FIELD(QString, mto)
    FIELD(QString, time)
    FIELD(bool, isSelf)
    FIELD(qint64, timestamp)
    FIELD(bool, isRead)
    FIELD(int, count)
    FIELD(int, sendStatus)
};
