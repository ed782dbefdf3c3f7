/*
 * Opens the page of a listed article or post, turning the fields of a row into what the page
 * openers take.
 */
#include "app/UserCenter/Lists/ItemLinks.h"

#include "app/Links/BarPages.h"
#include "app/Links/ChannelPages.h"
#include "app/Links/Columns.h"
#include "app/ZQ50API/Post/PostRecords.h"

void openListedArticle(qint64 newType, const QString& articleId, const QString& channelId) {
    openArticlePage({.source = articleTypeOfNewType(newType), .id = articleId, .channelId = channelId});
}

void openListedPost(qint64 postType, const QString& postId) {
    // A postType of 0 opens as Ordinary. An id that is not a number becomes 0.
    openPostPage(
        {.id = postId.toLongLong(), .kind = postType ? postType : qint64(BarPostListModel::Ordinary)});
}
