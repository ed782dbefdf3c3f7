/*
 * Asks the store for one page of books and publishes rows and categories for observers. A search
 * stops the one before, drops old state on a first page, collects the user's own books where they
 * belong, then sends the request. The answer becomes rows under section names; a failure becomes a
 * notice, an error or the own books alone.
 */
#include "app/Search/Results/BookSearchBusiness.h"

#include "app/Services/Search/SearchKinds.h"
#include "app/Services/Search/SearchRows.h"
#include "app/ZQ50API/Search/SearchActions.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "platform/core/Log.h"

BookSearchBusiness::Search BookSearchBusiness::searchBookInfoList() {
    const QString topic = "books";
    stopAsking(topic);
    // A first page starts clean even if nothing is asked afterwards; a later one keeps the rows,
    // because rowsOf reads their last section.
    if (begin == 0) {
        setSearchResult({});
        setLoadMoreError({});
        setCategoryInfoList({});
    }
    // The task still succeeds here, with a null result that tells callers nothing was asked.
    if (inputStr.isEmpty() || !SearchKind::isOfStoreBooks(searchResultType)) return Search::withValue({});

    const bool showsOwn =
        searchResultType == SearchKind::EBooks && from == SearchEntry::General && begin == 0;
    // Replaced on each request, so later pages don't repeat the own books.
    myBookDataArr = showsOwn ? SearchRows::firstOwnBooks(inputStr) : CellViewModels();
    return ask(ZQ50API::searchWithAction<SearchMediaWrap>("searchMedia", parameters()), topic)
        .continueWith(this, [this](const Search& search) {
            if (search.error()) reportFailure(search.takeError());
            if (!search.succeeded()) return search;
            // rowsOf runs before the setter and so still sees the previous page's rows in
            // searchResult.
            setSearchResult(QVariant::fromValue(rowsOf(*search.result())));
            setCategoryInfoList(search.result()->categories);
            return search;
        });
}

QVariantMap BookSearchBusiness::parameters() const {
    QVariantMap all = ZQ50API::searchParameters(inputStr, begin, end);
    all["enable_f"] = 1;
    all["stype"] = searchResultType == SearchKind::PaperBooks ? "paper" : "media";
    if (searchResultType == SearchKind::VipBooks) all["isMonthly"] = 1;
    if (!categoryId.isEmpty()) all["cat_path"] = categoryId;
    // The direction goes along with a rank; Overall sends neither key.
    if (rankType != SearchRank::Overall) all.insert({{"rankType", rankType}, {"ascOrDesc", int(isAsc)}});
    return all;
}

CellViewModels BookSearchBusiness::rowsOf(const SearchMediaWrap& answer) const {
    const auto books = [this](const auto& records, const QString& firstSection) {
        return SearchRows::books(records, SearchRows::lastSection(searchResult(), firstSection));
    };
    if (searchResultType == SearchKind::VipBooks)
        return books(answer.monthlyMediaList, "VIP") + books(answer.searchMediaPaperList, "电子书");
    if (searchResultType == SearchKind::PaperBooks) SearchRows::markAsPaper(answer.searchMediaPaperList);
    return myBookDataArr + books(answer.searchMediaPaperList, SearchRows::storeSection);
}

void BookSearchBusiness::reportFailure(const Error& error) {
    LogInfo("网络搜索失败 --- >%1", error);
    // A failed later page leaves the rows alone and raises a notice. On a first page the own
    // books, if there are any, are shown in place of the error.
    if (begin != 0)
        ZQHUD::alertWithMessage(error.message);
    else if (myBookDataArr.isEmpty())
        setLoadMoreError(error);
    else
        setSearchResult(QVariant::fromValue(myBookDataArr));
}

#include "moc_BookSearchBusiness.cpp"
