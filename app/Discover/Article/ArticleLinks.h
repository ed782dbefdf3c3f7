#pragma once

#include <QVariantMap>

class AlsoViewCellDataSource;
class Articles;
class EbookInfo;

// Where an article leads. The channel is the one in which the article was found.
namespace ArticleLinks {
void openBook(const EbookInfo& book, const QString& channelId);
void openProduct(const QVariantMap& link, const QString& channelId); // as the body's script names it
void openAlsoViewed(const AlsoViewCellDataSource& strip, int position);
void openRelated(const Articles& article);
void searchAuthor(const QString& name);
}
