/*
 * Translates between the kinds that articles carry and the sources that the app's pages work with.
 * One fixed table serves both directions, and contentKindOf goes through it too, so a new pair
 * belongs there first. Each source may stand in it only once, because the way back takes the first
 * key that matches.
 */
#include "app/Links/Columns.h"

QString columnName(TargetSource::Kind source) {
    if (source == TargetSource::DailyArticle) return "每日一文";
    return source == TargetSource::EarlyChapters ? "新书试读" : QString();
}

namespace {
using Sources = QMap<ArticleKind::Kind, TargetSource::Kind>;

const Sources& sourcesOfArticles() {
    static const Sources sources{{ArticleKind::DailyArticle, TargetSource::DailyArticle},
                                 {ArticleKind::EarlyChapters, TargetSource::EarlyChapters},
                                 {ArticleKind::ChannelArticle, TargetSource::ChannelArticle},
                                 {ArticleKind::BookGuide, TargetSource::BookGuide}};
    return sources;
}
}

// A type outside the table gives the source with value 0.
TargetSource::Kind targetSourceOfArticleType(qint64 type) {
    return sourcesOfArticles().value(ArticleKind::Kind(type));
}
ArticleKind::Kind articleTypeOfTargetSource(TargetSource::Kind source) {
    return sourcesOfArticles().key(source);
}
// Differs from targetSourceOfArticleType only in its fallback, a daily article.
TargetSource::Kind articleTypeOfNewType(qint64 newType) {
    return sourcesOfArticles().value(ArticleKind::Kind(newType), TargetSource::DailyArticle);
}

ContentKind contentKindOf(TargetSource::Kind source) {
    switch (articleTypeOfTargetSource(source)) {
    case ArticleKind::DailyArticle:
    case ArticleKind::EarlyChapters:
        return ContentKind::DiscoverArticle;
    case ArticleKind::ChannelArticle:
    case ArticleKind::BookGuide:
        return ContentKind::ChannelArticle;
    default:
        return ContentKind::Post;
    }
}
