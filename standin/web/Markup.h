#pragma once

#include "standin/Topic.h"

// The pieces that the seller's web pages are made of. Their look is "files/style.css"; "files/page.js" turns
// the attributes written here into calls of the application's bridge.
namespace standin::markup {
// The HTML of a whole page; `opening` holds the bridge calls that it makes at once.
ServerAnswer page(const QString& title, const QString& body, const QString& opening = {});

QString calling(const QString& handler, const QJsonObject& data = {}); // attributes: a tap calls the handler
QString opening(const QString& title, const QString& address);         // attributes: a tap opens that page
QString atOnce(const QString& handler, const QJsonObject& data);

QString section(const QString& heading, const QString& content, const QString& more = {});
QString hero(const QString& kind, const QString& heading, const QString& line);

// Rows of the table `books`.
QString covers(const Rows& books);    // three in a row
QString listing(const Rows& books);   // each with its description
QString ranking(const Rows& books);   // numbered
QString bookStack(const Rows& books); // a few covers, as an ornament
}
