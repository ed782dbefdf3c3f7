/*
 * Fetches a page of a user's publications and turns it into table rows. The shared fetch asks the
 * subclass twice: pubType() goes into the request, and layoutOf() picks the nib for an answered
 * item or rejects it with an empty string. The time of the last item then becomes the cursor for
 * the next page.
 */
#include "app/UserCenter/Publications/PublishedBusinesses.h"

#include "app/Services/Posting/Arrivals.h"

AsyncTask<> PublishedListBusiness::fetchPublicationsWithSelfType(const QString& selfType,
                                                                 const QVariant& cursor,
                                                                 const QString& pubId) {
    const auto request = ZQ50API::fetchPublishInfoWithSelfType(selfType, cursor.toString(), pubId,
                                                               QString::number(usualPageSize), pubType());
    // selfType is captured by value because the answer comes after this call has returned.
    return loadPage(cursor, request, [=, this](const Ref<GetPublishArticleAndPostRequest>& answer) {
        CellViewModels rows;
        quint64 lastTime = 0;
        for (const Ref<Publication>& publication : answer->publishList) {
            noteListed(*publication);
            publication->selfType = selfType;
            publication->userInfo = answer->userInfo;
            // Taken before the layout check, so a publication that gets no row still moves the
            // cursor on. If the last of 20 items is skipped, the next page still starts after it.
            lastTime = publication->createDateLong;
            if (const QString layout = layoutOf(*publication); !layout.isEmpty())
                rows << ZQ50TableViewCellViewModel::modelWithNib(layout, publication);
        }
        return partByTime(rows, *answer, lastTime);
    });
}

QString PostPublishedBusiness::layoutOf(Publication& publication) const {
    const auto* post = qobject_cast<PublishPostModel*>(&publication);
    if (!post) return {};
    // The special kinds are tested before the picture, so a vote that has a small picture still
    // gets its vote layout.
    if (post->postType == BarPostListModel::WordVote) return "PostPublishCell_WordVote";
    if (post->postType == BarPostListModel::ImageVote) return "PostPublishCell_ImageVote";
    if (post->postType == BarPostListModel::ReadingActivity) return "PostPublishCell_ReadActivity";
    return post->smallPic1Path.isEmpty() ? "PostPublishCell_NoImage" : "PostPublishCell_HasImage";
}

QString ArticlePublishBusiness::layoutOf(Publication& publication) const {
    return qobject_cast<PublishArticleModel*>(&publication) ? "ArticlePublishCell_BigImage" : "";
}

QString StrategyPublishBusiness::layoutOf(Publication& publication) const {
    return qobject_cast<PublishArticleModel*>(&publication) ? "StrategyPublishedCell" : "";
}
