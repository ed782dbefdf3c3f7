#include "app/Links/Columns.h"

#include "app/ZQ50API/Comment/CommentRecords.h"
#include "app/ZQ50API/Discover/ArticleRecords.h"

QString columnName(int targetSource) {
    if (targetSource == TargetSource::DailyArticle) return "每日一文";
    return targetSource == TargetSource::EarlyChapters ? "新书试读" : QString();
}

namespace {
const QMap<qint64, int>& sourcesOfArticles() {
    static const QMap<qint64, int> sources{{ArticleKind::DailyArticle, TargetSource::DailyArticle},
                                           {ArticleKind::EarlyChapters, TargetSource::EarlyChapters},
                                           {ArticleKind::ChannelArticle, TargetSource::ChannelArticle},
                                           {ArticleKind::BookGuide, TargetSource::BookGuide}};
    return sources;
}
}

int targetSourceOfArticleType(qint64 type) { return sourcesOfArticles().value(type); }
int articleTypeOfTargetSource(int targetSource) { return int(sourcesOfArticles().key(targetSource)); }
int articleTypeOfNewType(qint64 newType) {
    return sourcesOfArticles().value(newType, TargetSource::DailyArticle);
}

ContentKind contentKindOf(int targetSource) {
    switch (articleTypeOfTargetSource(targetSource)) {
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
