/*
 * Fetches posts through the app's own API, adjusts them for the rows under test and shows the rows
 * on a page with nothing else on it.
 */
#include "tests/app/Votes/PostList.h"

#include "app/ZQ50API/Post/PostActions.h"
#include "platform/ui/UIViewController.h"
#include "standin/books/Books.h"
#include "standin/pictures/Pictures.h"

// Waits for the request to end, so the caller gets a complete model that it may change freely
// before making a row of it.
Ref<BarPostListModel> PostList::post(qint64 id) {
    const auto made =
        ended(ZQ50API::fetchPostDetailWithArticleId(QString::number(id))).result()->articleDetailModel;
    made->content = seller.world().get("posts", id).text("content"); // lists get it without markup
    return made;
}

Ref<BarPostListModel> PostList::activityPost(qint64 completion) {
    // Stored picture addresses begin with what served("") returns. That part is cut off and the
    // rest is put behind the address of the running server, where the picture can really be
    // loaded.
    const auto reachable = [this](const QString& served) {
        return seller.address(served.mid(standin::served("").size()));
    };
    // An ordinary post is loaded and turned into an activity by its type and planActivityInfo.
    // Completion is a percentage and may exceed 100.
    const Ref<BarPostListModel> made = post(standin::Posts::discussed);
    made->type = BarPostListModel::ReadingActivity;
    made->planActivityInfo = ZQModel::modelWithDictionary<Activitylist>(
        {{"name", "三十天读完四大名著"},
         {"descs", "每天一小时，和书友们一起，把一直想读而没有读完的书读完。完成的人都有奖励。"},
         {"imgUrl", reachable(standin::pictureAddress("river"))},
         {"completion", completion},
         {"createTime", seller.world().daysAgo(3)},
         {"browseCount", 12},
         {"joinPeople", 3},
         {"remainDays", 5}});
    for (const standin::Row& book : seller.world().rows("SELECT * FROM books LIMIT 4")) {
        made->planActivityInfo->trainings << make<Trainings>();
        made->planActivityInfo->trainings.last()->coverPic = reachable(standin::coverOf(book));
    }
    return made;
}

// Each call pushes another page and replaces the proxy of the one before. settle() at the end lets
// the rows be laid out, so tests can measure them at once.
void PostList::show(const CellViewModels& rows) {
    const auto table = make<UITableView>();
    table->setSeparatorStyle(UITableView::SeparatorNone);
    const auto page = make<UIViewController>();
    page->setView(table);
    push(page);
    proxy = make<ZQ50TableViewProxy>(table.get(), Signal<CellViewModels>::just(rows), 200,
                                     CellEvent::command(table, handlePostRowEvent));
    settle();
}
