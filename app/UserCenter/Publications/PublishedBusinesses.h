#pragma once

#include "app/UserCenter/Lists/MyListBusiness.h"
#include "app/ZQ50API/People/Publications.h"

// A user's publications of one kind. The cursor is the business's begin; without one the list starts over.
class PublishedListBusiness : public MyListBusiness {
public:
    AsyncTask<> fetchPublicationsWithSelfType(const QString& selfType, const QVariant& cursor,
                                              const QString& pubId);

protected:
    virtual QString pubType() const = 0;
    virtual QString layoutOf(Publication& publication) const = 0; // none for one of another kind
};

class PostPublishedBusiness : public PublishedListBusiness {
    QString pubType() const override { return "post"; }
    QString layoutOf(Publication& publication) const override;
};

class ArticlePublishBusiness : public PublishedListBusiness {
    QString pubType() const override { return "article"; }
    QString layoutOf(Publication& publication) const override;
};

class StrategyPublishBusiness : public PublishedListBusiness {
    QString pubType() const override { return "strategy"; }
    QString layoutOf(Publication& publication) const override;
};
