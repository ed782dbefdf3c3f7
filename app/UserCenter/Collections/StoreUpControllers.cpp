/*
 * Runs the lists of the user's collected books, posts and articles. Loading asks the list's own
 * business object for the page at a cursor and hands the task to showLoading; taps come back as
 * numbered cell events that open a page or toggle the star. The shared base reloads after a
 * deletion or a change of collection elsewhere.
 */
#include "app/UserCenter/Collections/StoreUpControllers.h"

#include "app/Common/Notifications.h"
#include "app/Common/ZQStoreUpBusiness.h"
#include "app/Links/BarPages.h"
#include "app/Links/UserPages.h"
#include "app/Services/Posting/Deletions.h"
#include "app/UserCenter/Collections/StoreUpItems.h"
#include "app/UserCenter/Lists/ItemLinks.h"
#include "app/UserCenter/Lists/ListedItemCell.h"
#include "platform/core/Classes.h"
#include "platform/core/NotificationCenter.h"

REGISTER_CLASS(BookCollectController)
REGISTER_CLASS(PostStoreController)
REGISTER_CLASS(ArticleStoreController)

void StoreUpListController::buildData() {
    MyListController::buildData();
    // The argument is ignored: the list is fetched anew from an empty cursor instead of losing a
    // single row.
    onDeletion(*proxy, [this](int) { loadData({}); }); // a notice takes its place
    // Off screen, the list may lack an item just collected, so it is fetched quietly. On screen, a
    // reload would also drop the rows whose star was just emptied, before the user could fill it
    // again.
    NotificationCenter::shared().addObserver(this, DidCollectNotification, [this](const Notification&) {
        if (!isOnScreen()) loadSilently(); // a star that is filled again is in the list already
    });
}

void BookCollectController::loadData(const QVariant& cursor) {
    showLoading(storeUpBookBusiness->loadBookCollectListWithSelfType(SelfType::own, userPubId, cursor));
}

void BookCollectController::handleTableCellEvent(const CellEvent& event) {
    const auto book = itemOf<StoreUpModel_Book>(event);
    if (event.number == CellEvent::Selected) StoreUpItems::open(*book);
    if (event.number == ListedItemCell::Star) ZQStoreUpBusiness::toggle(book->deeds);
}

void PostStoreController::loadData(const QVariant& cursor) {
    showLoading(storeUpPostBusiness->loadStoreUpPostListWithSelfType(SelfType::own, userPubId, cursor));
}

void PostStoreController::handleTableCellEvent(const CellEvent& event) {
    const auto post = itemOf<StoreUpModel_Post>(event);
    // Events with other numbers have no effect.
    switch (event.number) {
    case CellEvent::Selected:
        return openListedPost(post->postType, post->postId);
    case ListedItemCell::Star:
        return ZQStoreUpBusiness::toggle(post->deeds);
    case ListedItemCell::Bar:
        return openBarPage({.barId = post->barId});
    case ListedItemCell::Publisher:
        // User info may be null, as the cell allows for too; the page is then asked for with an
        // empty id.
        return openPersonalPage(post->userBaseInfo ? post->userBaseInfo->pubCustId : QString());
    }
}

void ArticleStoreController::loadData(const QVariant& cursor) {
    showLoading(
        storeUpArticleBusiness->loadArticleListOnStoreUpPageWithSelfType(SelfType::own, userPubId, cursor));
}

void ArticleStoreController::handleTableCellEvent(const CellEvent& event) {
    const auto article = itemOf<StoreUpModel_Article>(event);
    switch (event.number) {
    case CellEvent::Selected:
        return openListedArticle(article->newType, article->articleId, article->channelId);
    case ListedItemCell::Star:
        return ZQStoreUpBusiness::toggle(article->deeds);
    case ListedItemCell::Source:
        // Opens nothing for an article that has neither a channel nor one of the columns
        // openSource knows.
        return StoreUpItems::openSource(*article);
    }
}

#include "moc_StoreUpControllers.cpp"
