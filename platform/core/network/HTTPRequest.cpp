/*
 * Builds requests and judges answers without touching the network. Parameters are percent-encoded
 * into the address or the body, multipart forms are put together whole in memory, and failures
 * become errors with a text for the user and a separate reason. The check that requests use by
 * default turns a bad HTTP status into the error's code.
 */
#include "platform/core/network/HTTPRequest.h"

#include <QRandomGenerator>

namespace {
QByteArray formEncoded(const QVariantMap& parameters) {
    QByteArray text;
    // The map yields names in sorted order, not as they were added. A null b beside a = "1 2"
    // gives "a=1%202&b".
    for (auto [name, value] : parameters.asKeyValueRange()) {
        if (!text.isEmpty()) text += '&';
        text += QUrl::toPercentEncoding(name);
        if (!value.isNull()) text += '=' + QUrl::toPercentEncoding(value.toString());
    }
    return text;
}

// A name inside of quotes in a part's header.
QByteArray quoted(QString text) {
    text.replace('"', "%22").replace('\r', "%0D").replace('\n', "%0A");
    return '"' + text.toUtf8() + '"';
}

QByteArray written(const HTTPFormPart& part) {
    QByteArray text = "Content-Disposition: form-data; name=" + quoted(part.name);
    // An empty file name is still written; only a null one leaves the attribute out.
    if (!part.fileName.isNull()) text += "; filename=" + quoted(part.fileName);
    // simplified() turns line breaks into spaces, so that a type can't end its header line early.
    if (!part.mimeType.isEmpty()) text += "\r\nContent-Type: " + part.mimeType.simplified().toUtf8();
    return text + "\r\n\r\n" + part.content + "\r\n";
}
}

Error URLError::make(int code, const QString& reason) {
    switch (code) {
    case Cancelled:
        return {domain, code, "已取消", reason};
    case TimedOut:
        return {domain, code, "请求超时", reason};
    case NoConnection:
    case ConnectionLost:
        return {domain, code, "连接失败，请检查你的网络", reason};
    case CannotWriteFile:
        return {domain, code, "无法保存到手机，请检查存储空间", reason};
    // HTTP statuses end up here too, and keep their number as the code.
    default:
        return {domain, code, "请求失败", reason};
    }
}

QString HTTPResponse::header(const QString& name) const {
    // The map's own lookup minds the case of letters, hence the walk through all headers.
    for (auto [key, value] : headers.asKeyValueRange())
        if (key.compare(name, Qt::CaseInsensitive) == 0) return value;
    return {};
}

bool HTTPResponse::isHTML() const {
    return header("Content-Type").section(';', 0, 0).trimmed().compare("text/html", Qt::CaseInsensitive) == 0;
}

HTTPRequest HTTPRequest::get(const QString& address, const QVariantMap& parameters) {
    HTTPRequest request;
    QByteArray url = QUrl(address).toEncoded();
    // Added in encoded form, so that what is already encoded is not encoded twice. "p?x=1" with a
    // = 2 becomes "p?x=1&a=2".
    if (!parameters.isEmpty()) url += (url.contains('?') ? '&' : '?') + formEncoded(parameters);
    request.url = QUrl::fromEncoded(url);
    return request;
}

HTTPRequest HTTPRequest::form(const QString& address, const QVariantMap& parameters) {
    HTTPRequest request;
    request.method = "POST";
    request.url = QUrl(address);
    request.headers["Content-Type"] = "application/x-www-form-urlencoded; charset=utf-8";
    request.body = formEncoded(parameters);
    return request;
}

HTTPRequest HTTPRequest::multipart(const QString& address, const QList<HTTPFormPart>& parts) {

    // The parts are not searched for the boundary; 64 random bits make a clash with their content
    // very unlikely.
    const QByteArray boundary = "part-" + QByteArray::number(QRandomGenerator::system()->generate64(), 16);
    HTTPRequest request;
    request.method = "POST";
    request.url = QUrl(address);
    request.headers["Content-Type"] = "multipart/form-data; boundary=" + boundary;
    for (const HTTPFormPart& part : parts)
        request.body += "--" + boundary + "\r\n" + written(part);
    // The two dashes at the end close the form; without parts this line is the whole body.
    request.body += "--" + boundary + "--\r\n";
    return request;
}

Error HTTPRequest::refuseBadStatus(const HTTPResponse& head) {
    if (head.status >= 200 && head.status <= 299) return {};
    return URLError::make(head.status, "the server refused the request");
}

QString HTTPRequest::text() const {
    const auto hidden = QUrl::RemoveQuery | QUrl::RemoveFragment | QUrl::RemoveUserInfo;
    return method + ' ' + url.toString(hidden);
}
