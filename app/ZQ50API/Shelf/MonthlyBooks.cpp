/*
 * Lists the books taken from the monthly channel, returns them and asks for the channel hall's id.
 * The list can be had as records or as raw JSON text, and such text can be turned into the same
 * records later without a request.
 */
#include "app/ZQ50API/Shelf/MonthlyBooks.h"

namespace {
// Shared by both list requests, so that the text and the records cover pages of equal size.
constexpr int monthlyPageSize = 300;
}

AsyncTask<ZQ50API::MonthlyBooks>
ZQ50API::loadGetUserChannelBookListWithProductIds(const QString& productIds) {
    return ZQAPI::get<MonthlyPaymentBorrowedBookRequest>(
        "getUserChannelBookList",
        ZQNetworkParam::onlyGiven({{"productIds", productIds}, {"pageSize", monthlyPageSize}}));
}

AsyncTask<QString> ZQ50API::loadGetUserChannelBookListJSON() {
    return ZQAPI::get<QString>("getUserChannelBookList", {{"pageSize", monthlyPageSize}});
}

AsyncTask<ZQ50API::MonthlyBooks> ZQ50API::loadGetUserChannelBookListWithJSONData(const QByteArray& data) {
    Error error;
    const MonthlyBooks books = ZQAPI::loadWithJSONData<MonthlyPaymentBorrowedBookRequest>(data, &error);
    // A null result marks the failure, and only then is the error passed on.
    return books ? AsyncTask<MonthlyBooks>::withValue(books) : AsyncTask<MonthlyBooks>::withError(error);
}

AsyncTask<Ref<ZQ50Request>> ZQ50API::returnChannelBookWithProductId(const QString& productId,
                                                                    const QString& cId) {
    // Both ids go through onlyGiven, as productIds does above.
    return ZQAPI::get<ZQ50Request>("returnChannelBook",
                                   ZQNetworkParam::onlyGiven({{"productId", productId}, {"cId", cId}}));
}

AsyncTask<Ref<ChannelHallIdRequest>> ZQ50API::getChannelHallId() {
    return ZQAPI::get<ChannelHallIdRequest>("getChannelHallId");
}

#include "moc_MonthlyBooks.cpp"
