#include "app/ZQ50API/Book/AlsoView.h"

#include "app/ZQ50API/CacheKeys.h"

AsyncTask<Ref<GetViewAlsoViewRequest>> ZQ50API::getAlsoViewWithMediaId(const QString& mediaId,
                                                                       NSRange range) {
    return getKeyed<GetViewAlsoViewRequest>(
        "recommendBase",
        {{"mediaId", mediaId}, {"position", 2}, {"start", range.location}, {"end", range.end()}},
        "getViewAlsoView");
}

AsyncTask<Ref<GetViewAlsoViewRequest>> ZQ50API::getGuessulikeWithRange(NSRange range) {
    return getKeyed<GetViewAlsoViewRequest>(
        "recommendBase", {{"position", 3}, {"start", range.location}, {"end", range.end()}}, "getGuessulike");
}

#include "moc_AlsoView.cpp"
