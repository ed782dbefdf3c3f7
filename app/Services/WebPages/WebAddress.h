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

// With what every request carries; the token only on the seller's own hosts. Never to be logged or shared.
QUrl withCommonParameters(const QString& address);
}
