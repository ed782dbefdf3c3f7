#pragma once

#include "app/Search/Results/BookSearchBusiness.h"
#include "app/Services/Search/SearchBusiness.h"
#include "app/ZQ50UI/Table/CellEvent.h"
#include "app/ZQ50UI/Table/ZQ50TableViewWithSectionProxy.h"
#include "app/ZQ50UI/Table/ZQTableContentViewController.h"
#include "app/ZQFramework/Route/Scheme.h"

class Deeds;
class ZQEBook;

// sb://Home/MoreSearchResultController: the results of one kind for one word, twenty at a time. It is a page
// of SearchSwapController; for the user's own books it stands alone, below a field of its own.
class MoreSearchResultController : public ZQTableContentViewController, public Routable {
    Q_OBJECT
    FIELD(int, moreSearch) // a SearchKind
    FIELD(QString, searchWord)
    FIELD(int, enterFrom)
    FIELD(QString, categoryCode)
    FIELD(int, bookRankType)
    FIELD(bool, isAsc)

    FIELD(Ref<NSLayoutConstraint>, tableViewTopConstraint)
public:
    MoreSearchResultController() { extendedLayoutIncludesOpaqueBars = true; }

    Schemes schemes() const override;
    void buildData() override;
    void buildUI() override;
    void loadData(const QVariant& cursor) override;
    ZQPromptMetadata promptMetadataForError(int code) override;
    void loadWhatFailed() override;
    void viewWillAppear(bool animated) override;
    void viewWillDisappear(bool animated) override;

    Q_SIGNAL void didSearch(const SearchCategoryList& categories);

private:
    bool standsAlone() const;
    void styleTable();
    void buildSearchField();
    void searchOwnBooks(const QString& text);
    AsyncTask<> searchBooks(qint64 start, qint64 end);
    void showRows(const QVariant& result);
    void showDownloaded(const Ref<ZQEBook>& book);
    void dropDeleted(const Deeds& deleted);
    void handleCellEvent(const CellEvent& event);

    const Ref<SearchBusiness> searchBusiness = make<SearchBusiness>();
    const Ref<BookSearchBusiness> bookSearchBusiness = make<BookSearchBusiness>();
    Ref<ZQ50TableViewWithSectionProxy> proxy;
    Subject<CellViewModels> dataSource{this};
    int loadingPage = 0;
    qint64 deletedRows = 0; // out of the list that is shown: what follows them has moved up
};
