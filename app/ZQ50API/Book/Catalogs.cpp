#include "app/ZQ50API/Book/Catalogs.h"

#include "app/ZQ50API/Uncancelled.h"

AsyncTask<Ref<GetPubEbookCatalogRequest>> ZQ50API::getPubEbookCatalogWithMediaID(const QString& mediaID) {
    return getUncancelled<GetPubEbookCatalogRequest>("getPublishedContents", {{"mediaId", mediaID}});
}

AsyncTask<Ref<GetYCEbookCatalogRequest>> ZQ50API::getYCEbookCatalogWithMediaID(const QString& mediaID,
                                                                               NSRange range) {
    return getUncancelled<GetYCEbookCatalogRequest>(
        "getAllChapterByMediaId", {{"mediaId", mediaID}, {"start", range.location}, {"end", range.end()}});
}

#include "moc_Catalogs.cpp"
