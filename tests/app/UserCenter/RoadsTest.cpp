/*
 * Follows whole journeys from the user tab into other parts of the app and back, mostly by the
 * words on the screen. Each test signs somebody in with openTabAs and then taps its way on. Where
 * a number matters, it is read from the list controller's total label, before and after or against
 * the server's tables.
 */
#include "app/ZQ50UI/Controller/MyReadingListController.h"
#include "app/ZQFramework/Controller/ZQTabBarController.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/ui/UITextView.h"
#include "standin/wallet/Wallet.h"
#include "tests/app/UserCenter/PersonalPages.h"

using FromTheTab = PersonalPages;

TEST_F(FromTheTab, ABookFriendIsWrittenTo) {
    constexpr qint64 me = standin::People::xu;
    // The numbered parameter ?1 is used twice but bound once. It removes follows in both
    // directions, so the friend inserted next is the only one.
    seller.world().run("DELETE FROM follows WHERE ?1 IN (userId, followedId)", {me});
    seller.world().insert("follows", {{"userId", me}, {"followedId", standin::People::gu}});
    ZQGlobal::setHasShowBookFriendGuideView(true);
    openTabAs(me);
    tap("书友");
    tap("顾南舟");
    see("Ta正在读");
    tap("私信");
    type(&first<UITextView>(), "在读什么？");
    press(Qt::Key_Return);
    // Waits until the input is empty. Otherwise the text seen next could be the one still being
    // typed and not the message sent.
    ASSERT_TRUE(waitUntil([] { return first<UITextView>().text().isEmpty(); }));
    see("在读什么？");
}

TEST_F(FromTheTab, AnOrderIsLookedAt) {
    openTabAs(standin::People::lin);
    tap("订单");
    tap("纸书");
    tap("已发货");
    see("查看物流");
}

TEST_F(FromTheTab, WhoHasBoughtNothingIsSentToTheStore) {
    openTabAs(standin::People::xu);
    tap("订单");
    see("消费是愉悦的来源~");
    tap("纸书");
    EXPECT_EQ(top<MyReadingListController>().totalCountNameLabel->text(), "纸书累计");
    tap("去书城逛逛");
    // The link changes the tab, so the index is compared with the route's number for the store.
    EXPECT_EQ(top<ZQTabBarController>().currentIndex(), ZQRoute::BookStore);
}

TEST_F(FromTheTab, BuyingVipChangesMyVip) {
    openTabAs(standin::People::xu);
    tap("VIP");
    EXPECT_EQ(top<MyReadingListController>().totalCountLabel->text(), "0");
    tap("开通");
    tap("￥18.00");
    tap("支付");
    goBack();
    // Back on the same page, the offer to open has become one to renew, and the total has gone
    // from 0 to 30.
    see("续费");
    EXPECT_EQ(top<MyReadingListController>().totalCountLabel->text(), "30");
}

TEST_F(FromTheTab, SigningInANicknameFeedbackAndSigningOut) {
    // Read before the check-in, which adds 8 points to it.
    const qint64 points = standin::pointsOf(seller.world(), standin::People::lin);
    openTabAs(standin::People::lin);
    tap("头像");
    tap("昵称");
    // Selects the old nickname, so that typing replaces it and doesn't add to it.
    press(Qt::Key_A, Qt::ControlModifier);
    type("晚来天欲雪");
    tap("保存");
    goBack();
    see("晚来天欲雪");
    tap("签到");
    tap("签到领8积分");
    goBack();
    tap("积分");
    EXPECT_EQ(top<MyReadingListController>().totalCountLabel->text().toLongLong(), points + 8);
    goBack();
    tap("意见反馈");
    type("遇到了什么问题，或者有什么建议？", "想要更多的诗集");
    tap("提交");
    see("已收到，感谢你的反馈");
    openTab();
    tap("设置");
    tap("退出登录");
    tap("退出");
    see("游客");
    see("登录");
    // The bells of the person who has left must not remain in the guest's head.
    dontSee("6800");
}
