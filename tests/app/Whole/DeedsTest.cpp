/*
 * Each row of the table below is one deed, run through four tests. loseAnswer() brings the app to
 * the page, sends the deed while the server breaks off, and checks that the servers have it all
 * the same. The tests then send it again as it was, a day later, changed, or after its deletion,
 * and standing() counts in the database what has come of it. The page stays open between the two
 * sendings, because sendAgain() only repeats the taps of `send`.
 */
#include "app/Common/ZQGlobal.h"
#include "app/Links/ChannelPages.h"
#include "platform/core/Now.h"
#include "standin/StandIn.h"
#include "standin/books/Books.h"
#include "standin/core/World.h"
#include "standin/users/People.h"
#include "standin/wallet/Wallet.h"
#include "tests/app/Cart/FilledCarts.h"
#include "tests/app/support/AppTest.h"
#include "tests/app/support/Eyes.h"

namespace {
constexpr qint64 buyer = standin::People::lin;

// What is paid for or made without a text of one's own. WritingTest has the others.
struct Deed {
    const char* name;
    // Runs while the server still answers, so it may load as many pages as it needs. It must end
    // where `send` finds its button.
    std::function<void(AppTest&)> open; // to where it is sent
    AppTest::Steps send;
    // A query for one number, with the buyer's id as its only parameter. Whether it counts rows or
    // adds up a column decides what `once` and `changed` mean.
    const char* stands;              // what the servers have of it
    int changed = 0;                 // the same, after it was sent again as another
    // Without it the test of the changed deed returns at once and passes, as for EBook, Order,
    // Exchange and Bar.
    AppTest::Steps change = nullptr; // into another
    // Gets the buyer's id as its one parameter, just like `stands`. A statement that doesn't ask
    // for a user must still take it up, which Bar does with a closing AND ?, true for an id that
    // isn't zero. Without a deletion, as for Tip, Order and Exchange, that test passes unchecked.
    const char* deletion = nullptr;
    // The result after one sending, and also after the same was sent twice.
    int once = 1;
};

// GoogleTest finds this by the argument's type and prints the name where it would otherwise print
// the bytes of the struct.
void PrintTo(const Deed& deed, std::ostream* out) { *out << deed.name; }

void openBook(AppTest& test, qint64 id, int kind) {
    test.open(
        "sb://BookStore/BookDetailController",
        {{"saleOrProductID", QString::number(id)}, {"mediaID", QString::number(id)}, {"bookType", kind}});
}

// The numbers follow from the queries. Tip adds up bells: 50 once, and 50 + 10 = 60 after another
// sum, since that is a second tip. PaperBooks adds up copies: one, then two when the changed
// sending takes the place of the first, where 1 + 2 = 3 would mean that both had counted. Gift and
// Address count rows, so a changed one leaves 1.
const Deed deeds[]{{.name = "Tip",
                    .open =
                        [](AppTest&) {
                            openArticlePage({.source = TargetSource::ChannelArticle, .id = "880001"});
                            AppTest::tap("打赏");
                            AppTest::tap("50铃铛");
                        },
                    .send = [] { AppTest::tap("确认打赏"); },
                    .stands = "SELECT total(bells) FROM tips WHERE userId = ?",
                    .changed = 60,
                    .change = [] { AppTest::tap("10铃铛"); },
                    .once = 50},
                   {.name = "PaperBooks",
                    .open = [](AppTest& test) { openBook(test, standin::Books::paperRedChamber, 3); },
                    .send = [] { AppTest::tap(the("加入购物车").at(0)); },
                    .stands = "SELECT total(count) FROM cartItems WHERE userId = ?",
                    .changed = 2,
                    .change = [] { AppTest::tap("增加"); },
                    .deletion = "DELETE FROM cartItems WHERE userId = ?"},
                   {.name = "EBook",
                    .open = [](AppTest& test) { openBook(test, standin::Books::journeyWest, 2); },
                    .send = [] { AppTest::tap("加入购物车"); },
                    .stands = "SELECT count(*) FROM cartItems WHERE userId = ?",
                    .deletion = "DELETE FROM cartItems WHERE userId = ?"},
                   {.name = "Order",
                    .open =
                        [](AppTest& test) {
                            // The query counts all orders of the buyer, so those from before must
                            // go for one sending to give 1. Gift and Address clear their tables
                            // for the same reason.
                            test.seller.world().run("DELETE FROM orders");
                            fillPaperCart(test.seller.world(), buyer);
                            test.open("sb://Cart/CartController", {{"activeIndex", 1}});
                            AppTest::tap("结算");
                        },
                    .send = [] { AppTest::tap("提交订单"); },
                    .stands = "SELECT count(*) FROM orders WHERE userId = ?"},
                   {.name = "Gift",
                    .open =
                        [](AppTest& test) {
                            test.seller.world().run("DELETE FROM packets");
                            test.open("sb://SendBook/ZQSendBookViewController");
                            AppTest::tap("呐喊");
                            AppTest::tap("确定");
                        },
                    .send = [] { AppTest::tap("赠送"); },
                    .stands = "SELECT count(*) FROM packets WHERE userId = ?",
                    .changed = 1,
                    .change = [] { AppTest::type("好书送给你，愿你喜欢", "慢慢读"); },
                    .deletion = "DELETE FROM packets WHERE userId = ?"},
                   {.name = "Exchange",
                    .open =
                        [](AppTest& test) {
                            standin::reward(test.seller.world(), buyer, 0, 1000, "签到");
                            ZQGlobal::setHasShowUserCenterGuide(true);
                            test.open("sb://UserCenter");
                            AppTest::tap("积分商城");
                        },
                    .send =
                        [] {
                            // The choice belongs to the sending, so sendAgain() picks the article
                            // anew before it presses the button.
                            AppTest::tap("50银铃铛");
                            AppTest::tap("立即兑换");
                        },
                    .stands = "SELECT count(*) FROM pointRecords WHERE reason LIKE '兑换%' AND userId = ?"},
                   {.name = "Address",
                    .open =
                        [](AppTest& test) {
                            test.seller.world().run("DELETE FROM addresses");
                            test.open("sb://AddressManager/AddressManagerController");
                            AppTest::tap("新增收货地址");
                            AppTest::type("姓名", "林晚晴");
                            AppTest::type("11位手机号", "13600001012");
                            AppTest::type("路名、门牌号、楼层", "科学院南路6号");
                            AppTest::type("6位邮编", "100080");
                            for (const char* choice : {"省份", "北京", "北京市", "海淀区", "中关村街道"})
                                AppTest::tap(choice);
                        },
                    .send = [] { AppTest::tap("保存"); },
                    .stands = "SELECT count(*) FROM addresses WHERE userId = ?",
                    .changed = 1,
                    .change = [] { AppTest::type("6位邮编", "100190"); },
                    .deletion = "DELETE FROM addresses WHERE userId = ?"},
                   {.name = "Bar",
                    .open =
                        [](AppTest& test) {
                            // What is counted for a bar is the buyer's membership in a bar of this
                            // name. A second bar made by the second sending would bring a second
                            // membership and give 2.
                            test.seller.world().run("UPDATE users SET experience = 1000000");
                            test.open("code://CreateBarNameController");
                            AppTest::type("输入吧名，吧名称不可修改", "晚明小品");
                            AppTest::tap("创建");
                            AppTest::type("介绍一下你的书吧", "每周一篇小品文");
                            AppTest::tap("下一步");
                            AppTest::tap("古典");
                            AppTest::tap("下一步");
                        },
                    .send = [] { AppTest::tap("完成"); },
                    .stands = "SELECT count(*) FROM barMembers JOIN bars ON bars.id = barId WHERE name = "
                              "'晚明小品' AND userId = ?",
                    .deletion = "DELETE FROM bars WHERE name = '晚明小品' AND ?"}};

// Its answer is lost, and it is sent again.
class Deeds : public AppTest, public testing::WithParamInterface<Deed> {
protected:
    const Deed& deed = GetParam();

    // The server breaks only after the page is open and is whole again before the deed is
    // repeated. The check at the end matters: had the deed never reached the servers, the second
    // sending would simply be the first, and the tests would prove nothing.
    void loseAnswer() {
        tolerateErrors();
        signInAs(buyer);
        deed.open(*this);
        seller.server.breakAfter = 10;
        deed.send();
        pass(4);
        seller.server.breakAfter = -1;
        EXPECT_EQ(standing(), deed.once);
    }
    qint64 standing() { return seller.world().number(deed.stands, {buyer}); }
    void sendAgain() {
        deed.send();
        pass(4);
    }
};
}

// The names of the deeds become parts of the test names, so each must be unique and made of
// letters, digits or underscores.
INSTANTIATE_TEST_SUITE_P(Kinds, Deeds, testing::ValuesIn(deeds),
                         [](const auto& each) { return each.param.name; });

TEST_P(Deeds, SentAgainItIsTheSame) {
    loseAnswer();
    sendAgain();
    EXPECT_EQ(standing(), deed.once);
}

TEST_P(Deeds, ADayLaterItIsStillTheSame) {
    loseAnswer();
    // The app's clock and the servers' are set from one value, so neither side sees the other a
    // day off.
    const QDateTime tomorrow = currentDateTime().addDays(1);
    setNow(tomorrow);
    seller.world().setNow(tomorrow.toMSecsSinceEpoch());
    sendAgain();
    EXPECT_EQ(standing(), deed.once);
}

TEST_P(Deeds, ChangedItTakesTheEarlierOnesPlaceButATipOfAnotherSumIsAnother) {
    if (!deed.change) return;
    loseAnswer();
    deed.change();
    sendAgain();
    EXPECT_EQ(standing(), deed.changed);
}

TEST_P(Deeds, DeletedItIsMadeAnew) {
    if (!deed.deletion) return;
    loseAnswer();
    // The row goes without the app's knowledge. The servers must not take the repeated sending for
    // one already done, since what it made is gone: the count has to come back to `once`.
    seller.world().run(deed.deletion, {buyer});
    sendAgain();
    EXPECT_EQ(standing(), deed.once);
}
