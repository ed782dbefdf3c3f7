#include "standin/http/FileAnswers.h"

#include <QBuffer>
#include <QCryptographicHash>
#include <QFile>
#include <QFileInfo>
#include <QImage>
#include <QMimeDatabase>
#include <QPainter>
#include <QSvgRenderer>

namespace standin {
namespace {
// bytes=100- or bytes=100-199; the start is -1 when no range is wanted.
std::pair<qint64, qint64> rangeIn(const ServerRequest& request, qint64 size) {
    const QByteArray text = request.headers.value("range");
    if (!text.startsWith("bytes=")) return {-1, size};
    const QList<QByteArray> ends = text.mid(6).split('-');
    const qint64 last = ends.value(1).isEmpty() ? size - 1 : ends[1].toLongLong();
    return {ends[0].toLongLong(), std::min(last, size - 1)};
}
}

ServerAnswer answerWithBytes(const QByteArray& content, const QByteArray& type,
                             const ServerRequest& request) {
    ServerAnswer answer;
    answer.headers["ETag"] = '"' + QCryptographicHash::hash(content, QCryptographicHash::Md5).toHex() + '"';
    answer.headers["Accept-Ranges"] = "bytes";
    answer.headers["Content-Type"] = type;

    const auto [first, last] = rangeIn(request, content.size());
    const QByteArray known = request.headers.value("if-range");
    if (first < 0 || (!known.isEmpty() && known != answer.headers["ETag"])) {
        answer.body = content;
        return answer;
    }
    if (first > last) return {416, {{"Content-Range", "bytes */" + QByteArray::number(content.size())}}, {}};
    answer.status = 206;
    answer.headers["Content-Range"] = "bytes " + QByteArray::number(first) + '-' + QByteArray::number(last) +
                                      '/' + QByteArray::number(content.size());
    answer.body = content.mid(first, last - first + 1);
    return answer;
}

ServerAnswer answerWithFile(const QString& path, const ServerRequest& request) {
    QFile file(path);
    if (!QFileInfo(path).isFile() || !file.open(QIODevice::ReadOnly)) return {404, {}, "no such file"};
    if (path.endsWith(".svg")) return answerWithDrawing(file.readAll());
    const QMimeType type = QMimeDatabase().mimeTypeForFile(path, QMimeDatabase::MatchExtension);
    return answerWithBytes(file.readAll(), type.name().toUtf8(), request);
}

ServerAnswer answerWithDrawing(const QByteArray& svg) {
    QSvgRenderer drawing(svg);
    QImage image(drawing.defaultSize(), QImage::Format_ARGB32_Premultiplied);
    image.fill(Qt::transparent);
    QPainter painter(&image);
    drawing.render(&painter);
    painter.end();
    QBuffer file;
    image.save(&file, "PNG");
    return {200, {{"Content-Type", "image/png"}}, file.data()};
}

ServerAnswer answerWithHtml(const QString& page) {
    return {200, {{"Content-Type", "text/html; charset=utf-8"}}, page.toUtf8()};
}
}
