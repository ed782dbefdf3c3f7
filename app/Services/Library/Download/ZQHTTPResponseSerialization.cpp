/*
 * Judges a download twice. The response head alone decides whether the body can be a book; for a
 * refusal, the body kept in the error then replaces the general code and message with the server's
 * own.
 */
#include "app/Services/Library/Download/ZQHTTPResponseSerialization.h"

#include "app/ZQFramework/Network/RawAnswer.h"

#include <QJsonDocument>

Error ZQHTTPResponseSerialization::validateResponse(const HTTPResponse& head) {
    constexpr int badContent = -1016;
    if (const Error error = HTTPRequest::refuseBadStatus(head)) return error;
    // A missing or non-numeric header reads as 0 and passes.
    if (const int code = head.header("statusCode").toInt())
        return {URLError::domain, code, "下载失败，请稍后重试"};

    // "Application/ZIP; charset=x" is compared as "application/zip".
    const QString type = head.header("Content-Type").section(';', 0, 0).trimmed().toLower();
    const QString disposition = head.header("Content-Disposition");
    const bool isContent = type == "application/octet-stream" || type == "application/zip" ||
                           disposition.endsWith(".html") || disposition.endsWith(".zip");
    return isContent ? Error() : Error{URLError::domain, badContent, "下载失败，请稍后重试", "it is " + type};
}

Error ZQHTTPResponseSerialization::explained(Error error) {
    const RawAnswer answer(
        QJsonDocument::fromJson(error.info.value(URLError::body).toByteArray()).toVariant());
    // An absent or zero code keeps the earlier one, so a refusal can't turn into success.
    if (answer.code.value_or(0) != 0) error.code = *answer.code;
    if (!answer.message.isEmpty()) error.message = answer.message;
    if (answer.whole.contains("status")) error.info["status"] = answer.whole["status"];
    if (answer.data.contains("buyInfo")) error.info["buyInfo"] = answer.data["buyInfo"];
    // Written last, so that `info` repeats the final values.
    error.info["code"] = error.code;
    error.info["message"] = error.message;
    return error;
}
