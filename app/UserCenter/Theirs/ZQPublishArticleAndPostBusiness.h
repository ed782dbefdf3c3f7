#pragma once

#include "app/ZQ50API/People/Publications.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCellViewModel.h"
#include "app/ZQFramework/Business/ZQBusiness.h"

// The rows of what a user has published, ten a page.
class ZQPublishArticleAndPostBusiness : public ZQSupportPagingBusiness {
    Q_OBJECT
public:
    static QString cellNameFor(const Publication& publication); // null for what is neither post nor article

    AsyncTask<> fetchPublishArticleAndPost(const QString& selfType, const QVariant& createDateLong,
                                           const QString& pubId);
    // Somebody else's, after the book that is being read, the plans and the channel, as far as they can be
    // had.
    AsyncTask<> loadCenterOf(const QString& pubId, const QVariant& createDateLong);

private:
    using Answer = Ref<GetPublishArticleAndPostRequest>;

    AsyncTask<> takePublications(const QString& selfType, const QVariant& cursor,
                                 const AsyncTask<Answer>& request);

    CellViewModels upperRows; // of the first page
};
