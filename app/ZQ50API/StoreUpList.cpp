/*
 * Builds the fields that ask for one page of a collection, and posts them for books. The type is
 * an argument of the builder, which is public, so a list of another type can use the same fields.
 */
#include "app/ZQ50API/StoreUpList.h"

#include "app/ZQ50API/SelfType.h"

QVariantMap ZQ50API::storeUpListFields(const QString& selfType, const QString& type, const QString& pubId,
                                       const QString& storeDateLong, int pageSize) {
    // A null storeDateLong is sent as an empty string, so the field is present either way. The
    // page size goes as text.
    QVariantMap fields{{"selfType", selfType},
                       {"type", type},
                       {"storeDateLong", storeDateLong.isNull() ? "" : storeDateLong},
                       {"pageSize", QString::number(pageSize)}};
    // The owner matters only for somebody else's collection; for other values of selfType a given
    // pubId is dropped.
    if (selfType == SelfType::other) fields["pubId"] = pubId.isNull() ? "" : pubId;
    return fields;
}

AsyncTask<Ref<StoreUpModel_BookRequest>>
ZQ50API::fetchStoreUpBookListWithSelfType(const QString& selfType, const QString& pubId,
                                          const QString& storeDateLong, int pageSize) {
    return ZQAPI::post<StoreUpModel_BookRequest>(
        "zQReaderStoreUpList",
        storeUpListFields(selfType, StoreUpType::media, pubId, storeDateLong, pageSize));
}

#include "moc_StoreUpList.cpp"
