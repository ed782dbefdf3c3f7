/*
 * Tests the user's own and joined bars: changing a brief, paging, and the way to the square when
 * there are none. Bars are written straight into the server's database, so a notification has to
 * tell the open list that something changed.
 */
#include "app/BookBar/Create/CreateBarBriefController.h"
#include "app/Common/ZQGlobal.h"
#include "app/ZQ50API/Bar/BarNotification.h"
#include "platform/core/NotificationCenter.h"
#include "standin/bars/Bars.h"
#include "tests/app/MyLists/OwnLists.h"

using MyBars = OwnLists;

TEST_F(MyBars, ABriefIsChangedUnlessTheServerRefuses) {
    signInAs(People::gu);
    enter("书吧");
    const QString old = listed("barDesc").first();
    const auto edit = [](const QString& text) {
        tap(the("编辑").at(0));
        type(top<CreateBarBriefController>().textView, text);
        tap("确定");
    };
    // Confirming an unchanged text must send nothing.
    edit(old);
    EXPECT_TRUE(seller.requests("createBar").isEmpty());

    seller.setReply("createBar", {{}, 7, "不行"});
    edit("新的简介");
    EXPECT_EQ(hud(), "不行");
    // After a refusal the editor is still on top, so the text isn't lost; after the success below
    // the list is on top again.
    top<CreateBarBriefController>();
    goBack();
    see(old);
    EXPECT_EQ(listed("barDesc").first(), old);

    seller.clearReply("createBar");
    edit("新的简介");
    top<MyReadingListController>();
    see("新的简介");
    EXPECT_TRUE(seller.world().has("SELECT 1 FROM bars WHERE brief = '新的简介'"));
    tap(the("进入书吧").at(0));
    EXPECT_TRUE(navigation()->topViewController()->inherits("ZQBookBarViewController"));
}

TEST_F(MyBars, JoinedOnesArePagedAndFollowJoining) {
    standin::World& world = seller.world();
    world.run("DELETE FROM barMembers WHERE userId = ?", {People::xu});
    signInAs(People::xu);
    enter("书吧");
    tap("加入的吧");
    see("世界那么大，不想来看看？");

    // Taking created from the id gives each membership its own time, and so a definite order
    // across pages.
    world.run(
        "INSERT INTO barMembers (barId, userId, status, created) SELECT id, ?, 1, id FROM bars LIMIT 70",
        {People::xu});
    NotificationCenter::shared().post(JoinBarSuccessNotification);
    settle();
    EXPECT_EQ(header(), "吧累计70");
    // Makes the next page fail once; the retry must then fetch it without doubling or losing any
    // of the 70.
    seller.setReply("myBarList", {{}, 200, "系统繁忙"});
    scrollToEnd();
    seller.clearReply("myBarList");
    tap("加载失败，点击重试");
    loadAllPages();
    QStringList bars = listed("barId");
    EXPECT_EQ(bars.removeDuplicates(), 0);
    EXPECT_EQ(bars.size(), 70);
}

TEST_F(MyBars, TheFirstOneAppearsWhenItIsCreated) {
    signInAs(People::xu);
    enter("书吧");
    see("世界那么大，不想来看看？");
    seller.world().insert("barMembers", {{"barId", standin::Bars::science},
                                         {"userId", People::xu},
                                         {"status", int(standin::Standing::Master)}});
    NotificationCenter::shared().post(CreateBarSuccessNotification);
    see("科幻世界");
}

TEST_F(MyBars, AnEmptyListLeadsToTheSquare) {
    seller.setReply("myBarList", {{{"barCnt", 0}}});
    ZQGlobal::setHasShowSearchBarGuideView(true);
    signInAs(People::xu);
    enter("书吧");
    tap("逛书吧广场");
    // From the user's own bars the square is put on top of the list, making three pages; from the
    // joined ones it takes the list's place, leaving two.
    EXPECT_EQ(navigation()->viewControllers().size(), 3);
    goBack();
    tap("加入的吧");
    tap("逛书吧广场");
    EXPECT_EQ(navigation()->viewControllers().size(), 2);
    EXPECT_TRUE(navigation()->topViewController()->inherits("ZQBookBarSquareViewController"));
}
