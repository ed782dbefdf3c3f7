#pragma once

#include <QString>

// Where the rows of collections and publications lead.

void openListedArticle(qint64 newType, const QString& articleId, const QString& channelId);
void openListedPost(qint64 postType, const QString& postId);
