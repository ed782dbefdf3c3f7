#pragma once

#include <QUrl>

// Where the seller's web pages are.
namespace WebAddress {
QString joined(const QString& host, const QString& path); // with one slash
QString ofPage(const QString& pathOrAddress);             // a path lies on the host of the web pages

QString vipPage();
QString topicPage(const QString& columnCode);
QString pointsRules();
QString planRules();
QString recommendPage();

bool isSellers(const QUrl& address); // by scheme, host and port
bool mayCall(const QUrl& origin);    // the application: the seller's pages, and texts that it shows itself

// On the seller's own hosts with what every request carries, the token among it: never to be logged or
// shared. Others learn the kind of the device.
QUrl withCommonParameters(const QString& address);
}
