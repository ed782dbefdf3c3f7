#pragma once

#include "app/ZQFramework/Store/Records/MediaType.h"

#include <QVariantMap>

// How the server counts the ways to a book's page.
namespace OrderSource {
inline const QString push = "push", bar = "bar", bookList = "bookList", search = "search";
}

// A book of the store by what is known of it. One id is enough.
struct BookLink {
    QString saleId = {};
    QString mediaId = {};
    QString productId = {}; // a paper book's only id; of no meaning for others
    qint64 kind = MediaType::EBook;
    QString channelId = {}; // in which it was found
    QString orderSource = {};
};
void openBookPage(const BookLink& book);
// A book as web pages name it: {"id": …, "mediaId": …, "mediaType": …}. Nothing happens without an id.
void openLinkedBook(const QVariantMap& link, BookLink book);

// One of a channel's book lists.
void openBookListPage(const QString& channelId, const QString& bookListId);
