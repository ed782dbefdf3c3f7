/*
 * Lets a broken download go on where it stopped. The constructor keeps the part only if the note
 * beside it names the same request; headersForRest asks for what follows, begin checks that the
 * answer fits, writes then append, and finish moves the whole file into place. For a new body
 * begin writes the note before any of it is stored, so that a later attempt can tell what the part
 * belongs to.
 */
#include "platform/core/network/PartialFile.h"

#include "platform/core/Files.h"

#include <QCryptographicHash>
#include <QDir>
#include <QFileInfo>
#include <QJsonDocument>
#include <QJsonObject>

#include <cstdio>

namespace {
QString partOf(const QString& path) { return path + ".part"; }
QString noteOf(const QString& path) { return path + ".part.json"; }

QByteArray fingerprint(const HTTPRequest& request) {
    const QByteArray all = request.method + ' ' + request.url.toEncoded() + '\n' + request.body;
    return QCryptographicHash::hash(all, QCryptographicHash::Sha256).toHex();
}

QString versionIn(const HTTPResponse& head) {
    const QString tag = head.header("ETag");
    // A weak tag doesn't promise the same bytes, so the date serves instead.
    return tag.isEmpty() || tag.startsWith("W/") ? head.header("Last-Modified") : tag;
}

// Content-Range: bytes 100-999/1000
struct Range {
    qint64 start = -1;
    qint64 total = -1;
};

Range rangeIn(const HTTPResponse& head) {
    const QString text = head.header("Content-Range");
    Range range;
    bool ok = false;
    // From bytes 100-999/1000 this cuts 100, and the section after the slash gives 1000. A total
    // of * leaves -1, which begin accepts as unknown.
    if (text.startsWith("bytes ")) range.start = text.section('-', 0, 0).mid(6).toLongLong(&ok);
    if (!ok) return {};
    const qint64 total = text.section('/', 1).toLongLong(&ok);
    if (ok) range.total = total;
    return range;
}
}

PartialFile::PartialFile(const QString& path, const HTTPRequest& request)
    : path(path), source(fingerprint(request)), file(partOf(path)) {
    QDir().mkpath(QFileInfo(path).path());
    const auto text = Files::read(noteOf(path));
    const QJsonObject note = QJsonDocument::fromJson(text.value_or(QByteArray())).object();
    if (!file.open(QIODevice::ReadWrite | QIODevice::Append)) return;
    if (note["source"].toString() != source) {
        startOver();
        return;
    }
    version = note["version"].toString();
    expected = note["size"].toInteger(-1);
}

HTTPHeaders PartialFile::headersForRest() const {
    if (file.size() == 0) return {};
    HTTPHeaders headers{{"Range", QStringLiteral("bytes=%1-").arg(file.size())}};
    if (!version.isEmpty()) headers["If-Range"] = version;
    return headers;
}

bool PartialFile::begin(const HTTPResponse& head) {
    if (!file.isOpen()) return false;
    if (head.status == 206) {
        const Range range = rangeIn(head);
        const bool sameSize = expected < 0 || range.total < 0 || range.total == expected;
        // The rest must start right behind what is here: with 100 bytes stored, only a start of
        // 100 fits.
        return range.start == file.size() && sameSize;
    }
    startOver();
    return note(head);
}

bool PartialFile::note(const HTTPResponse& head) {
    version = versionIn(head);
    bool told = false;
    const qint64 length = head.header("Content-Length").toLongLong(&told);
    expected = told ? length : -1;
    const QJsonObject note{{"source", QString::fromLatin1(source)}, {"version", version}, {"size", expected}};
    return Files::writeAtomically(noteOf(path), QJsonDocument(note).toJson());
}

void PartialFile::startOver() {
    file.resize(0);
    version.clear();
    expected = -1;
}

bool PartialFile::finish() {
    // Without a known size any length counts as whole.
    const bool whole = file.isOpen() && file.flush() && (expected < 0 || file.size() == expected);
    file.close();
    if (!whole || std::rename(QFile::encodeName(partOf(path)), QFile::encodeName(path)) != 0) return false;
    // The note goes last: if the rename fails, part and note stay together for another attempt.
    QFile::remove(noteOf(path));
    return true;
}

void PartialFile::remove(const QString& path) {
    QFile::remove(partOf(path));
    QFile::remove(noteOf(path));
}
