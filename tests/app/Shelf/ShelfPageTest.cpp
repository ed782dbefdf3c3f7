#include "platform/core/NotificationCenter.h"
#include "platform/core/Sandbox.h"
#include "tests/app/Shelf/ShelfTab.h"

using ShelfPage = ShelfTab;

TEST_F(ShelfPage, ShowsHowFarEachBookIsReadTheLastOneFirst) {
    double time = 0;
    for (const auto& [name, progress] :
         {std::pair{"红楼梦", 1.0}, {"三国演义", 0.999}, {"老残游记", 0.42}, {"二十年目睹之怪现状", 0.001}}) {
        const auto book = imported(QString(name) + ".txt");
        book->readProgress = progress;
        book->operationTime = ++time;
        ZQShelfInterface::updateLocalEBook(*book);
    }
    NotificationCenter::shared().post("UserDidLoginNotification");
    EXPECT_EQ(shown(), (QStringList{"唐诗三百首 未读", "二十年目睹之怪现状 1%", "老残游记 42%",
                                    "三国演义 99%", "红楼梦 已读完"}));
    EXPECT_NEAR(cell(2)->progressBar->width() / cell(2)->progressTrack->width(), 0.42, 0.01);
    draw("shelf-books");

    ZQImportBookManager::defaultManager().direcoryWatcherDidFoundNewFileAtPath(
        written(Sandbox::documents() + "/新书.pdf", pdf("0.8 0.7 0.5")));
    EXPECT_EQ(shown().first(), "新书 未读");
    tap("编辑");
    draw("shelf-editing");
}

TEST_F(ShelfPage, AsksBeforeItRemovesABook) {
    longPress(cell(0));
    draw("shelf-question");
    tap("取消");
    EXPECT_EQ(ids().size(), 1);
    EXPECT_EQ(navigation()->viewControllers().size(), 1);
    EXPECT_TRUE(page().emptyView->isHidden());

    tap("编辑");
    tap(cell(0)->removeButton.get());
    tap("移出");
    EXPECT_EQ(ids().size(), 0);
    EXPECT_FALSE(page().emptyView->isHidden());
    dontSee("完成");
    draw("shelf-empty");

    tap("去书城逛逛");
    EXPECT_EQ(tabs().currentIndex(), ZQRoute::BookStore);
}
