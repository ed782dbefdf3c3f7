/*
 * Fetches a user's collected posts and articles page by page and gathers an article's pictures.
 * Both lists come from the same server action and differ in the type that is sent and in the class
 * that parses the answer.
 */
#include "app/ZQ50API/People/Collections.h"

QStringList StoreUpModel_Article::imagePathList() const {
    // The article's own picture comes first, then the thumbnails in their order.
    QStringList pictures = QStringList{pic1Path} + thumbnails();
    // Removes empty paths as well as null ones, since Qt treats the two as equal in comparisons.
    pictures.removeAll(QString());
    return pictures;
}

AsyncTask<Ref<StoreUpModel_PostRequest>>
ZQ50API::fetchStoreUpPostListWithSelfType(const QString& selfType, const QString& pubId,
                                          const QString& storeDateLong, int pageSize) {
    return ZQAPI::post<StoreUpModel_PostRequest>(
        "zQReaderStoreUpList",
        storeUpListFields(selfType, StoreUpType::post, pubId, storeDateLong, pageSize));
}

AsyncTask<Ref<StoreUpModel_ArticleRequest>>
ZQ50API::fetchStoreUpArticleListWithSelfType(const QString& selfType, const QString& pubId,
                                             const QString& storeDateLong, int pageSize) {
    return ZQAPI::post<StoreUpModel_ArticleRequest>(
        "zQReaderStoreUpList",
        storeUpListFields(selfType, StoreUpType::article, pubId, storeDateLong, pageSize));
}

#include "moc_Collections.cpp"
