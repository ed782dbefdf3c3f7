#pragma once

#include "platform/core/Object.h"

// One event of the notification centre, in the current user's table. updateRecord and removeRecord
// (MessageDatabase.h) change it there.
class ZQHomeMsgDBModel : public Object {
    Q_OBJECT
    FIELD(QString, column_msgId) // of the channel, bar, book, friend, post … that it is about
    FIELD(QString, subId)
    FIELD(QString, type)
    FIELD(QString, subType) // of a push
    FIELD(QString, userId)
    FIELD(QString, picUrl)
    FIELD(QString, contentUrl)
    FIELD(QString, content) // the whole custom message, as JSON
    FIELD(QString, title)
    FIELD(QString, subTitle)
    FIELD(QString, descriprionContent)
    FIELD(int, count) // updates since its list was opened
    FIELD(bool, isRead)
    FIELD(QString, time)
    FIELD(qint64, timestamp)
    FIELD(int, countBeforeRead) // updates since it was opened itself
    FIELD(bool, isProcess)      // its reward has been dealt with
    FIELD(QString, source)      // a number
    FIELD(int, picType)
    FIELD(qint64, planId) // of a push; 0 for none
    FIELD(bool, isPush)   // a message of its own, which gathers no updates
    FIELD(qint64, _id)
public:
    static inline const QString guestTable = "MsgHomeTourist";
};

// A push message, in the one table of all users. It stays when the centre's row is deleted, so that the
// letter is known when it comes again.
class ZQPushModel : public Object {
    Q_OBJECT
    FIELD(QString, column_msgId)
    FIELD(QString, type)
    FIELD(QString, subType)
    FIELD(QString, userId)
    FIELD(QString, picUrl)
    FIELD(QString, content)
    FIELD(QString, title)
    FIELD(QString, subId)
    FIELD(QString, descriprionContent)
    FIELD(int, count)
    FIELD(bool, isRead)
    FIELD(QString, time)
    FIELD(qint64, timestamp)
    FIELD(int, countBeforeRead)
    FIELD(bool, isProcess)
    FIELD(qint64, planId)
    FIELD(qint64, _id)
    FIELD(QString, owner) // who got it, by the public id; early versions didn't note that
};
