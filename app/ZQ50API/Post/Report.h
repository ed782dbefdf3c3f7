#pragma once

#include "app/ZQFramework/Network/ZQRequest.h"
#include "platform/core/AsyncTask.h"

// A complaint about a post, a comment, a chapter or a person. What is null or 0 is not sent.
struct ReportInfo {
    qint64 chapterId = 0;
    QString reportType;
    QString platformSource;
    QString reportContent;
    QString contactInfo;
    QString targetType;
    QString targetId;
    QString targetContent;
};

class ReportModelWrap : public ZQ50Request {
    Q_OBJECT
};

namespace ZQ50API {
AsyncTask<Ref<ReportModelWrap>> reportObject(const ReportInfo& report);
}
