/*
 * Runs the searches of the search pages and publishes what they find. The overall search builds a
 * short section for each kind of result, while the others fetch one kind page by page. Requests
 * share one topic, so a search that needs no server can stop one that is still out before it
 * publishes its own list. Some searches publish rows ready for display, others the records
 * themselves. Those that load pages also report an error for loading more and end by calling the
 * page's completion.
 */
#include "app/Services/Search/SearchBusiness.h"

#include "app/Common/UserInfo.h"
#include "app/Services/Library/Cloud/ZQCloudBooksManager.h"
#include "app/Services/Search/SearchKinds.h"
#include "app/Services/Search/SearchRows.h"
#include "app/ZQ50API/Search/SearchActions.h"
#include "app/ZQ50API/SelfType.h"
#include "platform/core/Log.h"

namespace {
const QString searchTopic = "search";
const QString bookSection = "相关书籍", channelSection = "相关频道", barSection = "相关吧",
              articleSection = "相关文章";
constexpr double measuredHeight = ZQ50TableViewCellViewModel::unknownHeight;
constexpr double smallBookHeight = 80, smallRowHeight = 65;

// The extra row takes its section from the first one, so an empty list stays empty whatever the
// total says. A total equal to the preview adds nothing; one more does.
template <typename Record>
CellViewModels withRowForMore(CellViewModels rows, qint64 totalCount) {
    if (!rows.isEmpty() && totalCount > SearchRows::preview)
        rows << SearchRows::more<Record>(rows.first()->sectionIdentifier);
    return rows;
}

// Only books are cut to the preview here; the other sections keep the rows that came. The cut
// comes before the extra row is added, or that row would be cut off too.
CellViewModels sectionOf(const Ref<SearchMediaWrap>& found) {
    const CellViewModels rows = SearchRows::books(found->searchMediaPaperList, bookSection, smallBookHeight);
    if (found->totalCount <= SearchRows::preview) return rows;
    return withRowForMore<SearchMediaPaperList>(rows.mid(0, SearchRows::preview), found->totalCount);
}

CellViewModels sectionOf(const Ref<SearchChannelWrap>& found) {
    if (!found) return {};
    return withRowForMore<SearchChannelList>(
        SearchRows::rows("SearchChannelBarCell", found->searchChannelList, smallRowHeight, channelSection),
        found->totalCount);
}

CellViewModels sectionOf(const Ref<SearchBarWrap>& found) {
    if (!found) return {};
    return withRowForMore<SearchBarList>(
        SearchRows::rows("SearchChannelBarCell", found->searchBarList, smallRowHeight, barSection),
        found->totalCount);
}

CellViewModels sectionOf(const Ref<SearchDigestListWrap>& found) {
    if (!found) return {};
    return withRowForMore<SearchDigestList>(
        SearchRows::articles(found->searchDigestList, articleSection, measuredHeight), found->totalCount);
}

// A search begun from the channels shows them before the books. Bars and articles follow in either
// case.
CellViewModels sectionsOf(const SearchResult& found, int from) {
    const CellViewModels books = sectionOf(found.searchMediaWrap);
    const CellViewModels channels = sectionOf(found.searchChannelWrap);
    return (from == SearchEntry::Channels ? channels + books : books + channels) +
           sectionOf(found.searchBarWrap) + sectionOf(found.searchDigestWrap);
}
}

AsyncTask<> SearchBusiness::searchWithString(const QString& keyword, qint64 start, qint64 end, int from) {
    // An empty keyword ends here without publishing, so the rows already shown stay.
    if (keyword.isEmpty()) return AsyncTask<>::withValue({});
    // The user's own books are found before the request goes out, so they can be shown even if it
    // fails.
    const CellViewModels own =
        from == SearchEntry::General ? SearchRows::firstOwnBooks(keyword, smallBookHeight) : CellViewModels();
    const auto request =
        ZQ50API::searchWithActions({"searchBar", "searchChannel", "searchMedia", "searchDigest"},
                                   ZQ50API::searchParameters(keyword, start, end));
    return ask(request, searchTopic).continueWith(this, [=, this](const auto& search) {
        if (search.succeeded()) publish(own + sectionsOf(*search.result(), from));
        if (!search.error()) return;
        LogInfo("网络搜索失败 --- >%1", search.takeError());
        // Without a network the own books are still a result; for other sources this list is empty
        // and clears the page.
        publish(own);
    });
}

AsyncTask<> SearchBusiness::searchBookWithString(const QString& keyword, qint64 start, qint64 end, int from,
                                                 const QString& bookType) {
    // Stopped even for an empty keyword, or a late answer could fill the list that is emptied
    // next.
    stopAsking(searchTopic);
    if (keyword.isEmpty()) {
        publish(CellViewModels());
        return AsyncTask<>::withValue({});
    }
    const bool isPaper = bookType == "paper";
    // Own books head the first page only; on later pages they would appear again. Paper books
    // never have them.
    const bool showsOwn = start == 0 && from == SearchEntry::General && !isPaper;
    const CellViewModels own = showsOwn ? SearchRows::firstOwnBooks(keyword) : CellViewModels();
    // From 0 with own books, the store's rows get their own section to set them apart; from 0
    // without any, they need none. From 20, the section is taken from the rows already published,
    // so the new page continues it.
    const QString section = start != 0 ? SearchRows::lastSection(searchResult(), SearchRows::storeSection)
                            : own.isEmpty() ? QString()
                                            : SearchRows::storeSection;
    QVariantMap parameters = ZQ50API::searchParameters(keyword, start, end);
    parameters["stype"] = bookType;
    return ask(ZQ50API::searchWithActions({"searchMedia"}, parameters), searchTopic)
        .continueWith(this, [=, this](const auto& search) {
            if (search.isCancelled()) return;
            if (search.error()) {
                LogInfo("网络搜索失败 --- >%1", search.error());
                // A search begun with a word reports the failure as an error of loading; the
                // others fall back to the own books, if there are any.
                return from == SearchEntry::WithWord ? setLoadMoreError(search.takeError()) : publish(own);
            }
            const auto books = search.result()->searchMediaWrap->searchMediaPaperList;
            // Has to come before the rows are built from these records.
            if (isPaper) SearchRows::markAsPaper(books);
            publish(own + SearchRows::books(books, section));
        });
}

// From any source but the general one the list is simply emptied, even with a keyword.
void SearchBusiness::searchLocalBookWithString(const QString& keyword, int from) {
    stopAsking(searchTopic);
    const bool searches = !keyword.isEmpty() && from == SearchEntry::General;
    publish(searches ? SearchRows::ownBooks(keyword) : CellViewModels());
}

AsyncTask<> SearchBusiness::searchMoreWithString(const QString& keyword, qint64 start, qint64 end,
                                                 ResultType type) {
    setLoadMoreError({});
    // Own books need no server, and an empty keyword clears the list whatever the type. The
    // completion runs only if there was something to search for.
    if (keyword.isEmpty() || type == OwnBooks) {
        searchLocalBookWithString(keyword, SearchEntry::General);
        if (!keyword.isEmpty()) finish();
        return AsyncTask<>::withValue({});
    }
    return askForRows(ZQ50API::searchParameters(keyword, start, end), type)
        .continueWith(this, [this](const AsyncTask<CellViewModels>& search) {
            // A cancelled search leaves list and error alone and doesn't call the completion,
            // since a newer search may already own them.
            if (search.isCancelled()) return;
            if (search.error()) {
                LogInfo("搜索更多失败 --- >%1", search.error());
                setLoadMoreError(search.takeError());
            } else
                publish(search.result());
            finish();
        });
}

// Each kind has its own answer type; turning it into rows here gives the caller a single type of
// task to handle. Failure and cancelling are left to the caller.
AsyncTask<CellViewModels> SearchBusiness::askForRows(const QVariantMap& parameters, ResultType type) {
    using ZQ50API::searchWithAction;
    switch (type) {
    case Channels:
        return ask(searchWithAction<SearchChannelWrap>("searchChannel", parameters), searchTopic)
            .then(this, [](const Ref<SearchChannelWrap>& found) {
                return SearchRows::rows("SearchChannelCell", found->searchChannelList, measuredHeight,
                                        channelSection);
            });
    case Bars:
        return ask(searchWithAction<SearchBarWrap>("searchBar", parameters), searchTopic)
            .then(this, [](const Ref<SearchBarWrap>& found) {
                return SearchRows::rows("SearchBarCell", found->searchBarList, 90, barSection);
            });
    case Articles:
        return ask(searchWithAction<SearchDigestListWrap>("searchDigest", parameters), searchTopic)
            .then(this, [](const Ref<SearchDigestListWrap>& found) {
                return SearchRows::articles(found->searchDigestList, articleSection, 100);
            });
    // Books are the default, and the only kind here that also sets the total count.
    default:
        return ask(searchWithAction<SearchMediaWrap>("searchMedia", parameters), searchTopic)
            .then(this, [this](const Ref<SearchMediaWrap>& found) {
                setTotalCount(found->totalCount);
                return SearchRows::books(found->searchMediaPaperList, bookSection);
            });
    }
}

void SearchBusiness::searchCloudWithString(const QString& keyword, qint64 start, qint64 end) {
    stopAsking(searchTopic);
    setLoadMoreError({});
    ZQCloudBooksManager& shelf = ZQCloudBooksManager::sharedManager();
    // With no keyword the whole shelf is listed, so it is loaded afresh first; a keyword searches
    // what the shelf already holds.
    if (keyword.isEmpty()) shelf.loadDataFormDatabase();
    const ZQCloudBooks books = keyword.isEmpty() ? shelf.cloudBooks() : shelf.searchWithKeyword(keyword);
    setTotalCount(books.size());
    // The total above counts all matches, while only a page is published: 10 to 30 gives 20 books
    // from place 10. The lower bound matters, because mid takes a negative length as everything to
    // the end.
    publish(books.mid(start, std::max<qint64>(end - start, 0)));
    finish();
}

AsyncTask<> SearchBusiness::searchStoreWithString(const QString& keyword, qint64 start, qint64 end) {
    setLoadMoreError({});
    const QVariantMap parameters = ZQ50API::searchParameters(keyword, start, end);
    return ask(ZQ50API::searchWithAction<SearchMediaWrap>("searchStore", parameters), searchTopic)
        .continueWith(this, [this](const AsyncTask<Ref<SearchMediaWrap>>& search) {
            if (search.isCancelled()) return;
            // On failure an empty record stands in, so count, list and completion are handled in
            // one way. The error set below tells a failure from a search that found nothing.
            const auto found = search.succeeded() ? search.result() : make<SearchMediaWrap>();
            setLoadMoreError(search.takeError());
            setTotalCount(found->totalCount);
            publish(found->searchMediaPaperList);
            finish();
        });
}

// Pages are asked for by date instead of by position: the caller passes the date of the last book
// it has.
AsyncTask<> SearchBusiness::searchAllStoreWithoutKeywordsWithLastStoreDateStr(const QString& date) {
    setLoadMoreError({});
    const QString pubId = UserInfo::sharedInstance().userPubId;
    return ask(ZQ50API::fetchStoreUpBookListWithSelfType(SelfType::own, pubId, date, 10), searchTopic)
        .continueWith(this, [this](const Listing& listing) {
            if (listing.isCancelled()) return;
            const auto found = listing.succeeded() ? listing.result() : make<StoreUpModel_BookRequest>();
            setLoadMoreError(listing.takeError());
            setTotalCount(found->totalCount);
            publish(found->storeUpList);
            // The only search that hands its listing to the completion; the others call it with
            // none.
            finish(listing);
        });
}

// Runs after the results are published, so the completion can already read them. A page that has
// set no completion is passed over.
void SearchBusiness::finish(const std::optional<Listing>& listing) {
    if (const auto completion = complete) completion(listing); // a copy: it may set the next one
}

#include "moc_SearchBusiness.cpp"
