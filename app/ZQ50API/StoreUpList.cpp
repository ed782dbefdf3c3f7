#include "app/ZQ50API/StoreUpList.h"

#include "app/ZQ50API/StoreUp.h"
#include "app/ZQFramework/Network/ZQAPI.h"

AsyncTask<Ref<StoreUpModel_BookRequest>>
ZQ50API::fetchStoreUpBookListWithSelfType(const QString& selfType, const QString& pubId,
                                          const QString& storeDateLong, int pageSize) {
    QVariantMap fields{{"selfType", selfType},
                       {"type", StoreUpType::media},
                       {"storeDateLong", storeDateLong.isNull() ? "" : storeDateLong},
                       {"pageSize", QString::number(pageSize)}};
    if (selfType.toInt() == 1) fields["pubId"] = pubId.isNull() ? "" : pubId;
    return ZQAPI::post<StoreUpModel_BookRequest>("zQReaderStoreUpList", fields);
}

#include "moc_StoreUpList.cpp"
