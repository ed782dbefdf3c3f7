#include "app/ZQ50API/Book/AlsoBought.h"

#include "app/ZQFramework/Network/ZQAPI.h"

AsyncTask<QVariant> ZQ50API::getBuyAlsoBuy(const QString& mediaId, int start) {
    return ZQAPI::get<QVariant>("getBuyAlsoBuy", {{"mediaId", mediaId},
                                                  {"start", start},
                                                  {"end", start + 11},
                                                  {"returnFields", "coverPic,title,authorPenname,saleId"}});
}
