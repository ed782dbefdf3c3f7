#pragma once

#include "app/ZQ50API/Feed/FirstPage.h"

// Keeps items of the recommended feed on the phone, for each account by itself.
namespace ZQHomeListDBManager {
using Items = QList<Ref<ZQFirstPageDigestList>>;

void cacheArticleWithModelArray(const Items& items);
Items loadCacheArticle(); // the ten that were stored first
int loadCacheArticleCount();

// These reach only what loadCacheArticle gives.
void deleteArticle();
void deleteArticleCacheByArticleId(const QString& articleId);
void deleteArticleByModel(const ZQFirstPageDigestList& item);

void replaceArticles(const Items& items); // all or nothing
}
