#include "app/UserCenter/PersonalInfo/ZQPersonalInfoBusiness.h"
#include "app/UserCenter/Sign/ZQSigninBusiness.h"
#include "app/ZQ50API/MyScore.h"
#include "app/ZQ50API/People/TheirsPersonalInfo.h"
#include "platform/ui/input/ByHand.h"
#include "standin/StandIn.h"
#include "standin/core/World.h"
#include "standin/users/People.h"
#include "tests/app/support/AppTest.h"

using AccountBusinesses = AppTest;

TEST_F(AccountBusinesses, TheDailySignInCountsOnceADay) {
    signInAs(standin::People::lin);
    const auto business = make<ZQSigninBusiness>();
    // Asks the seller anew each time, so the totals before and after can be compared.
    const auto points = [] { return ended(ZQ50API::loadUserScore(0, 1)).result()->totalScore; };
    const auto before = points();
    ended(business->checkSigninState());
    EXPECT_EQ(business->stateModel()->isSign, 0);

    ended(business->signin());
    EXPECT_EQ(business->signinModel()->continueDays, 4);
    {
        const ByHand byHand;
        EXPECT_FALSE(ended(business->signin()).succeeded());
    }
    EXPECT_EQ(hud(), "今天已经签到过了");
    // Two sign-ins were sent, but only the first one earns its 8 points.
    EXPECT_EQ(points(), before + 8);
    ended(business->checkSigninState());
    EXPECT_EQ(business->stateModel()->isSign, 1);

    // Three days later the row of days is broken, so counting starts at 1 again.
    seller.world().setNow(seller.world().inDays(3));
    ended(business->signin());
    EXPECT_EQ(business->signinModel()->continueDays, 1);
}

TEST_F(AccountBusinesses, TellOfOneselfAndOfOthers) {
    signInAs(standin::People::lin);
    const auto own = make<ZQPersonalInfoBusiness>();
    ASSERT_TRUE(ended(own->getPersonalInfo()).succeeded());
    EXPECT_EQ(own->personalInfoRequest()->model->nickNameAll, "林晚晴");

    const auto theirs = make<ZQTheirsGetUserInfoBusiness>();
    ASSERT_TRUE(ended(theirs->getPersonalInfoWithPubId(QString::number(standin::People::shen))).succeeded());
    const auto shen = theirs->model().value<Ref<ZQTheirsPersonalInfoModel>>();
    EXPECT_EQ(shen->userInfo->nickName, "沈书瑶");
    EXPECT_EQ(shen->imUser->relationShip, 2);
    // An id that belongs to nobody must give an error.
    EXPECT_TRUE(ended(theirs->getPersonalInfoWithPubId("1")).error());
}
