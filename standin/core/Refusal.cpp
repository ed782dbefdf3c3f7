#include "standin/core/Refusal.h"

namespace standin {
void refuse(int code, const QString& message, const QJsonObject& data) { throw Refusal{code, message, data}; }

void fault(const QString& what) {
    qWarning("a fault of the stand-in: %s", qPrintable(what));
    refuse(Status::Fault, "服务器开小差了，请稍后再试");
}
}
