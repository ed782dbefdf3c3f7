#include "platform/webhost/Photographs.h"

#include "platform/core/PictureReader.h"
#include "platform/ui/web/WebChannel.h"

#include <QBuffer>
#include <QNetworkAccessManager>
#include <QNetworkReply>

namespace {
const QString folder = "photograph/";           // before the address that the page has asked for
constexpr int longestSilence = 60'000;          // milliseconds
constexpr qsizetype mostBytes = 32 << 20;       // no picture is as long
constexpr qint64 mostPixels = qint64(64) << 20; // a quarter of a gigabyte

// The type by its content, whatever its server says; empty when it is no such picture.
QByteArray typeOf(QBuffer& file) {
    PictureReader reader(&file);
    const QByteArray format = reader.format();
    const QSize size = reader.size();
    const bool fits = qint64(size.width()) * size.height() <= mostPixels;
    return format.isEmpty() || !fits ? QByteArray() : "image/" + format;
}

void answer(QWebEngineUrlRequestJob* job, QNetworkReply* reply, const QByteArray& content) {
    auto* file = new QBuffer(job);
    file->setData(content);
    const QByteArray type = reply->error() == QNetworkReply::NoError ? typeOf(*file) : QByteArray();
    file->close();
    type.isEmpty() ? job->fail(QWebEngineUrlRequestJob::RequestFailed) : job->reply(type, file);
}
}

void Photographs::Guard::interceptRequest(QWebEngineUrlRequestInfo& request) {
    const QUrl address = request.requestUrl();
    if (request.resourceType() == QWebEngineUrlRequestInfo::ResourceTypeImage &&
        address.scheme().startsWith("http"))
        request.redirect(QUrl(WebScheme::local + ':' + folder + address.toEncoded().toHex()));
}

bool Photographs::fetchFor(QWebEngineUrlRequestJob* job, const QByteArray& userAgent) {
    const QString path = job->requestUrl().path();
    if (!path.startsWith(folder)) return false;
    const QUrl address = QUrl::fromEncoded(QByteArray::fromHex(path.mid(folder.size()).toLatin1()));
    // The head of an answer may have no end either, and that holds up all other answers of a manager.
    static QHash<QString, QNetworkAccessManager*> managers;
    QNetworkAccessManager*& network = managers[address.authority()];
    if (!network) network = new QNetworkAccessManager;
    QNetworkRequest request(address);
    request.setTransferTimeout(longestSilence);
    request.setHeader(QNetworkRequest::UserAgentHeader, userAgent);
    const QUrl page = job->initiator(); // without path and query, which may hold a token
    if (page.scheme().startsWith("http")) request.setRawHeader("Referer", page.toEncoded() + '/');

    QNetworkReply* reply = network->get(request);
    reply->setParent(job);             // and ends with it
    reply->setReadBufferSize(1 << 20); // or a quick server would fill the memory before it is stopped
    const auto content = std::make_shared<QByteArray>();
    QObject::connect(reply, &QNetworkReply::readyRead, job, [=] {
        *content += reply->readAll();
        if (content->size() > mostBytes) reply->abort();
    });
    QObject::connect(reply, &QNetworkReply::finished, job, [=] { answer(job, reply, *content); });
    return true;
}
