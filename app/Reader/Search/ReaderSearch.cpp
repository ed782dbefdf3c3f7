#include "app/Reader/Search/ReaderSearch.h"

#include "app/Reader/Content/ZQEpubContentViewController.h"
#include "app/Reader/Search/ZQBookInnerSearchController.h"
#include "app/Reader/Search/ZQSearchResultControlPannel.h"
#include "app/Reader/Shell/ReaderControls.h"
#include "app/Reader/Web/ZQWebViewController.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"

ReaderSearch::ReaderSearch(UIViewController& reader, ZQEpubContentViewController& content,
                           ReaderControls& controls)
    : reader(reader), content(content), controls(controls) {}

ReaderSearch::~ReaderSearch() = default;

void ReaderSearch::searchBtnClicked() {
    closeSearchResultControlPannel();
    if (!innerSearchViewController) makeSearchPage();
    reader.presentViewController(innerSearchViewController, true);
}

void ReaderSearch::makeSearchPage() {
    using Page = ZQBookInnerSearchController;
    innerSearchViewController = make<Page>();
    Page* page = innerSearchViewController.get();
    page->kernel = content.kernel();
    connect(page, &Page::didClickedSearchResultAtIndex, this, &ReaderSearch::showResult);
    connect(page, &Page::didClickedCloseBtn, this, [this] {
        reader.dismissViewController(true);
        dropSearchPage();
    });
    connect(page, &Page::searchWithBaidu, this, [this](const QString& text) { searchWeb("baidu", text); });
    connect(page, &Page::searchWithBing, this, [this](const QString& text) { searchWeb("bing", text); });
}

void ReaderSearch::stopSearch() {
    if (innerSearchViewController) innerSearchViewController->search.stop();
}

// It lives on while it is presented.
void ReaderSearch::dropSearchPage() {
    stopSearch();
    innerSearchViewController->disconnect(this);
    innerSearchViewController = nullptr;
}

void ReaderSearch::searchWeb(const QString& engine, const QString& text) {
    ZQWebViewController::presentSearch(engine, text, *innerSearchViewController, reader);
    dropSearchPage();
}

void ReaderSearch::showResult(int index) {
    reader.dismissViewController(true);
    controls.setHidden(true, true);
    if (!isPannelShown()) content.keepWayBack();
    showSearchResultControlPannel();
    highlinghtSearchResultsAtIndex(index);
}

void ReaderSearch::showResultsOnPage(ZQPageView* view) {
    if (!isPannelShown()) return;
    view->page()->searchResults = innerSearchViewController->search.resultsInPage(*view->page());
    view->refreshSearchResultShowing();
}

bool ReaderSearch::isPannelShown() const {
    return searchResultControlPannel && searchResultControlPannel->superview();
}

void ReaderSearch::showSearchResultControlPannel() {
    constexpr double distanceOfTop = 60; // from the lower edge
    Ref<ZQSearchResultControlPannel>& pannel = searchResultControlPannel;
    if (!pannel) {
        pannel = make<ZQSearchResultControlPannel>();
        pannel->backwardBtn->addTarget(this, &ReaderSearch::gotoPreviosSearchResult,
                                       UIControl::TouchUpInside);
        pannel->forwardBtn->addTarget(this, &ReaderSearch::gotoNextSearchResult, UIControl::TouchUpInside);
        pannel->searchBtn->addTarget(this, &ReaderSearch::searchBtnClicked, UIControl::TouchUpInside);
        pannel->closeBtn->addTarget(this, &ReaderSearch::endSearch, UIControl::TouchUpInside);
    }
    UIView& room = *controls.contentView;
    pannel->setOrigin({(room.width() - pannel->width()) / 2, room.height() - distanceOfTop});
    room.addSubview(pannel);
    didShowPannel(true);
    content.view()->setUserInteractionEnabled(false);
}

void ReaderSearch::closeSearchResultControlPannel() {
    if (!isPannelShown()) return;
    searchResultControlPannel->removeFromSuperview();
    didShowPannel(false);
    content.view()->setUserInteractionEnabled(true);
    setCurrentIndex(-1);
    content.cancelHighlightSearchResult();
}

void ReaderSearch::endSearch() {
    stopSearch();
    closeSearchResultControlPannel();
}

bool ReaderSearch::closesPannelWithTouchOn(const QObject* view) {
    if (!isPannelShown()) return false;
    if (view != searchResultControlPannel->contentView()) endSearch();
    return true;
}

void ReaderSearch::gotoPreviosSearchResult() {
    if (curShowingSearchResultIndex > 0)
        return highlinghtSearchResultsAtIndex(curShowingSearchResultIndex - 1);
    ZQHUD::alertWithMessage("已是第一条搜索结果", reader.view());
}

void ReaderSearch::gotoNextSearchResult() {
    const int next = curShowingSearchResultIndex + 1;
    if (next < innerSearchViewController->search.results().size())
        return highlinghtSearchResultsAtIndex(next);
    ZQHUD::alertWithMessage("已是最后一条搜索结果", reader.view());
}

void ReaderSearch::highlinghtSearchResultsAtIndex(int index) {
    if (index == curShowingSearchResultIndex) return;
    setCurrentIndex(index);
    content.loadSearchResultsForCurPageViews(); // more may have come meanwhile
    content.highlightSearchResult(*innerSearchViewController->search.results()[index]);
}

void ReaderSearch::setCurrentIndex(int index) {
    const BookSearch::Results& results = innerSearchViewController->search.results();
    if (const auto former = results.value(curShowingSearchResultIndex)) former->highlighted = false;
    if (const auto current = results.value(index)) current->highlighted = true;
    curShowingSearchResultIndex = index;
}
