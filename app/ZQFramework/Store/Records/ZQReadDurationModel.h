#pragma once

#include "platform/core/Object.h"

// One sitting with a book, kept until the server has it. Times are in milliseconds since 1970.
class ZQReadDurationModel : public Object {
    Q_OBJECT
    FIELD(QString, productId)
    FIELD(qint64, startTime)
    FIELD(qint64, endTime)
    FIELD(qint64, timestamp) // when it was written down; the key
};
