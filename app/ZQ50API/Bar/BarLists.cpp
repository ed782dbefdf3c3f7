/*
 * Fetches lists of bars: those of a module, those with a name like a given one, and the user's
 * own.
 */
#include "app/ZQ50API/Bar/BarLists.h"

#include "app/ZQFramework/Network/ZQAPI.h"

AsyncTask<Ref<BarListMoreModelWrap>> ZQ50API::fetchMoreBarList(qint64 moduleId, int pageNo) {
    return ZQAPI::get<BarListMoreModelWrap>("moreBarList", {{"barModuleId", moduleId}, {"pageNo", pageNo}});
}

AsyncTask<Ref<CreatBarStatus>> ZQ50API::fetchBookBarListWhenCreateBar(const QString& barName) {
    return ZQAPI::get<CreatBarStatus>("queryBarList", {{"barName", barName}});
}

AsyncTask<Ref<MyBarListRequest>> ZQ50API::loadMyBarListWithBarType(int barType, int pageIndex) {
    // The third argument picks the overload below, so this doesn't call itself; index 0 becomes
    // page 1.
    return loadMyBarListWithBarType(barType, pageIndex + 1, {});
}

AsyncTask<Ref<MyBarListRequest>> ZQ50API::loadMyBarListWithBarType(int barType, int pageNo,
                                                                   const QString& barName) {
    // The barName key is there even when the name is null, as from the overload above.
    return ZQAPI::get<MyBarListRequest>("myBarList",
                                        {{"type", barType}, {"pageNo", pageNo}, {"barName", barName}});
}

#include "moc_BarLists.cpp"
