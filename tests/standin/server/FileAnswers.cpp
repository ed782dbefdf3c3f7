/*
 * Finds the file that a download asks for and turns a file into an HTTP answer. The two steps are
 * separate: bookFile only chooses a path, and answerWithFile reads that path, or any other, and
 * cuts out the range. The file is read into memory as a whole even when a small part is wanted,
 * because the ETag is computed from all of its content.
 */
#include "tests/standin/server/FileAnswers.h"

#include <QCryptographicHash>
#include <QFile>
#include <QFileInfo>
#include <QMimeDatabase>

namespace {
// bytes=100- or bytes=100-199; the start is -1 when no range is wanted.
std::pair<qint64, qint64> rangeIn(const ServerRequest& request, qint64 size) {
    const QByteArray text = request.headers.value("range");
    if (!text.startsWith("bytes=")) return {-1, size};
    const QList<QByteArray> ends = text.mid(6).split('-');
    const qint64 last = ends.value(1).isEmpty() ? size - 1 : ends[1].toLongLong();
    // Both ends are inclusive, and an end beyond the file is drawn back: in 1000 bytes,
    // "bytes=900-5000" becomes 900 to 999.
    return {ends[0].toLongLong(), std::min(last, size - 1)};
}

QString existing(const QString& path, const QStringList& endings) {
    // The order of the endings is the order of preference: with both files present, a chapter is
    // its .html and not its .zip.
    for (const QString& ending : endings)
        if (QFileInfo::exists(path + ending)) return path + ending;
    return {};
}

// A name from a request must not lead out of the folder.
QString safe(const QString& name) { return QFileInfo(name).fileName(); }
}

ServerAnswer answerWithFile(const QString& path, const ServerRequest& request) {
    QFile file(path);
    if (!QFileInfo(path).isFile() || !file.open(QIODevice::ReadOnly)) return {404, {}, "no such file"};
    const QByteArray content = file.readAll();
    ServerAnswer answer;
    // The tag follows from the content alone, so it stays the same until the file changes. The
    // quotes belong to the value and take part in the comparison with If-Range.
    answer.headers["ETag"] = '"' + QCryptographicHash::hash(content, QCryptographicHash::Md5).toHex() + '"';
    answer.headers["Accept-Ranges"] = "bytes";
    answer.headers["Content-Type"] = QMimeDatabase().mimeTypeForFile(path).name().toUtf8();

    const auto [first, last] = rangeIn(request, content.size());
    const QByteArray known = request.headers.value("if-range");
    // A differing If-Range means that the client's first part came from other content. It gets the
    // whole file, since a further piece would not fit.
    if (first < 0 || (!known.isEmpty() && known != answer.headers["ETag"])) {
        answer.body = content;
        return answer;
    }
    // Because the end is limited to the file, a start behind it lands here: "bytes=1000-" of 1000
    // bytes gives 1000 > 999. So does a range of an empty file.
    if (first > last) return {416, {{"Content-Range", "bytes */" + QByteArray::number(content.size())}}, {}};
    answer.status = 206;
    answer.headers["Content-Range"] = "bytes " + QByteArray::number(first) + '-' + QByteArray::number(last) +
                                      '/' + QByteArray::number(content.size());
    // 100 to 199 are 100 bytes, hence the one that is added.
    answer.body = content.mid(first, last - first + 1);
    return answer;
}

QString bookFile(const QString& folder, const ServerRequest& request) {
    const QString book = folder + '/' + safe(request.parameter("mediaId"));
    const QString action = request.parameter("action");
    if (action == "downloadMedia")
        return existing(book + '/' + safe(request.parameter("chapterId")), {".html", ".zip"});
    if (action == "downloadMediaBatch")
        return existing(book + '/' + safe(request.parameter("startChapterId")) + '_' +
                            safe(request.parameter("endChapterId")),
                        {".zip"});
    // Any other action means the whole book. Only here does the sample step in; a missing chapter
    // stays an empty path.
    const QString whole = existing(book, {".epub", ".zip"});
    return whole.isEmpty() ? existing(folder + "/sample", {".epub"}) : whole;
}
