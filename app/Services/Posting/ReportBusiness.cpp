/*
 * Offers the reasons for a report and sends the one chosen. The text of a reason passes through
 * the callback to the page and from there into the report, where it is exchanged for a code.
 * Success shows in isReportSuccess, and the returned task carries the outcome to the caller.
 */
#include "app/Services/Posting/ReportBusiness.h"

#include "app/ZQ50API/Post/Report.h"
#include "app/ZQFramework/Business/Sending.h"

Answers ReportBusiness::reasons(const std::function<void(const QString& reason)>& chosen) {
    Answers answers;
    for (const QString reason : {"违规内容", "广告", "版权", "淫秽色情", "政治反动", "其他"})
        answers << Answer{reason, [=] { chosen(reason); }};
    return answers;
}

AsyncTask<> ReportBusiness::reportObjectWithReportType(const QString& reason, const QString& targetType,
                                                       const QString& targetId, const QString& targetContent,
                                                       qint64 chapterId) {
    // Reasons are matched by their exact text, so a change in reasons() needs the same change
    // here. "广告" gives "GG", while "其他" has no entry and gets "QT" below, as would a misspelt
    // reason.
    static const QMap<QString, QString> codes{{"违规内容", "WGNR"}, {"广告", "GG"},
                                              {"音质", "YZ"},       {"版权", "BQ"},
                                              {"淫秽色情", "YHSQ"}, {"政治反动", "ZZFD"}};
    ReportInfo report;
    report.chapterId = chapterId;
    report.reportType = codes.value(reason, "QT");
    report.platformSource = "ZQRD-P";
    report.targetType = targetType;
    report.targetId = targetId;
    report.targetContent = targetContent;
    return sendOnce(*this, "report", [&] { return ZQ50API::reportObject(report); })
        .then(this, [this](const auto&) { setIsReportSuccess(true); });
}

#include "moc_ReportBusiness.cpp"
