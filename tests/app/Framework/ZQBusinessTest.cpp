#include "app/ZQFramework/Business/ZQBusiness.h"

#include "tests/app/support/Servers.h"

using Business = Servers;

TEST_F(Business, StopsItsRequestsWhenItGoes) {
    seller.server.delay = 5;
    auto business = make<ZQSupportPagingBusiness>();
    const auto param = ZQNetworkParam::paramForAPI("block");
    param->cacheKey = "page";
    const auto own = business->loadWithParam<ZQ50Request>(param);
    const auto other = ZQNetworkParam::paramForAPI("block");
    other->setIdentifier("elsewhere");
    const auto elsewhere = ZQAPI::loadWithParam<ZQ50Request>(other);
    business->setLastAsyncOperationID(elsewhere.requestIdentifer());
    EXPECT_EQ(business->asynchronousOperations(), (QSet<QString>{"page", "elsewhere"}));
    business = nullptr;
    EXPECT_EQ(ended(own).error().code, URLError::Cancelled);
    EXPECT_EQ(ended(elsewhere).error().code, URLError::Cancelled);
}
