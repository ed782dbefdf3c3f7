#pragma once

#include "platform/core/Object.h"

#include <functional>

class ReaderControls;
class UIViewController;
class ZQBookInnerSearchController;
class ZQEpubContentViewController;
class ZQPageView;
class ZQSearchResultControlPannel;

// The reader's side of a search: it keeps the search page, shows a hit in the book, and steps to the others.
class ReaderSearch : public Object {
public:
    ReaderSearch(UIViewController& reader, ZQEpubContentViewController& content, ReaderControls& controls);
    ~ReaderSearch() override;

    void searchBtnClicked();
    bool isPannelShown() const; // with which one steps through the hits
    void showResultsOnPage(ZQPageView* view);
    // A touch beside the panel ends the search, and means nothing else.
    bool closesPannelWithTouchOn(const QObject* view);
    void stopSearch();

    std::function<void(bool isShown)> didShowPannel = [](bool) {};

private:
    void makeSearchPage();
    void dropSearchPage();
    void searchWeb(const QString& engine, const QString& text);
    void showResult(int index);
    void showSearchResultControlPannel();
    void closeSearchResultControlPannel();
    void endSearch();
    void gotoPreviosSearchResult();
    void gotoNextSearchResult();
    void highlinghtSearchResultsAtIndex(int index);
    void setCurrentIndex(int index);

    UIViewController& reader;
    ZQEpubContentViewController& content;
    ReaderControls& controls;
    Ref<ZQBookInnerSearchController> innerSearchViewController;
    Ref<ZQSearchResultControlPannel> searchResultControlPannel;
    int curShowingSearchResultIndex = -1;
};
