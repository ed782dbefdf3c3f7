#pragma once

#include "app/ZQFramework/Network/ZQModel.h"

// The envelope of an answer: whether the server did what it was asked for.
class ZQRequest : public ZQModel {
    Q_OBJECT
    FIELD(qint64, statusCode) // 0: it did
    JSON_FIELD(QString, statusMessage, "?")
};

// The envelope of the action catalogue. An action's answer derives from it and has its own data below "data".
class ZQ50Request : public ZQRequest {
    Q_OBJECT
    Q_CLASSINFO("statusCode", "status.code")
    Q_CLASSINFO("statusMessage", "status.message")
    JSON_FIELD(quint64, serverDate, "systemDate") // milliseconds since 1970
};

// Whether somebody runs a channel, which the V at his picture tells. Records hold the flag as a number or as
// its text.
inline bool isChannelOwner(qint64 flag) { return flag == 1; }
inline bool isChannelOwner(const QString& flag) { return isChannelOwner(flag.toLongLong()); }

// A user, as posts, comments and lists carry them.
class UserBaseInfo : public ZQModel {
    Q_OBJECT
    FIELD(QString, pubCustId)
    FIELD(QString, custId)
    FIELD(QString, displayId)
    FIELD(QString, nickName)
    FIELD(QString, nickNameAll)
    FIELD(QString, custImg) // the avatar's address
    FIELD(qint64, gender)
    FIELD(qint64, level)
    FIELD(qint64, experience)
    FIELD(qint64, integral)
    FIELD(QString, introduct)
    FIELD(QString, honor)
    FIELD(qint64, barOwnerLevel)
    FIELD(qint64, channelOwner)
    FIELD(bool, createBar)
};
