#pragma once

#include "app/Search/Results/SearchBookCategoryView.h"
#include "app/Search/Results/SearchBookRankView.h"
#include "app/ZQFramework/Controller/SMPXViewController.h"

// The results of the search page: one list with all, and beside it one for each category that the first has
// found. Books have a bar of orders and one of categories above them.
class SearchSwapController : public SMPXViewController {
    Q_OBJECT
    OBSERVED(QString, searchKeyWord, setSearchKeyWord) // setting either of these starts over
    OBSERVED(int, searchType, setSearchType)
    FIELD(int, enterFrom)
    FIELD(int, rankType)
    FIELD(bool, isAsc)
    FIELD(Ref<SearchBookRankView>, bookRankView)
    FIELD(Ref<SearchBookCategoryView>, bookCategoryView)
public:
    void buildData() override;
    void buildUI() override;
    void loadData(const QVariant& = {}) override;
    UIView* navigationBarBackground() override { return nullptr; }

    int numberOfPages() override { return categoryInfoList.size() + 1; }
    Page controllerAtIndex(int index) override;
    bool stopPreLoadingPage() override { return true; }
    Ref<UIScrollView> smp_contentScrollView() override;
    void willScrollToPage(int index) override { bookCategoryView->showSelection(index); }
    void didScrollToPage(int index) override { bookCategoryView->showSelection(index); }

private:
    void configHeaderWithCategoryList(const SearchCategoryList& categories);
    void showBars(bool showsRank, bool showsCategories);
    void selectRank(int rank);

    SearchCategoryList categoryInfoList;
};
