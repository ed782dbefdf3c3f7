#include "app/ZQ50API/Wallet/Borrow.h"

namespace {
template <typename Answer>
AsyncTask<Ref<Answer>> askAboutLoan(const QString& action, const QString& name, const QString& mediaId) {
    const auto param = ZQNetworkParam::paramForAPI(action, {{name, mediaId}});
    param->cacheKey = action + '-' + mediaId;
    return ZQAPI::loadWithParam<Answer>(param);
}
}

AsyncTask<Ref<BorrowEbookRequest>> ZQ50API::borrowEbookWithMedia(const QString& mediaId) {
    return askAboutLoan<BorrowEbookRequest>("addAuthorizeEbook", "mediaId", mediaId);
}

AsyncTask<Ref<GetBorrowRenewOptionsRequest>> ZQ50API::getBorrowRenewOptionsWithMedia(const QString& mediaId) {
    return askAboutLoan<GetBorrowRenewOptionsRequest>("getEbookAppendBorrowRule", "productId", mediaId);
}

#include "moc_Borrow.cpp"
