#pragma once

#include "app/ZQ50API/Search/SearchRecords.h"
#include "app/ZQFramework/Network/ZQAPI.h"
#include "app/ZQFramework/Network/ZQNetworking.h"

namespace ZQ50API {
// What every search is asked with; `end` is the index behind the last result that is wanted.
QVariantMap searchParameters(const QString& keyword, qint64 start, qint64 end);

// One of "searchMedia", "searchStore", "searchChannel", "searchBar" and "searchDigest".
template <typename Answer>
AsyncTask<Ref<Answer>> searchWithAction(const QString& action, const QVariantMap& parameters) {
    return ZQAPI::get<Answer>(action, parameters);
}
// Several of them in one request; "searchMedia" must be among them.
AsyncTask<Ref<SearchResult>> searchWithActions(const QStringList& actions, const QVariantMap& parameters);

AsyncTask<Ref<ZQNetworkingResult>> fetchHotWords();
AsyncTask<Ref<SearchSugRequest>> fetchSuggestWordsWithKeyWord(const QString& keyword, int type);
}
