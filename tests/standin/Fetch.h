#pragma once

#include "standin/StandIn.h"

#include <QEventLoop>
#include <QNetworkAccessManager>
#include <QNetworkReply>

namespace standin {
// What the stand-in serves at a path or at one of its addresses, over the network.
inline ServerAnswer fetch(StandIn& seller, const QString& address, const QByteArray& range = {}) {
    if (!seller.server.port()) seller.server.start();
    const QUrl url(address);
    // Path and query are kept and the host is dropped, so a full address is asked of this server
    // too.
    QNetworkRequest request(seller.address(url.path() + '?' + url.query()));
    if (!range.isEmpty()) request.setRawHeader("Range", range);
    QNetworkAccessManager network;
    QNetworkReply* reply = network.get(request);
    QEventLoop loop;
    QObject::connect(reply, &QNetworkReply::finished, &loop, &QEventLoop::quit);
    loop.exec();
    ServerAnswer answer{
        reply->attribute(QNetworkRequest::HttpStatusCodeAttribute).toInt(), {}, reply->readAll()};
    for (const auto& [name, value] : reply->rawHeaderPairs())
        answer.headers[name.toLower()] = value;
    return answer;
}
}
