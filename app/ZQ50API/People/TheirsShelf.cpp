/*
 * Fetches another user's book list and the details of a book on sale, both handed on as raw
 * answers and not as models.
 */
#include "app/ZQ50API/People/TheirsShelf.h"

#include "app/ZQFramework/Network/AskTwice.h"
#include "app/ZQFramework/Network/ZQAPI.h"

AsyncTask<RawAnswer> ZQ50API::downloadBookList(const QString& userPubId) {
    return RawAnswer::accepted(
        ZQAPI::get<QVariant>("downloadBookList", {{"uId", userPubId}}, "downloadBookList-" + userPubId));
}

AsyncTask<RawAnswer> ZQ50API::getMediaToTake(const QString& saleId) {
    // askTwice gets a function and not a started request, so that each run makes a new one. The
    // lambda copies saleId, which keeps it valid after this method has returned.
    return RawAnswer::accepted(askTwice([=] {
        return ZQAPI::get<QVariant>("getMedia", {{"saleId", saleId}});
    }));
}
