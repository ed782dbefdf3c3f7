/*
 * Builds search parameters and sends several searches as one batch; hot words and suggestions have
 * requests of their own.
 */
#include "app/ZQ50API/Search/SearchActions.h"

#include <QJsonDocument>

// A null keyword becomes an empty string. Results 20 to 39 need start 20 and end 40.
QVariantMap ZQ50API::searchParameters(const QString& keyword, qint64 start, qint64 end) {
    return {{"keyword", keyword.isNull() ? "" : keyword}, {"start", start}, {"end", end}};
}

AsyncTask<Ref<SearchResult>> ZQ50API::searchWithActions(const QStringList& actions,
                                                        const QVariantMap& parameters) {
    // Each action gets the same parameters, so one keyword and one range apply to them all.
    QVariantList entries;
    for (const QString& action : actions)
        entries << QVariantMap{{"action", action}, {"params", parameters}};
    const QByteArray batch = QJsonDocument::fromVariant(QVariantMap{{"noDependActions", entries}}).toJson();
    return ZQAPI::get<SearchResult>("multiAction", {{"field", QString::fromUtf8(batch)}});
}

AsyncTask<Ref<ZQNetworkingResult>> ZQ50API::fetchHotWords() {
    return ZQNetworking::dataWithParam(ZQNetworkParam::paramForAPI("block", {{"code", "search_hotwords"}}));
}

AsyncTask<Ref<SearchSugRequest>> ZQ50API::fetchSuggestWordsWithKeyWord(const QString& keyword, int type) {
    return ZQAPI::get<SearchSugRequest>("searchSug", {{"keyword", keyword}, {"type", type}});
}
