#pragma once

#include <QString>

// The name of a column of the discover tab by its TargetSource; null for any other source.
QString columnName(int targetSource);

// The TargetSource of an ArticleKind; 0 for a kind that has none.
int targetSourceOfArticleType(qint64 type);
