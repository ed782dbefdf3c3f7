#include "standin/http/RequestReader.h"

#include <QUrl>

namespace {
QString decoded(QByteArray text) {
    return QString::fromUtf8(QByteArray::fromPercentEncoding(text.replace('+', ' ')));
}

QByteArray before(const QByteArray& text, qsizetype mark) { return mark < 0 ? text : text.left(mark); }

void readForm(const QByteArray& text, QVariantMap& parameters) {
    if (text.isEmpty()) return;
    for (const QByteArray& pair : text.split('&')) {
        const qsizetype equals = pair.indexOf('=');
        parameters[decoded(before(pair, equals))] = equals < 0 ? QString() : decoded(pair.mid(equals + 1));
    }
}

// The value of name="value" in a header.
QString attribute(const QByteArray& header, const QByteArray& name) {
    const qsizetype start = header.indexOf(' ' + name + "=\"");
    if (start < 0) return {};
    const qsizetype from = start + name.size() + 3;
    return decoded(header.mid(from, header.indexOf('"', from) - from));
}

void readMultipart(const QByteArray& body, const QByteArray& boundary, QVariantMap& parameters) {
    const QByteArray border = "--" + boundary;
    qsizetype start = body.indexOf(border);
    while (start >= 0) {
        start += border.size() + 2;
        const qsizetype end = body.indexOf("\r\n" + border, start);
        const qsizetype content = body.indexOf("\r\n\r\n", start) + 4;
        if (end < 0 || content < 4) return;
        const QByteArray head = body.mid(start, content - start);
        const QByteArray value = body.mid(content, end - content);
        const bool isFile = head.contains("filename=") || head.toLower().contains("content-type:");
        parameters[attribute(head, "name")] = isFile ? QVariant(value) : QVariant(QString::fromUtf8(value));
        start = end + 2;
    }
}
}

std::optional<ServerRequest> readRequest(const QByteArray& received) {
    const qsizetype end = received.indexOf("\r\n\r\n");
    if (end < 0) return {};
    QList<QByteArray> lines = received.left(end).split('\n');
    const QList<QByteArray> words = lines.takeFirst().trimmed().split(' ');
    if (words.size() < 2) return {};

    ServerRequest request;
    request.method = words[0];
    for (const QByteArray& line : lines)
        request.headers[line.left(line.indexOf(':')).toLower()] = line.mid(line.indexOf(':') + 1).trimmed();
    request.body = received.mid(end + 4);
    if (request.body.size() < request.headers["content-length"].toLongLong()) return {};

    const QByteArray target = words[1];
    const qsizetype query = target.indexOf('?');
    request.path = decoded(before(target, query));
    if (query >= 0) request.query = target.mid(query + 1);
    readForm(request.query, request.parameters);
    const QByteArray type = request.headers["content-type"];
    if (type.startsWith("application/x-www-form-urlencoded")) readForm(request.body, request.parameters);
    if (const qsizetype boundary = type.indexOf("boundary="); boundary >= 0)
        readMultipart(request.body, type.mid(boundary + 9), request.parameters);
    return request;
}
