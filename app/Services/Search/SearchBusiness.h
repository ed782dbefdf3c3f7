#pragma once

#include "app/ZQ50API/Search/SearchRecords.h"
#include "app/ZQ50API/StoreUpList.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCellViewModel.h"
#include "app/ZQFramework/Business/ZQBusiness.h"

// The words that lead to a search, and the searches but those of the store's sorted lists
// (BookSearchBusiness). A newer search takes the place of one that is under way, and so do newer words.
class SearchBusiness : public ZQBusiness {
    Q_OBJECT
    OBSERVED(CellViewModels, hotWords, setHotWords) // the history's rows come first
    OBSERVED(CellViewModels, sugsArray, setSugsArray)
    OBSERVED(QVariant, searchResult, setSearchResult) // of the last page: rows, or a list of records
    OBSERVED(Error, loadMoreError, setLoadMoreError)
    OBSERVED(quint64, totalCount, setTotalCount)
public:
    enum ResultType { Books, Channels, Bars, Articles, OwnBooks };
    using Listing = AsyncTask<Ref<StoreUpModel_BookRequest>>;

    // Words. Hot words that can't be had are the error, unless there is a history to show.
    void fetchHotWords();
    void fetchSuggestWordsWithKeyWord(const QString& keyword, int searchType);
    static CellViewModels fetchLocalSearchRecord();
    static int convertSearchTypeToServerTypeIndex(int searchType);

    // These publish rows. `from` is a SearchEntry.
    AsyncTask<> searchWithString(const QString& keyword, qint64 start, qint64 end, int from); // all kinds
    AsyncTask<> searchBookWithString(const QString& keyword, qint64 start, qint64 end, int from,
                                     const QString& bookType); // "media" or "paper"
    void searchLocalBookWithString(const QString& keyword, int from);

    // The following call this when they end, however that is; only the last one with its request.
    std::function<void(const std::optional<Listing>&)> complete;

    AsyncTask<> searchMoreWithString(const QString& keyword, qint64 start, qint64 end,
                                     ResultType type);                            // rows
    void searchCloudWithString(const QString& keyword, qint64 start, qint64 end); // ZQCloudBook
    AsyncTask<> searchStoreWithString(const QString& keyword, qint64 start,
                                      qint64 end); // SearchMediaPaperList
    AsyncTask<> searchAllStoreWithoutKeywordsWithLastStoreDateStr(const QString& date); // StoreUpModel_Book

private:
    void handleHotWordArray(const QStringList& words, const CellViewModels& localRecord);
    AsyncTask<CellViewModels> askForRows(const QVariantMap& parameters, ResultType type);
    void finish(const std::optional<Listing>& listing = {});

    template <typename Item>
    void publish(const QList<Item>& items) {
        setSearchResult(QVariant::fromValue(items));
    }
};
