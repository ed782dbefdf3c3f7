#pragma once

#include "app/ZQ50API/Shelf/MonthlyBooks.h"
#include "app/ZQFramework/Business/ZQBusiness.h"

// The books of the user's monthly subscription. Each list that comes writes their ends to the shelf.
class ZQMonthlyPaymentBusiness : public ZQBusiness {
    Q_OBJECT
    OBSERVED(Ref<MonthlyPaymentBorrowedBookRequest>, bookListRequest, setBookListRequest)
    OBSERVED(Ref<ZQ50Request>, returnBookRequest, setReturnBookRequest)
public:
    AsyncTask<> loadGetUserChannelBookListWithProductIds(const QString& productIds = {});
    AsyncTask<> loadGetUserChannelBookListJSON(); // a good answer also replaces the local copy
    AsyncTask<> returnChannelBookWithProductId(const QString& productId, const QString& cId);

    static ZQ50API::MonthlyBooks loadGetUserChannelBookListByLocalJSON(); // null without a good copy
    static QString localMonthlyPaymentJSONFilePath();

private:
    void takeList(const ZQ50API::MonthlyBooks& list);
};
