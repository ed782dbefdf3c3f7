/*
 * Tests a page that shows up to three lists under tabs with a total for the current one, and then
 * the collecting of books. The page asks its list controllers for the name and number of the
 * total, and it passes taps on the bar button to the list that is showing. The collecting tests
 * send requests and then look at the server's own records, because a callback alone would not
 * prove the change.
 */
#include "app/Common/ZQStoreUpBusiness.h"
#include "app/Examples/ExampleMyListsController.h"
#include "app/ZQ50API/StoreUp.h"
#include "app/ZQFramework/Route/UILink.h"
#include "standin/StandIn.h"
#include "standin/collections/StoreUps.h"
#include "standin/users/People.h"
#include "tests/app/support/AppTest.h"

namespace {
// A small list page whose total starts at 7. The bar button raises it and calls totalCountChanged,
// which makes the container show the new number.
struct CountingList : ZQViewController, MyReadingListDelegate {
    QString totalCountName() override { return "笔记累计"; }
    QString totalCountNumber() override { return QString::number(total); }
    void clickRightNavigationItem() override {
        total++;
        totalCountChanged();
    }
    void viewWillAppear(bool) override { appearances++; }

    int total = 7;
    int appearances = 0;
};
}

using MyLists = AppTest;

TEST_F(MyLists, TabsShareTheStripAndSwitchTheTotal) {
    open("sb://Examples/ExampleMyListsController");
    tap("一个列表");
    see("14");
    dontSee("纸书");
    EXPECT_EQ(top<MyReadingListController>().listView->y(), 104);
    goBack();
    tap("两个列表");
    tap("纸书");
    see("99999");
    // Two tabs share a width of 375, so the second begins at 187.5. With three tabs of 125 the
    // third begins at 250.
    EXPECT_EQ(top<MyReadingListController>().selectLineView->x(), 187.5);
    goBack();
    tap("三个列表");
    tap("听书");
    see("听书累计");
    see("10.5W");
    EXPECT_EQ(top<MyReadingListController>().selectLineView->x(), 250);
}

TEST_F(MyLists, OpensOnTheSecondListWhichHearsTheBarButton) {
    const Ref<UIViewController> page =
        instantiateController("sb://UserCenter_Manage/MyReadingListController");
    auto* container = qobject_cast<MyReadingListController*>(page.get());
    const auto one = make<CountingList>(), two = make<CountingList>();
    container->firstController = one;
    container->secondController = two;
    // Set before the page is pushed, so that it opens on the second list at once and the first
    // never appears.
    container->showSecondList = true;
    push(page);
    EXPECT_EQ(container->selectLineView->x(), 187.5);
    tap(container->listButtons[1]);
    // The tab tapped is the one already open, so the second list must not appear a second time.
    EXPECT_EQ(QList({one->appearances, two->appearances}), QList({0, 1}));
    container->clickRightNavigationItem();
    see("8");
}

TEST_F(MyLists, CollectingChangesTheServersCollection) {
    signInAs(standin::People::lin);
    // Reads the server's collection and not what the app believes.
    const auto has = [&](qint64 book) {
        return standin::isStoredUp(seller.world(), standin::People::lin, "media", book);
    };
    const auto business = make<ZQStoreUpBusiness>();
    QStringList heard;
    const auto failed = [&](int code, const Error& error) { heard << QString::number(code) + error.message; };
    // The same book is sent twice on purpose: collecting it again succeeds and is no error.
    for (const QString book : {"1900000041", "1900000041", "1900000042"})
        business->storeUpWithType(
            StoreUpType::media, book, [&, book] { heard << book; }, failed);
    settle();
    // The three requests may end in any order, so the answers are sorted before they are compared.
    heard.sort();
    EXPECT_EQ(heard, QStringList({"1900000041", "1900000041", "1900000042"}));
    EXPECT_TRUE(has(1900000041) && has(1900000042));

    // Both books are removed first, so that adding them together starts from a collection without
    // them.
    EXPECT_TRUE(ended(ZQ50API::collect_removeWithIDs({"1900000041", "1900000042"})).succeeded());
    EXPECT_FALSE(has(1900000041) || has(1900000042));
    EXPECT_TRUE(ended(ZQ50API::collect_addWithIDs({"1900000041", "1900000042"}, "media")).succeeded());
    business->cancelStoreUpWithTargetIds("1900000041", {}, failed);
    settle();
    EXPECT_TRUE(!has(1900000041) && has(1900000042));

    seller.setReply("zQReaderStoreUpCancel", {{}, 200, "系统繁忙", {}});
    business->cancelStoreUpWithTargetIds("1900000042", {}, failed);
    settle();
    // A reply with status 200 can still be a failure, and the callback gets both its code and its
    // message.
    EXPECT_EQ(heard.last(), "200系统繁忙");
}
