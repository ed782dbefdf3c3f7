#pragma once

#include "app/ZQFramework/Business/ZQBusiness.h"
#include "app/ZQFramework/Controller/Answer.h"

// Reports objectionable content. Its owner tells the user what came of it.
class ReportBusiness : public ZQBusiness {
    Q_OBJECT
    OBSERVED(bool, isReportSuccess, setIsReportSuccess) // set at every report that is accepted

public:
    // The reasons that pages offer, in their order.
    static Answers reasons(const std::function<void(const QString& reason)>& chosen);

    // The reason is its text. The target's type is "ARTICLE", "COMMENT", "USER" or "BAR_HOST".
    AsyncTask<> reportObjectWithReportType(const QString& reason, const QString& targetType,
                                           const QString& targetId, const QString& targetContent,
                                           qint64 chapterId = 0);
};
