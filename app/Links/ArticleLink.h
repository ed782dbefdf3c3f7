#pragma once

#include <QVariantMap>

// Opens an article's page. Its kind is a TargetSource; `more` may hold "enterFrom" and "bGotoComment".
void openArticlePage(int targetSource, const QString& articleId, const QString& channelId,
                     QVariantMap more = {});
