/*
 * Walks through the shelf and cloud pages and draws them in states that are worth looking at. Each
 * stop belongs to one view controller and starts from a new fixture, so it first brings about the
 * books, purchases or groups that its pictures need. A draw without a name stands beside the named
 * ones of the same stop.
 */
#include "tests/app/support/Tour.h"

#include "platform/services/PhoneStore.h"
#include "tests/app/Shelf/Cloud.h"
#include "tests/app/Shelf/ShelfTab.h"

TOUR_STOP_F(ShelfTab, BookShelfNewViewController) {
    longPress("唐诗三百首");
    tap("移出书架");
    draw("question");
    tap("移出");
    draw("empty");
    for (const auto& [name, progress] :
         {std::pair{"红楼梦", 1.0}, {"三国演义", 0.87}, {"老残游记", 0.42}, {"二十年目睹之怪现状", 0.0}}) {
        const auto book = imported(QString(name) + ".txt");
        book->readProgress = progress;
        ZQShelfInterface::updateLocalEBook(*book);
    }
    // The progress was written to the database only, so the page must read it again before it is
    // drawn.
    page().reloadBooks();
    draw();
    tap("菜单");
    draw("menu");
    tap("整理书架");
    tap("红楼梦");
    tap("三国演义");
    draw("editing");
    tap("移动到分组");
    draw("groups");
    type("新分组的名称", "四大名著");
    tap("新建");
    draw("group");
    tap("四大名著");
    draw("books-of-group");
    goBack();
    tap("菜单");
    tap("列表显示");
    draw("list");
}

TOUR_STOP_F(Cloud, ZQCloudShelfViewController) {
    signInAndOpen();
    tap("红楼梦");
    // The limit holds for the second title alone, so the picture has one transfer that broke off
    // beside one that did not.
    seller.server.breakAfter = 70'000;
    tap("呐喊");
    seller.server.breakAfter = -1;
    pass(4);
    draw();
    tap("菜单");
    draw("menu");
    tap("状态分组");
    draw("groups");
    tap("借阅");
    draw("loans");
    tap("VIP");
    draw("vip");
    tap("已购");
    tap("书友赠书");
    draw("group");
    tap({180, 150});
    goBack();
    tap("添加图书");
    draw("shelf");
}

TOUR_STOP_F(Cloud, ZQHiddenCloudBooksViewController) {
    signInAndOpen();
    choose("整理书架");
    tap("红楼梦");
    tap("背影");
    draw("hiding");
    tap("隐藏");
    goBack();
    choose("查看隐藏");
    tap("编辑");
    tap("背影");
    draw();
    tap("取消");
    // Outside of editing the same tap opens the book instead of selecting it.
    tap("背影");
    draw("detail");
}

TOUR_STOP_F(Cloud, ZQIAPBooksViewController) {
    // The purchases are put in place before the sign-in, so they are there when the application
    // looks for them.
    for (const char* title : {"西游记", "红楼梦"})
        PhoneStore::addCompletedTransaction("Reader_Book_" + QString::number(idOf(title)));
    signInAndOpen();
    goBack();
    draw("guide");
    openCloudShelf();
    tap("AppStore已购");
    draw();
}

TOUR_STOP_F(Cloud, WiFiImportViewController) {
    // Imported before the page opens, so that it has a file to list, of 90,000 bytes.
    ZQImportBookManager::defaultManager().importFile(
        written(outside.filePath("千字文.txt"), QByteArray(90'000, 'a')), ZQSandboxHelper::OverWiFi);
    open("sb://BookShelf/WiFiImportViewController");
    draw();
}
