#pragma once

#include "app/ZQ50API/Book/BookRecords.h"
#include "platform/core/AsyncTask.h"
#include "platform/core/NSRange.h"

class GetViewAlsoViewRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QList<Ref<AlsoViewBookModel>>, mediaList, "data.mediaList?")
    JSON_FIELD(qint64, total, "data.total?")
};

namespace ZQ50API {
AsyncTask<Ref<GetViewAlsoViewRequest>> getAlsoViewWithMediaId(const QString& mediaId, NSRange range);
AsyncTask<Ref<GetViewAlsoViewRequest>> getGuessulikeWithRange(NSRange range);
}
