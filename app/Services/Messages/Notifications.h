#pragma once

#include <QString>

inline const QString ZQReceivePushNotification = "ZQReceivePushNotification"; // the letter box had news
inline const QString DeleteHomeMsgNotification = "DeleteHomeMsgNotification"; // a message or a chat has gone
inline const QString HomeReceiveNewMsg = "HomeReceiveNewMsg"; // messages have come and are saved
inline const QString HasNewChatMsgNotification = "HasNewChatMsgNotification"; // a chat has gone on
