#pragma once

#include "app/ZQ50API/Comment/CommentRecords.h"
#include "app/ZQ50API/Discover/ArticleRecords.h"
#include "app/ZQFramework/Route/ContentKind.h"

// The name of a column of the discover tab; null for any other source.
QString columnName(TargetSource::Kind source);

// The TargetSource of an ArticleKind, and the other way round.
TargetSource::Kind targetSourceOfArticleType(qint64 type);
ArticleKind::Kind articleTypeOfTargetSource(TargetSource::Kind source);

// The TargetSource with which the page of a listed article is opened; those of unknown kinds are daily ones.
TargetSource::Kind articleTypeOfNewType(qint64 newType);

// What an item is to ZQRoute::pushToView.
ContentKind contentKindOf(TargetSource::Kind source);
