#pragma once

#include "app/ZQ50API/Comment/CommentActions.h"
#include "app/ZQ50API/Discover/ArticleRecords.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCellViewModel.h"
#include "app/ZQFramework/Business/ZQBusiness.h"

class MediaList;

// An article with what belongs to it, but for its comments.
class DiscoverDetailBusiness : public ZQBusiness {
    Q_OBJECT
    OBSERVED(Ref<DiscoverDetailRequest>, article, setArticle) // stays when a later load fails
public:
    static constexpr int wasDeleted = 22001; // the code of a refusal

    // The article, and then the related ones. Answers the rows that stand between the body and the comments.
    AsyncTask<CellViewModels> loadDataWithDigestId(const QString& digestId, const QString& channelId);
    bool isArticleCreator() const;

    static QString bodyAddress(const DigestDetail& article);
    AsyncTask<QString> loadBody(const DigestDetail& article);

    // Answers the price as the page shows it; null when it is not known.
    AsyncTask<QString> getMediaPrice(const Ref<EbookInfo>& book);
    static QString priceText(int mediaType, const MediaList& media);

    AsyncTask<Ref<PraiseCommentRequest>> deleteDigest(const QString& digestId);

private:
    AsyncTask<CellViewModels> loadRelated(const DigestDetail& article);
};
