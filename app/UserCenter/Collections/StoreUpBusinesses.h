/*
 * Holds the loading that the collections of books, posts and articles have in common, and declares
 * their loaders. A loader makes its request and hands it to loadItems together with a function
 * that names the layout for an item. loadItems marks the items, wraps them as rows and derives the
 * next cursor from the time of the last one.
 */
#pragma once

#include "app/UserCenter/Lists/MyListBusiness.h"
#include "app/ZQ50API/People/Collections.h"
#include "app/ZQ50API/People/TheirsPersonalInfo.h"

// The three collections of a user. Each loads rows for its own page, or, with a page size, for the personal
// main page. The cursor is the business's begin; without one the list starts over.
class StoreUpListBusiness : public MyListBusiness {
public:
    // Read when an answer arrives, not when the request is made, so it has to be set by then. It
    // stays null for the user's own collections.
    Ref<ZQTheirsUserInfo> userInfo; // when the collection is somebody else's

protected:
    // A template, so that one body serves the answers of the three kinds, with a lambda or a plain
    // function as layoutOf.
    template <typename Answer, typename ChooseLayout>
    AsyncTask<> loadItems(const QString& selfType, const QVariant& cursor,
                          const AsyncTask<Ref<Answer>>& request, ChooseLayout layoutOf) {
        // Copies selfType and layoutOf, because the answer may come after the caller's own
        // variables are gone.
        return loadPage(cursor, request, [=, this](const Ref<Answer>& answer) {
            CellViewModels rows;
            // Stays 0 when the answer has no items.
            quint64 lastTime = 0;
            for (const auto& item : answer->storeUpList) {
                // Comes before the layout is chosen and the row is made, so both get the completed
                // item.
                markAsListed(*item, selfType);
                rows << ZQ50TableViewCellViewModel::modelWithNib(layoutOf(*item), item);
                // Overwritten by each item, so the last one's time is left. This relies on the
                // order of the answer: for times 900, 700 and 500 the list goes on from 500.
                lastTime = item->storeDateLong;
            }
            return partByTime(rows, *answer, lastTime);
        });
    }

private:
    // Const for the business, yet it changes the item, which the row then shares.
    void markAsListed(StoreUpItem& item, const QString& selfType) const;
};

class ZQStoreUpBookBusiness : public StoreUpListBusiness {
public:
    AsyncTask<> loadBookCollectListWithSelfType(const QString& selfType, const QString& pubId,
                                                const QVariant& cursor);
    AsyncTask<> loadStoreUpBookListWithSelfType(const QString& selfType, const QString& pubId,
                                                const QVariant& cursor, int pageSize);
};

class ZQStoreUpPostBusiness : public StoreUpListBusiness {
public:
    AsyncTask<> loadStoreUpPostListWithSelfType(const QString& selfType, const QString& pubId,
                                                const QVariant& cursor);
    // Differs from the overload above in the layouts, too, not just in the page size.
    AsyncTask<> loadStoreUpPostListWithSelfType(const QString& selfType, const QString& pubId,
                                                const QVariant& cursor, int pageSize);
};

class ZQStoreUpArticleBusiness : public StoreUpListBusiness {
public:
    AsyncTask<> loadArticleListOnStoreUpPageWithSelfType(const QString& selfType, const QString& pubId,
                                                         const QVariant& cursor);
    // The page size is the caller's choice here, while the loader above uses usualPageSize.
    AsyncTask<> loadStoreUpArticleListWithSelfType(const QString& selfType, const QString& pubId,
                                                   const QVariant& cursor, int pageSize);
};
