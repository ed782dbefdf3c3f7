/*
 * Shows the results for one word and one kind as pages: the first without a category, then one for
 * each category, below a bar of orders and a bar of categories. A new word or kind reloads them
 * from the first page. That page reports the categories of its results, from which the number of
 * pages and the category bar are made. The order is kept here and copied into each page when it is
 * made, so a new order needs a reload.
 */
#include "app/Search/Results/SearchSwapController.h"

#include "app/Search/Notifications.h"
#include "app/Search/Results/MoreSearchResultController.h"
#include "app/Services/Search/SearchKinds.h"
#include "platform/core/Classes.h"
#include "platform/core/Log.h"
#include "platform/core/NotificationCenter.h"
#include "platform/ui/components/Collapsible.h"

REGISTER_CLASS(SearchSwapController)

void SearchSwapController::buildData() {
    SMPXViewController::buildData();
    connect(this, &SearchSwapController::searchKeyWordChanged, this, [this] { loadData(); });
    connect(this, &SearchSwapController::searchTypeChanged, this, [this] {
        // numberOfPages counts this list, so it must be empty before the reload: the categories of
        // the former kind would otherwise still have pages.
        categoryInfoList.clear();
        showBars(false, false);
        loadData();
    });
    NotificationCenter::shared().addObserver(this, SearchPageShouldRefreshNotification,
                                             [this](const Notification&) { loadData(); });
}

void SearchSwapController::buildUI() {
    SMPXViewController::buildUI();
    noCareAD = true;
    showBars(false, false);
    bookRankView->setRankInfoList(
        {{{"综合排序"}, {"销量优先"}, {"价格排序", SearchBookRankItemView::TwoWay}, {"时间排序"}}});
    bookRankView->selectRankTypeBlock = [this](int rank) { selectRank(rank); };
    connect(bookCategoryView.get(), &SearchBookCategoryView::selectedSegmentIndexChanged, this, [this] {
        const int index = bookCategoryView->selectedSegmentIndex();
        // The signal comes on every set, also when the bar is rebuilt, and is passed on only if
        // the page really differs. The way back, from page to bar, uses showSelection, which emits
        // nothing, so the two don't chase each other.
        if (index != current()) setCurrent(index, true);
    });
}

void SearchSwapController::loadData(const QVariant&) {
    reloadData();
    setCurrent(0, false);
    bookCategoryView->showSelection(0);
}

// The pages

Ref<UIScrollView> SearchSwapController::smp_contentScrollView() {
    const auto pages = make<UIScrollView>();
    pages->setDelaysContentTouches(true);
    return pages;
}

SMPXViewController::Page SearchSwapController::controllerAtIndex(int index) {
    LogVerbose("MoreSearchResultController index is %1", index);
    const auto page = make<MoreSearchResultController>();
    page->moreSearch = searchType();
    // An empty QString is not null, so the page can tell that it was given a word even when there
    // is none yet.
    page->searchWord = searchKeyWord().isNull() ? "" : searchKeyWord();
    page->enterFrom = enterFrom;
    page->bookRankType = rankType;
    page->isAsc = isAsc;
    // Page 0 is the one for all categories, so page 1 belongs to entry 0 of the list. Only page 0
    // is listened to: a page of one category must not redefine the bar.
    if (index > 0)
        page->categoryCode = categoryInfoList[index - 1]->code;
    else
        connect(page.get(), &MoreSearchResultController::didSearch, this,
                &SearchSwapController::configHeaderWithCategoryList);
    return page;
}

// The bars

void SearchSwapController::configHeaderWithCategoryList(const SearchCategoryList& categories) {
    const auto codeOf = [](const Ref<SearchCategories>& category) { return category->code; };
    // The bar has one item more than the list, for all categories. The count matters after a
    // change of kind: the list is empty then while the bar may still hold four items, and an empty
    // result would otherwise pass for shown.
    const bool areShown = std::ranges::equal(categories, categoryInfoList, {}, codeOf, codeOf) &&
                          bookCategoryView->count() == categories.size() + 1;
    if (!areShown) recyclePageAroundPage(-1); // all but the first, which were made for other categories
    categoryInfoList = categories;
    view()->setNeedsLayout(); // which counts the pages

    const bool isOfBooks = SearchKind::isOfStoreBooks(searchType());
    // VipBooks never get the bar of orders, but the category bar depends on isOfStoreBooks alone.
    showBars(isOfBooks && searchType() != SearchKind::VipBooks, isOfBooks);
    if (areShown) return; // as when the first page goes on: the user stays where he is
    const auto all = make<SearchCategories>();
    all->name = "全部";
    all->code = "";
    // This selects item 0 and emits, which also brings the pages back to the first if another was
    // showing.
    bookCategoryView->configCategoryItemForCategoryList(SearchCategoryList{all} + categories);
}

void SearchSwapController::showBars(bool showsRank, bool showsCategories) {
    setCollapsed(bookRankView.get(), !showsRank);
    setCollapsed(bookCategoryView.get(), !showsCategories);
}

void SearchSwapController::selectRank(int rank) {
    // Only the price can be turned round by a further tap; a repeated tap on another order would
    // load the same again.
    if (rank == rankType && rank != SearchRank::Price) return;
    // Coming from another order, the price starts descending; the next tap makes it ascending, the
    // one after descending again. This keeps step with the arrow of the item, which goes Down, Up,
    // Down.
    isAsc = rank == rankType && !isAsc;
    rankType = rank;
    // Read before the reload, so that the user stays on the category he was looking at.
    const int shown = current();
    reloadData();
    setCurrent(shown);
}

#include "moc_SearchSwapController.cpp"
