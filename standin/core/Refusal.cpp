/*
 * Ends an action by throwing a Refusal; a fault is logged first, and its cause stays out of the
 * message.
 */
#include "standin/core/Refusal.h"

#include "platform/core/Log.h"

namespace standin {
void refuse(int code, const QString& message, const QJsonObject& data) { throw Refusal{code, message, data}; }

void fault(const QString& what) {
    LogError("a fault of the stand-in: %1", what);
    refuse(Status::Fault, "服务器开小差了，请稍后再试");
}
}
