#include "app/ZQ50API/Book/AlsoView.h"

#include "app/ZQ50API/CacheKeys.h"
#include "app/ZQFramework/Network/AskTwice.h"

namespace {
AsyncTask<Ref<GetViewAlsoViewRequest>> recommended(const QVariantMap& parameters, const QString& key) {
    return askTwice(
        [=] { return ZQ50API::getKeyed<GetViewAlsoViewRequest>("recommendBase", parameters, key); });
}
}

AsyncTask<Ref<GetViewAlsoViewRequest>> ZQ50API::getAlsoViewWithMediaId(const QString& mediaId,
                                                                       NSRange range) {
    return recommended(
        {{"mediaId", mediaId}, {"position", 2}, {"start", range.location}, {"end", range.end()}},
        "getViewAlsoView");
}

AsyncTask<Ref<GetViewAlsoViewRequest>> ZQ50API::getGuessulikeWithRange(NSRange range) {
    return recommended({{"position", 3}, {"start", range.location}, {"end", range.end()}}, "getGuessulike");
}

#include "moc_AlsoView.cpp"
