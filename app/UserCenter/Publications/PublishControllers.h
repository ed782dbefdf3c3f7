#pragma once

#include "app/UserCenter/Lists/MyListController.h"
#include "app/UserCenter/Publications/PublishedBusinesses.h"

// One of the three tabs of the user's publications. What is deleted on its own page leaves the list, and is
// no longer counted.
class PublishedListController : public MyListController {
    Q_OBJECT

public:
    void buildData() override;
    void loadData(const QVariant& cursor) override;

protected:
    explicit PublishedListController(const Ref<PublishedListBusiness>& published) : published(published) {}
    Ref<MyListBusiness> list() const override { return published; }

private:
    const Ref<PublishedListBusiness> published;
};

// sb://UserCenter_New/PostPublishController
class PostPublishController : public PublishedListController {
    Q_OBJECT

public:
    PostPublishController() : PublishedListController(make<PostPublishedBusiness>()) {}
    void handleTableCellEvent(const CellEvent& event) override;
};

// sb://UserCenter_New/ArticlePublishController
class ArticlePublishController : public PublishedListController {
    Q_OBJECT

public:
    ArticlePublishController() : PublishedListController(make<ArticlePublishBusiness>()) {}
    void handleTableCellEvent(const CellEvent& event) override;

protected:
    explicit ArticlePublishController(const Ref<PublishedListBusiness>& published)
        : PublishedListController(published) {}
};

// sb://UserCenter_New/StrategyPublishController: the book guides.
class StrategyPublishController : public ArticlePublishController {
    Q_OBJECT

public:
    StrategyPublishController() : ArticlePublishController(make<StrategyPublishBusiness>()) {}
};
