#pragma once

#include "app/ZQ50API/Search/SearchRecords.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCellViewModel.h"
#include "app/ZQFramework/Business/ZQBusiness.h"

// One page of the store's e-books, paper books or VIP books, of one category or all, in some order. The
// user's own books come before the first e-books.
class BookSearchBusiness : public ZQBusiness {
    Q_OBJECT
    FIELD(int, searchResultType) // a SearchKind
    FIELD(qint64, begin)
    FIELD(qint64, end)
    FIELD(QString, categoryId)
    FIELD(int, rankType) // a SearchRank
    FIELD(bool, isAsc)
    FIELD(QString, inputStr)
    FIELD(int, from) // a SearchEntry

    OBSERVED(QVariant, searchResult, setSearchResult) // the rows of the last page
    OBSERVED(Error, loadMoreError, setLoadMoreError)  // of a first page; a later one fails with a notice
    OBSERVED(SearchCategoryList, categoryInfoList, setCategoryInfoList)
public:
    using Search = AsyncTask<Ref<SearchMediaWrap>>;

    Search searchBookInfoList(); // ends at once, without an answer, when there is nothing to ask

private:
    QVariantMap parameters() const;
    CellViewModels rowsOf(const SearchMediaWrap& answer) const;
    void reportFailure(const Error& error);

    CellViewModels myBookDataArr;
};
