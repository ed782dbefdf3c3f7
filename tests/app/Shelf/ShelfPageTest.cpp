/*
 * Drives the shelf page by touch and keyboard and compares what it displays with what the database
 * and the server hold. The two aliases only give the suites their names: ShelfPage runs on
 * ShelfTab, where the application is already launched, and ShelfLives on Cloud, where a test
 * launches it itself, once for each life. Labels are found by their Chinese text, so a changed
 * wording breaks the steps that tap it.
 */
#include "app/Common/UserInfo.h"
#include "app/Common/ZQGlobal.h"
#include "app/Services/OpenBooks/Marks/ZQBookMark.h"
#include "app/Shelf/Groups/ShelfArrangement.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/Sandbox.h"
#include "tests/app/Shelf/Cloud.h"
#include "tests/app/Shelf/ShelfTab.h"

using ShelfPage = ShelfTab;
using ShelfLives = Cloud;

// The times run from 1 to 4, so the four books appear in reverse, after the one that was there
// from the start. Progress is rounded so as not to mislead: 0.999 gives 99%, as only 1.0 is
// finished, and 0.001 gives 1%, as the book has been begun.
TEST_F(ShelfPage, ShowsHowFarEachBookIsReadTheLastOneFirst) {
    double time = 0;
    for (const auto& [name, progress] :
         {std::pair{"红楼梦", 1.0}, {"三国演义", 0.999}, {"老残游记", 0.42}, {"二十年目睹之怪现状", 0.001}}) {
        const auto book = imported(QString(name) + ".txt");
        book->readProgress = progress;
        book->operationTime = ++time;
        ZQShelfInterface::updateLocalEBook(*book);
    }
    // The rows were changed behind the page's back; the login notification has to bring it up to
    // date.
    NotificationCenter::shared().post("UserDidLoginNotification");
    EXPECT_EQ(shown(), (QStringList{"唐诗三百首 未读", "二十年目睹之怪现状 1%", "老残游记 42%",
                                    "三国演义 99%", "红楼梦 已读完"}));
    EXPECT_NEAR(cell(2)->progressBar->width() / cell(2)->progressTrack->width(), 0.42, 0.01);
    draw("shelf-books");

    // Calls the folder watcher's handler directly, so the test does not depend on when the system
    // reports the file.
    ZQImportBookManager::defaultManager().direcoryWatcherDidFoundNewFileAtPath(
        written(Sandbox::documents() + "/新书.pdf", pdf("0.8 0.7 0.5")));
    EXPECT_EQ(shown().first(), "新书 未读");
}

// The long press starts the selection with the pressed book in it. Cancelling the question must
// leave both books, and Escape ends the selection, so the second round starts afresh.
TEST_F(ShelfPage, AsksBeforeItRemovesBooks) {
    imported("春.txt");
    page().reloadBooks();
    longPress(cell(1));
    see("已选择1本");
    tap("移出书架");
    dontSee("笔记"); // there are none
    tap("取消");
    EXPECT_EQ(ids().size(), 2);

    press(Qt::Key_Escape);
    dontSee("已选择1本");
    longPress(cell(1));
    tap("全选");
    tap("移出书架");
    tap("移出");
    EXPECT_EQ(ids().size(), 0);
    EXPECT_FALSE(page().emptyView->isHidden());
    dontSee("移出书架");
    tap("去书城逛逛");
    EXPECT_EQ(tabs().currentIndex(), ZQRoute::BookStore);
}

// An imported book's note counts as lost even if marked as sent. For a purchase it depends on the
// times: modified at 2 and sent at 2 is in the cloud, while sent at 0 leaves a note that exists
// only here.
TEST_F(ShelfPage, NotesAreLostWithABookOnlyWhereTheCloudDoesNotHaveThem) {
    signInAs(standin::People::lin);
    const auto bought = storeBook("1900000099");
    bought->userId = UserInfo::sharedInstance().userPubId;
    shelve(bought);
    const QString own = imported("春.txt")->bookId;
    EXPECT_FALSE(ShelfArrangement::hasOnlyMarks(own));
    const auto write = [](const QString& bookId, qint64 place, double sent) {
        const auto note = make<ZQBookMark>();
        note->bookId = bookId;
        note->type = ZQBookMark::Note;
        note->elementStartIndex = place;
        note->modifyTime = 2;
        note->cloudModifyTime = sent;
        ASSERT_TRUE(ZQDatabaseManager::insertModelWithObject(*note));
    };
    write(own, 1, 2);
    EXPECT_TRUE(ShelfArrangement::hasOnlyMarks(own));
    write(bought->bookId, 1, 2);
    EXPECT_FALSE(ShelfArrangement::hasOnlyMarks(bought->bookId));
    write(bought->bookId, 2, 0);
    EXPECT_TRUE(ShelfArrangement::hasOnlyMarks(bought->bookId));
}

TEST_F(ShelfPage, TheTipAboutTheCloudShelfGoesWithTheNextTouch) {
    signInAs(standin::People::lin);
    ZQGlobal::setHasShowCloudShelfGuideView(false);
    // The shelf was already on display when the flag was reset, so the tab is left and entered
    // again to bring up the tip.
    tap("首页");
    tap("书架");
    see("买过的书都在云书架里");
    swipe(up);
    dontSee("买过的书都在云书架里");
}

TEST_F(ShelfPage, BooksLieInGroupsThatTheUserMakesNamesAndEmpties) {
    const auto choose = [&](const QStringList& books) {
        tap("菜单");
        tap("整理书架");
        for (const QString& book : books)
            tap(book);
        tap("移动到分组");
    };
    for (const char* name : {"春", "夏", "秋"})
        imported(QString(name) + ".txt");
    page().reloadBooks();
    choose({"春", "秋"});
    type("新分组的名称", "四季");
    tap("新建");
    EXPECT_EQ(names(), (QStringList{"四季", "夏", "唐诗三百首"}));
    choose({"夏"});
    // In the list of groups the existing one is picked by its count, which is 2 before this book
    // joins.
    tap("2本");
    see("共3本");

    tap("四季");
    type("分组名称", "时令");
    press(Qt::Key_Return);
    tap("编辑");
    tap("全选");
    tap("移动到分组");
    tap("不放入分组");
    EXPECT_EQ(ids().size(), 4);
    // A group does not outlast its last book: with all moved out, no group is left in the
    // database.
    EXPECT_TRUE(ZQDatabaseManager::getAllEBooksGroup().isEmpty());
    top<BookShelfNewViewController>();
}

TEST_F(ShelfLives, OrderShapeAndGroupsOutliveARestartAndReachTheServer) {
    const auto arrange = [](const QString& choice) {
        tap("菜单");
        tap(choice);
    };
    life([&] {
        signInAndOpen();
        tap("红楼梦");
        tap("呐喊");
        goBack();
        // The book opened last leads. By first letter the order becomes H, N, T, after the pinyin
        // of the names.
        EXPECT_EQ(ShelfTab::names(), (QStringList{"呐喊", "红楼梦", "唐诗三百首"}));
        arrange("首字母排序");
        EXPECT_EQ(ShelfTab::names(), (QStringList{"红楼梦", "呐喊", "唐诗三百首"}));
        arrange("列表显示");
        see("鲁迅");
        arrange("快速分组");
        const QString layout = seller.world().row("SELECT layout FROM shelfLayouts").text("layout");
        for (const QString& part : {rowOf("呐喊")->bookId, QString("categoryName")})
            EXPECT_TRUE(layout.contains(part)) << layout.toStdString();
        EXPECT_FALSE(layout.contains("tang300") || layout.contains("zq_no_group")) << layout.toStdString();
        // Carries the names over to the second life, which has to show the same ones after a
        // launch of its own.
        remember("names", ShelfTab::names());
    });
    life([&] {
        launch();
        EXPECT_EQ(ShelfTab::names(), remembered("names").toStringList());
        // Equal counts mean that nothing but groups is in sight after the quick grouping.
        EXPECT_EQ(all<ShelfGroupCell>().size(), ShelfTab::names().size());
        arrange("封面显示");
        EXPECT_LT(all<ShelfGroupCell>().first()->width(), 120);
    });
}
