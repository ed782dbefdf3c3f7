#pragma once

#include "app/ZQFramework/Route/ContentKind.h"

#include <QString>

// The name of a column of the discover tab by its TargetSource; null for any other source.
QString columnName(int targetSource);

// The TargetSource of an ArticleKind, and the other way round; 0 where there is none.
int targetSourceOfArticleType(qint64 type);
int articleTypeOfTargetSource(int targetSource);

// The TargetSource with which the page of a listed article is opened; those of unknown kinds are daily ones.
int articleTypeOfNewType(qint64 newType);

// What an item is to ZQRoute::pushToView.
ContentKind contentKindOf(int targetSource);
