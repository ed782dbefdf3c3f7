/*
 * Builds the store's front: two bar buttons, the row of titles and one web page for each tab.
 * loadData hands the loaded list to showTabs, which fills the titles, rebuilds the pages and shows
 * the first. Later scrolls and taps on a title end in showTab, which creates the page if needed
 * and starts its loading. The page count, the addresses and the kind of search all come from the
 * tabs field, so it is set before anything is rebuilt.
 */
#include "app/BookStore/Front/StoreFrontController.h"

#include "app/Links/OrderPages.h"
#include "app/Links/SearchPage.h"
#include "app/Services/Purchases/Cart/CartObserverBusiness.h"
#include "app/Shared/Web/ZQ50InteractiveWebViewController.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQ50UI/Widgets/ZQBadgeBarButtonItem.h"
#include "app/ZQFramework/Category/NSAttributedString/NSTextAttributes.h"
#include "app/ZQFramework/Category/UIBarButtonItemFactory.h"
#include "app/ZQFramework/Category/UIView/GestureSignal.h"
#include "platform/core/Classes.h"
#include "platform/ui/Look.h"

REGISTER_CLASS(StoreFrontController)

namespace {
QVariantMap titleIn(const QColor& color) {
    return NSTextAttributes::builder().font(UIFont::systemFontOfSize(15)).textColor(color).attributes;
}
}

void StoreFrontController::buildData() {
    business = store;
    SMPXViewController::buildData();
}

void StoreFrontController::buildUI() {
    SMPXViewController::buildUI();
    titles->titleTextAttributes = titleIn(Look::text());
    titles->selectedTitleTextAttributes = titleIn(Look::accent());
    buildBarButtons();
    loadData({});
}

void StoreFrontController::buildBarButtons() {
    const auto search = itemWithImageName("search");
    search->view()->accessibilityLabel = "搜索";
    search->setTarget(this, [this](UIBarButtonItem*) {
        // The button works before the tabs have loaded: value() then gives a default StoreTab with
        // searchType 0, where an index into the empty list would fail.
        openSearchPage({.from = SearchEntry::WithKind, .kind = tabs.value(current()).searchType});
    });
    navigationItem()->setLeftBarButtonItem(search);

    const auto cart = ZQBadgeBarButtonItem::itemWithImage(UIImage::imageNamed("cart_left"),
                                                          CartObserverBusiness::observer().badgeSignal());
    cart->view()->accessibilityLabel = "购物车";
    tapGestureSignal(cart->view().get()).subscribe(this, [](auto) { openCartPage(); });
    navigationItem()->setRightBarButtonItem(cart);
}

void StoreFrontController::loadData(const QVariant&) {
    showLoadingWhile(this, store->loadTabs()).then(this, [this](const QList<StoreTab>& all) {
        showTabs(all);
    });
}

// The list holds at least one tab, because loadTabs turns an empty one into an error, so
// showTab(0) has a page to show.
void StoreFrontController::showTabs(const QList<StoreTab>& all) {
    tabs = all;
    QStringList names;
    for (const StoreTab& tab : all)
        names << tab.title;
    titles->setSectionTitles(names);
    titles->setHidden(false);
    // The titles have just been unhidden, so the layout is brought up to date before the pages are
    // rebuilt.
    view()->layoutIfNeeded();
    reloadData();
    showTab(0);
}

StoreFrontController::Page StoreFrontController::controllerAtIndex(int index) {
    const auto page = make<ZQ50InteractiveWebViewController>();
    page->pageURL = tabs[index].page;
    page->pageTitle = tabs[index].title;
    // Creating the page is kept apart from loading it, which showTab starts.
    page->delayLoad = true;
    page->dataCache = dataCache;
    return page;
}

void StoreFrontController::showTab(int index) {
    auto* page = qobject_cast<ZQ50InteractiveWebViewController*>(createPageIfNotExist(index));
    if (!page) return;
    titles->setSelectedSegmentIndex(index, true);
    // One move can lead here more than once, from titleTapped and from both scroll hooks, so
    // startLoading must bear being repeated.
    page->startLoading();
}

void StoreFrontController::titleTapped() {
    const int index = titles->selectedSegmentIndex();
    setCurrent(index, true);
    showTab(index);
}

#include "moc_StoreFrontController.cpp"
