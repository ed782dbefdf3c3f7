/*
 * Holds the search field, the rows of words and the results together in one page. Loading hands
 * searchKeyWord to textChanged, so the first rows come about through the same method that takes a
 * text. The results have a view of their own, which is hidden rather than removed, and the table
 * of words beneath it is left alone by that. One SearchBusiness is made along with the page and
 * stays the same for the page's life.
 */
#pragma once

#include "app/Search/Header/ZQBookSearchMaskView.h"
#include "app/Search/Results/SearchSwapController.h"
#include "app/Services/Search/SearchBusiness.h"
#include "app/ZQ50UI/Table/CellEvent.h"
#include "app/ZQ50UI/Table/ZQ50TableViewWithSectionProxy.h"
#include "app/ZQ50UI/Table/ZQTableContentViewController.h"
#include "app/ZQFramework/Route/Scheme.h"

class SearchBookCell;

// sb://Home/SearchController: the field, below it a table of words (the history and hot words, or
// suggestions), and over that the results of the word that was submitted.
class SearchController : public ZQTableContentViewController, public Routable {
    Q_OBJECT
    FIELD(int, enterFrom)              // a SearchEntry
    FIELD(QString, inComingSearchWord) // is searched for at once
    FIELD(int, searchType)             // a SearchKind
    FIELD(QString, searchKeyWord)
    FIELD(Ref<UIView>, resultsView)
public:
    // With this set, the page's layout also reaches under bars that are opaque, not only under
    // translucent ones.
    SearchController() { extendedLayoutIncludesOpaqueBars = true; }

    Schemes schemes() const override;
    void buildData() override;
    void buildUI() override;
    // The argument is ignored: a reload works from searchKeyWord as it stands at that moment.
    void loadData(const QVariant&) override { textChanged(searchKeyWord); }
    void viewWillAppear(bool animated) override;
    void viewWillDisappear(bool animated) override;

private:
    void buildHeader();
    std::optional<int> kindOfEntry() const;
    void selectKind(int kind);
    void textChanged(const QString& text);
    void returnPressed(const QString& text);
    void cancel();

    void comeBackToWords();
    void fetchWords();
    void showWords(const CellViewModels& rows);
    void takeWord(const QString& word);
    void showResults(const QString& word);
    // resultsView is used unchecked here, so it has to be set before the first call.
    void hideResults() { resultsView->setHidden(true); }

    bool isTopmostSearch();
    void handleCellEvent(const CellEvent& event);
    void wordTapped(const QString& word, bool isHotWord);
    void rowTapped(UITableViewCell* cell);
    void openOwnBook(SearchBookCell& cell);

    const Ref<SearchBusiness> searchBusiness = make<SearchBusiness>();
    Ref<ZQBookSearchMaskView> searchView;
    Ref<SearchSwapController> swapController;
    Ref<ZQ50TableViewWithSectionProxy> proxy;
    Subject<CellViewModels> dataSource{this};
};
