#pragma once

#include "app/ZQ50API/Feed/FirstPage.h"
#include "app/ZQFramework/Business/ZQBusiness.h"

// The recommended feed. Its cursor is the time at which the last item went on show.
class ZQHomeListBusiness : public ZQSupportPagingBusiness {
    Q_OBJECT
    OBSERVED(qint64, articleCount, setArticleCount) // those that are new since the last first page
public:
    static constexpr int pageSize = 10;
    int leastRowsForMore = 1;           // a page with fewer is the last one
    bool marksFollowedChannels = false; // their articles get rows of their own, HomeNotificationCell

    AsyncTask<> loadFirstPageDetailWithTime(const QVariant& time); // a first page is stored in the cache
    void loadCacheFirstPageDetail();
    void showEmptyRow();                                                   // which offers to load again
    AsyncTask<> getFirstPageRemindCountWithTime(const QString& time = {}); // a stored time goes first
    void deleteArticleWithArticleID(const QString& articleId);

private:
    using Items = QList<Ref<ZQFirstPageDigestList>>;

    ListPart partOf(const Items& items) const;
    ListPart takeFirstPage(const ZQFirstPageDetailRequest& answer);
};
