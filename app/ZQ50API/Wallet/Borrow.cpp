/*
 * Borrows an ebook and asks for the ways to renew a loan. Both calls go through askAboutLoan,
 * which adds the cache key; only the borrowing carries a request id.
 */
#include "app/ZQ50API/Wallet/Borrow.h"

#include "app/ZQFramework/Network/RequestIds.h"

namespace {
template <typename Answer>
AsyncTask<Ref<Answer>> askAboutLoan(const QString& action, const QVariantMap& parameters,
                                    const QString& mediaId) {
    const auto param = ZQNetworkParam::paramForAPI(action, parameters);
    // Borrowing medium 42 gets the key "addAuthorizeEbook-42", so neither another book nor the
    // question about renewal shares it.
    param->cacheKey = action + '-' + mediaId;
    return ZQAPI::loadWithParam<Answer>(param);
}
}

AsyncTask<Ref<BorrowEbookRequest>> ZQ50API::borrowEbookWithMedia(const QString& mediaId) {
    return askAboutLoan<BorrowEbookRequest>("addAuthorizeEbook", withRequestId({{"mediaId", mediaId}}),
                                            mediaId);
}

AsyncTask<Ref<GetBorrowRenewOptionsRequest>> ZQ50API::getBorrowRenewOptionsWithMedia(const QString& mediaId) {
    // This action takes the media id under the name productId.
    return askAboutLoan<GetBorrowRenewOptionsRequest>("getEbookAppendBorrowRule", {{"productId", mediaId}},
                                                      mediaId);
}

#include "moc_Borrow.cpp"
