/*
 * Declares a common base for the lists of collections and a controller each for books, posts and
 * articles. The base names the required user id and sets up the reloads; a subclass adds the
 * loading, the answers to row events and, through list(), the business object behind it.
 */
#pragma once

#include "app/UserCenter/Collections/StoreUpBusinesses.h"
#include "app/UserCenter/Lists/MyListController.h"

// One of the user's collections. What is taken out keeps its row, with an empty star, until the next load.
class StoreUpListController : public MyListController {
    Q_OBJECT

public:
    // Required although the lists ask for SelfType::own, because the id goes along with each load.
    Schemes schemes() const override { return {{"userPubId", {Scheme::Required, "NSString"}}}; }
    void buildData() override;
};

// sb://BookCollect/BookCollectController
class BookCollectController : public StoreUpListController {
    Q_OBJECT

public:
    void loadData(const QVariant& cursor) override;
    void handleTableCellEvent(const CellEvent& event) override;

private:
    // Has to be the object that loadData asks, or the base would work with a list that is not the
    // one being loaded.
    Ref<MyListBusiness> list() const override { return storeUpBookBusiness; }

    const Ref<ZQStoreUpBookBusiness> storeUpBookBusiness = make<ZQStoreUpBookBusiness>();
};

// sb://UserCenter_New/PostStoreController
class PostStoreController : public StoreUpListController {
    Q_OBJECT

public:
    void loadData(const QVariant& cursor) override;
    void handleTableCellEvent(const CellEvent& event) override;

private:
    Ref<MyListBusiness> list() const override { return storeUpPostBusiness; }

    const Ref<ZQStoreUpPostBusiness> storeUpPostBusiness = make<ZQStoreUpPostBusiness>();
};

// sb://UserCenter_New/ArticleStoreController
class ArticleStoreController : public StoreUpListController {
    Q_OBJECT

public:
    void loadData(const QVariant& cursor) override;
    void handleTableCellEvent(const CellEvent& event) override;

private:
    Ref<MyListBusiness> list() const override { return storeUpArticleBusiness; }

    const Ref<ZQStoreUpArticleBusiness> storeUpArticleBusiness = make<ZQStoreUpArticleBusiness>();
};
