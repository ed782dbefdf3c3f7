#pragma once

#include <QStringList>

// The groups in which the notification centre lists its messages: "channel", "bell", "replyMe", "praise" or
// "praiseAndTop", and "notification". Any other name is the group of that one type.
namespace ZQHomeMsgHandler {
QStringList msgTypes(const QString& group);
QString msgTypesStr(const QString& group); // as a condition in SQL
}
