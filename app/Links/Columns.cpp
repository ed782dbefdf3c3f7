#include "app/Links/Columns.h"

#include "app/ZQ50API/Comment/CommentRecords.h"
#include "app/ZQ50API/Discover/ArticleRecords.h"

QString columnName(int targetSource) {
    if (targetSource == TargetSource::DailyArticle) return "每日一文";
    return targetSource == TargetSource::EarlyChapters ? "新书试读" : QString();
}

int targetSourceOfArticleType(qint64 type) {
    switch (type) {
    case ArticleKind::DailyArticle:
        return TargetSource::DailyArticle;
    case ArticleKind::EarlyChapters:
        return TargetSource::EarlyChapters;
    case ArticleKind::ChannelArticle:
        return TargetSource::ChannelArticle;
    case ArticleKind::BookGuide:
        return TargetSource::BookGuide;
    default:
        return 0;
    }
}
