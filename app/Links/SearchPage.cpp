/*
 * Opens the search page, passing a word unless it is null and a kind only for
 * SearchEntry::WithKind.
 */
#include "app/Links/SearchPage.h"

#include "app/ZQFramework/Route/ZQRoute.h"

void openSearchPage(const SearchLink& search) {
    QVariantMap page{{"enterFrom", search.from}};
    if (!search.word.isNull()) page["inComingSearchWord"] = search.word;
    if (search.from == SearchEntry::WithKind) page["searchType"] = search.kind;
    ZQRoute::route().pushViewWithURL("sb://Home/SearchController", page);
}
