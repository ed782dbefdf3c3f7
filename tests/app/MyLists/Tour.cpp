#include "tests/app/support/Tour.h"

#include "app/UserCenter/Notes/ZQBookNoteListBusiness.h"
#include "app/UserCenter/Publications/ZQPostListBusiness.h"
#include "standin/books/Books.h"
#include "standin/plans/Plans.h"
#include "tests/app/MyLists/MainPageRows.h"

TOUR_STOP_F(OwnLists, BookCollectController) {
    collect(People::lin, "media", "SELECT id FROM books WHERE id = 2000000002");
    signInAs(People::lin);
    enter("图书");
    // Counting starts from zero, so this is the second button, and the stop needs at least two
    // collected books.
    tap(the("取消收藏").at(1));
    draw();
}

TOUR_STOP_F(OwnLists, PostStoreController) {
    collect(People::lin, "post", "SELECT id FROM posts WHERE id = 100201");
    signInAs(People::lin);
    enter("贴子");
    draw();
    // The picture is taken once the mark of a running vote has been found, between the one of the
    // opened list and the one of its end.
    see("（进行中）");
    draw("vote");
    scrollToEnd();
    draw("end");
}

TOUR_STOP_F(OwnLists, ArticleStoreController) {
    collect(People::lin, "article", "SELECT id FROM articles WHERE id = 880003");
    signInAs(People::lin);
    enter("文章");
    draw();
    scrollToEnd();
    draw("end");
}

TOUR_STOP_F(OwnLists, MyPublications) {
    signInAs(People::shen);
    enter("发布");
    draw("articles");
    // The tabs switch within the page, so one visit is enough for all three pictures.
    tap("攻略");
    draw("guides");
    tap("贴子");
    draw("posts");
}

TOUR_STOP_F(OwnLists, MyNoteController) {
    writeNotes(People::lin, standin::Books::callToArms, {{"其实地上本没有路，走的人多了，也便成了路。", ""}});
    // This book gets a note with words as well as a bare underline, so the picture of its page
    // shows both kinds.
    writeNotes(
        People::lin, standin::Books::redChamber,
        {{"满纸荒唐言，一把辛酸泪。都云作者痴，谁解其中味？", "第三次读，才觉得这二十个字已经把全书说完了。"},
         {"假作真时真亦假，无为有处有还无。", ""}});
    signInAs(People::lin);
    enter("笔记");
    draw();
    tap("红楼梦");
    draw("book");
}

TOUR_STOP_F(OwnLists, MyBars) {
    signInAs(People::shen);
    enter("书吧");
    draw("created");
    tap("加入的吧");
    draw("joined");
    // The refresh happens on the second tab, and the desk picture is taken of the list as it
    // stands afterwards.
    pullToRefresh();
    drawOnDesk("joined-desk");
    goBack();
    enter("读书活动");
    tap("发起读书活动");
    draw("choice");
    // The search is meant to match no bar, so that the last picture shows an empty result.
    type("搜索我的吧", "月球");
    tap("搜索");
    draw("none");
}

TOUR_STOP_F(OwnLists, MyPlansAndActivities) {
    standin::joinPlan(seller.world(), People::lin, standin::Plans::poems);
    signInAs(People::lin);
    enter("读书计划");
    draw("plans");
    goBack();
    enter("读书活动");
    draw("activities");
}

TOUR_STOP_F(OwnLists, EmptyLists) {
    // Only the activities are emptied by a set reply; the other lists are drawn with what the
    // world holds for this user.
    seller.setReply("myActivityList", {});
    signInAs(People::xu);
    // The first element names std::pair and so fixes the type of the whole list; the others can
    // then be plain braces.
    for (const auto& [entry, name] : {std::pair("图书", "collection"),
                                      {"笔记", "notes"},
                                      {"发布", "publications"},
                                      {"读书活动", "activities"}}) {
        enter(entry);
        draw(name);
        goBack();
    }
}

TOUR_STOP_F(OwnLists, ListsWithLongNames) {
    standin::World& world = seller.world();
    const QString name = "从百草园到三味书屋：一个关于童年、先生、蟋蟀和叫天子的很长很长的故事";
    // Each entry is the middle of an UPDATE statement, table and column together, so one loop can
    // fill them all.
    for (const char* column : {"books SET title", "books SET author", "posts SET title", "articles SET title",
                               "plans SET name", "users SET nickName", "channels SET title"})
        world.run("UPDATE " + QString(column) + " = ?", {name});
    // The id is appended, so the bars still differ in their names. SQL computes both values from
    // the row as it was, so brief receives the old name and not the long one.
    world.run("UPDATE bars SET name = ? || id, brief = name", {name});
    // The long text serves as the passage and as the words of the note, so both have to wrap.
    writeNotes(People::shen, standin::Books::redChamber, {{name, name}});
    collect(People::shen, "media", "SELECT id FROM books LIMIT 3");
    collect(People::shen, "post", "SELECT id FROM posts LIMIT 3");
    collect(People::shen, "article", "SELECT id FROM articles LIMIT 3");
    signInAs(People::shen);
    for (const auto& [entry, picture] : {std::pair("图书", "books"),
                                         {"贴子", "posts"},
                                         {"文章", "articles"},
                                         {"笔记", "notes"},
                                         {"书吧", "bars"},
                                         {"读书计划", "plans"}}) {
        enter(entry);
        draw(picture);
        // The next round starts with a tap on the tab, so the list has to be left first.
        goBack();
    }
}

TOUR_STOP_F(MainPageRows, RowsOfTheMainPage) {
    writeNotes(People::lin, standin::Books::callToArms, {{"其实地上本没有路。", ""}});
    signInAs(People::lin);
    const auto books = make<ZQStoreUpBookBusiness>();
    const auto notes = make<ZQBookNoteListBusiness>();
    const auto articles = make<ZQStoreUpArticleBusiness>();
    const auto posts = make<ZQStoreUpPostBusiness>();
    const auto published = make<ZQPostListBusiness>();
    // Three kinds of rows are joined into one table, in this order, to be seen beneath each other
    // as on the main page.
    show(rowsOf(books, books->loadStoreUpBookListWithSelfType(SelfType::own, {}, {}, 1)) +
         rowsOf(notes, notes->getBookNoteListWithPageNo({}, 1)) +
         rowsOf(articles, articles->loadStoreUpArticleListWithSelfType(SelfType::own, {}, {}, 1)));
    draw();
    show(rowsOf(posts, posts->loadStoreUpPostListWithSelfType(SelfType::own, {}, {}, 3)));
    draw("posts");
    // Here the rows are asked for as somebody else's, while the stops above show the reader's own.
    show(rowsOf(published, published->loadDataWithSelfType(SelfType::other, "1010", {})));
    draw("published");
}
