/*
 * Sends a complaint, with the fields that were not filled in left out of the request.
 */
#include "app/ZQ50API/Post/Report.h"

#include "app/ZQFramework/Network/ZQAPI.h"

AsyncTask<Ref<ReportModelWrap>> ZQ50API::reportObject(const ReportInfo& report) {
    const QVariantMap parameters{
        {"chapterId", report.chapterId > 0 ? report.chapterId : QVariant()},
        {"reportType", report.reportType},
        {"platformSource", report.platformSource},
        {"reportContent", report.reportContent},
        {"contactInfo", report.contactInfo},
        {"targetType", report.targetType},
        {"targetId", report.targetId},
        {"targetContent", report.targetContent},
    };
    return ZQAPI::get<ReportModelWrap>("addReport", ZQNetworkParam::onlyGiven(parameters));
}

#include "moc_Report.cpp"
