#include "app/ZQ50API/Book/Catalogs.h"

#include "app/ZQ50API/CacheKeys.h"

AsyncTask<Ref<GetPubEbookCatalogRequest>> ZQ50API::getPubEbookCatalogWithMediaID(const QString& mediaID) {
    return getKeyed<GetPubEbookCatalogRequest>("getPublishedContents", {{"mediaId", mediaID}});
}

AsyncTask<Ref<GetYCEbookCatalogRequest>> ZQ50API::getYCEbookCatalogWithMediaID(const QString& mediaID,
                                                                               NSRange range) {
    return getKeyed<GetYCEbookCatalogRequest>(
        "getAllChapterByMediaId", {{"mediaId", mediaID}, {"start", range.location}, {"end", range.end()}});
}

#include "moc_Catalogs.cpp"
