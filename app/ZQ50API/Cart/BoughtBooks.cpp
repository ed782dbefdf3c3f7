#include "app/ZQ50API/Cart/BoughtBooks.h"

#include "app/ZQFramework/Network/ZQAPI.h"

AsyncTask<Ref<MyBoughtEBookListRequest>> ZQ50API::loadBoughtEBookListAtBegin(qint64 begin) {
    return ZQAPI::get<MyBoughtEBookListRequest>(
        "getMyBoughtList", {{"fromPaltform", "rd"}, {"start", begin}, {"end", begin + 9}});
}

AsyncTask<Ref<MyBoughtPagerBookListRequest>> ZQ50API::loadBoughtPaperBookListAtBegin(qint64 begin) {
    return ZQAPI::get<MyBoughtPagerBookListRequest>("getOrderList",
                                                    {{"pageIndex", begin + 1}, {"pageSize", "10"}});
}

AsyncTask<Ref<EBookDetailOrderListRequest>>
ZQ50API::loadEBookOrderDetailWithBoughtId(const QString& boughtId) {
    return ZQAPI::get<EBookDetailOrderListRequest>("getMyBoughtDetailList", {{"boughtId", boughtId}});
}

#include "moc_BoughtBooks.cpp"
