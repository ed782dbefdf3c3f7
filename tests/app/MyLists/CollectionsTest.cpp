#include "app/Links/Columns.h"
#include "app/UserCenter/Collections/MainPageCells.h"
#include "app/UserCenter/Lists/ItemLinks.h"
#include "app/UserCenter/Publications/ZQPostListBusiness.h"
#include "app/ZQ50API/Deeds.h"
#include "app/ZQ50API/People/Publications.h"
#include "standin/books/Books.h"
#include "standin/collections/StoreUps.h"
#include "standin/posts/Posts.h"
#include "tests/app/MyLists/MainPageRows.h"

namespace {
struct Collections : OwnLists {
    void openTwentyFiveBooks() {
        // One book per title, because the tests recognise a row by its title.
        collect(People::xu, "media", "SELECT min(id) AS id FROM books GROUP BY title ORDER BY id LIMIT 25");
        signInAs(People::xu);
        enter("图书");
    }
    // Each entry in changes is laid over the row at the same place in the server's answer, so the
    // expected layouts stand in the same order.
    void alter(const QString& type, const QList<QJsonObject>& changes) {
        alterFirst("zQReaderStoreUpList", {{"selfType", 0}, {"type", type}}, People::lin, "storeUpList",
                   changes);
    }
    static bool isStarred(int row) { return listed("isStoreUp")[row] == "true"; }
    static QString topClass() { return navigation()->topViewController()->className(); }
};
}

TEST_F(Collections, BooksComeOnceEachAndAnEmptyStarStaysEmpty) {
    openTwentyFiveBooks();
    EXPECT_EQ(header(), "图书累计25");
    const QString title = listed("bookName").first();
    // The star is emptied while later pages are still to come. The server now counts 24, yet the
    // list must load all 25 without skipping or doubling a book.
    tap(the("取消收藏").at(0));
    loadAllPages();
    const QStringList ids = listed("productId");
    EXPECT_EQ(ids.size(), 25);
    EXPECT_EQ(QSet(ids.begin(), ids.end()).size(), 25);
    // The list stands at its end here, and no row there may show the first row's empty star.
    // Seeing the title brings that row back, with its star still empty.
    dontSee("加入收藏");
    see(title);
    see("加入收藏");

    // Only a refresh drops the book that is no longer collected: 25 becomes 24.
    pullToRefresh();
    EXPECT_EQ(header(), "图书累计24");
    EXPECT_FALSE(listed("bookName").contains(title));
    tap(listed("bookName").first());
    EXPECT_EQ(topClass(), "BookDetailController");
}

TEST_F(Collections, AFailedSecondPageDoublesNoRow) {
    openTwentyFiveBooks();
    // A reply with code 200 is shown as the general text about a server fault, whereas the message
    // sent with code 7 in other tests appears word for word.
    seller.setReply("zQReaderStoreUpList", {{}, 200, "系统繁忙"});
    scrollToEnd();
    EXPECT_EQ(hud(), "抱歉，服务器故障，请稍后重试"); // the rows that are there stay
    dontSee("刷新");
    seller.clearReply("zQReaderStoreUpList");
    tap("加载失败，点击重试");
    loadAllPages();
    // removeDuplicates returns how many entries it took out, so 0 means that the retry added no
    // row twice.
    QStringList ids = listed("productId");
    EXPECT_EQ(ids.removeDuplicates(), 0);
    EXPECT_EQ(ids.size(), 25);
}

TEST_F(Collections, EachStarChangesTheServerAndARefusalSetsItBack) {
    signInAs(People::lin);
    for (const auto& [entry, key, type] : {std::tuple("图书", "productId", StoreUpType::media),
                                           {"贴子", "postId", StoreUpType::post},
                                           {"文章", "articleId", StoreUpType::article}}) {
        SCOPED_TRACE(entry);
        enter(entry);
        const QString id = listed(key).first();
        // Looks for the target id alone, whoever collected it, so it is true as long as any user
        // has it.
        const auto isOnServer = [&] {
            return seller.world().has("SELECT 1 FROM storeUps WHERE targetId = ?", {id});
        };
        seller.setReply("zQReaderStoreUpCancel", {{}, 7, "不行"});
        tap(the("取消收藏").at(0));
        EXPECT_EQ(hud(), "不行");
        // The refused tap must not leave the star empty, since the item is still collected on the
        // server.
        EXPECT_TRUE(isStarred(0));
        seller.clearReply("zQReaderStoreUpCancel");
        pass(4);
        tap(the("取消收藏").at(0));
        // Both must be gone, the star in the row and the entry on the server.
        EXPECT_FALSE(isStarred(0) || isOnServer());
        tap("加入收藏");
        EXPECT_TRUE(isStarred(0) && isOnServer());

        // Changes the item from outside the list. The first row follows, and the second keeps its
        // star, so the change reaches only the item with this id.
        Deeds::of(type, id)->setIsStoreUp(false);
        see("加入收藏");
        EXPECT_TRUE(isStarred(1));
        goBack();
    }
}

TEST_F(Collections, OfQuickTapsOnAStarTheLastCounts) {
    signInAs(People::lin);
    enter("文章");
    const QString id = listed("articleId").first();
    // Each answer takes 0.3 seconds, so the second tap comes before the first has been answered.
    // The star ends up filled, with exactly one save sent.
    seller.server.delay = 0.3;
    withoutWaiting([&] {
        tap(the("取消收藏").at(0));
        tap("加入收藏");
    });
    settle();
    EXPECT_TRUE(isStarred(0));
    EXPECT_TRUE(seller.world().has("SELECT 1 FROM storeUps WHERE targetId = ?", {id}));
    EXPECT_EQ(seller.requests("zQReaderStoreUpSave").size(), 1);
}

TEST_F(Collections, AnEmptyOneSaysSo) {
    signInAs(People::xu);
    for (const auto& [entry, text] :
         {std::pair("图书", "收藏的书"), {"贴子", "收藏的贴子"}, {"文章", "收藏的文章"}}) {
        enter(entry);
        see(text + QString(" 空空如也怎么能忍？"));
        EXPECT_EQ(header(), entry + QString("累计0"));
        goBack();
    }
}

TEST_F(Collections, ABookLeadsToItsPageWhoseStarTheListFollows) {
    signInAs(People::lin);
    enter("图书");
    const QString title = listed("bookName").first();
    // The second round relies on the first: 已收藏 takes the book out and empties the star, then 收藏
    // puts it back. The row stays in the list in between, so its title can be tapped again.
    for (const auto& [button, star] : {std::pair("已收藏", "加入收藏"), {"收藏", "取消收藏"}}) {
        tap(title);
        tap(button);
        goBack();
        see(the(star).at(0));
        EXPECT_EQ(isStarred(0), star == QString("取消收藏"));
    }
}

TEST_F(Collections, WhatIsCollectedFromWithinTheListStandsInIt) {
    signInAs(People::lin);
    enter("图书");
    const QString id = QString::number(standin::Books::waterMargin);
    dontSee("水浒传");
    // Opens the book's page on top of the list, which is still there underneath and must have
    // gained the book on return.
    open("sb://BookStore/BookDetailController", {{"saleOrProductID", id}, {"mediaID", id}, {"bookType", 1}});
    tap("收藏");
    goBack();
    see("水浒传");
}

TEST_F(Collections, APostLeadsToItsBarAndToItsPageWhoseStarTheListFollows) {
    collect(People::xu, "post", "SELECT id FROM posts WHERE id = 100003");
    signInAs(People::xu);
    enter("贴子");
    tap(&first<ZQFromView>());
    EXPECT_EQ(topClass(), "ZQBookBarViewController");
    goBack();
    tap(listed("title").first());
    // This post is already collected, so the button takes it out, although it is labelled 收藏 and
    // not 已收藏 as on a book's page.
    tap("收藏");
    goBack();
    see("加入收藏");
}

TEST_F(Collections, PostsOfEachKindGetTheirLayout) {
    // Deletion wins over the kind: the first row is a vote of type 32 but gets the plain layout,
    // while the third, also 32, gets WordVote. Type 31 gives ImageVote and 60 ReadActivity; type 7
    // depends on whether there is a small picture.
    alter("post", {{{"isDel", 1}, {"postType", 32}},
                   {{"isShow", 0}},
                   {{"postType", 32}},
                   {{"postType", 31}},
                   {{"postType", 60}},
                   {{"postType", 7}},
                   {{"smallPic1Path", ""}},
                   {{"smallPic1Path", ""}, {"remark", ""}}});
    signInAs(People::lin);
    enter("贴子");
    EXPECT_EQ(layoutsOf(list().proxy->cellViewModels).join(' '),
              "NoImageCommon NoImageCommon WordVote ImageVote ReadActivity ImageCommon NoImageCommon "
              "NoImageCommon");
    see("该贴内容已被删除！");
    see("该贴内容已被屏蔽！");
    // A deleted post can still be taken out of the collection.
    tap(the("取消收藏").at(0));
    EXPECT_FALSE(isStarred(0));
    EXPECT_EQ(seller.requests("zQReaderStoreUpCancel").size(), 1);

    // The same eight rows under the other business: votes become styles 6 and 7, the reading
    // activity shares style 1 with the post that has a picture, and a missing remark now matters,
    // giving 5 instead of 4.
    const auto posts = make<ZQStoreUpPostBusiness>();
    EXPECT_EQ(layoutsOf(MainPageRows::rowsOf(posts, posts->loadStoreUpPostListWithSelfType("0", {}, {}, 10)))
                  .join(' ')
                  .remove("Style"),
              "4 4 6 7 1 1 4 5");
}

TEST_F(Collections, ArticlesGetTheirLayoutByTheirPictures) {
    signInAs(People::lin);
    const QString picture = seller.world().text("SELECT picture FROM articles WHERE id = 880001");
    // The two loads below disagree on several rows. The deleted article, fourth, is Big in the
    // first and style 4 in the second, the style of an article without pictures. The last three,
    // all Big in the first, become 5 without a remark, 2 without the large picture and 1 without a
    // title as well.
    alter("article", {{{"pic1Path", ""}},
                      {{"newType", 5}},
                      {{"cardType", "1"}},
                      {{"isDel", 1}},
                      {{"smallPic1Path", picture}, {"cardType", "3"}},
                      {{"smallPic1Path", picture}, {"remark", ""}},
                      {{"pic1Path", ""}, {"smallPic1Path", picture}},
                      {{"pic1Path", ""}, {"smallPic1Path", picture}, {"title", ""}}});
    const auto articles = make<ZQStoreUpArticleBusiness>();
    const auto layouts = [&](const AsyncTask<>& load) {
        return layoutsOf(MainPageRows::rowsOf(articles, load)).join(' ');
    };
    EXPECT_EQ(layouts(articles->loadArticleListOnStoreUpPageWithSelfType("0", {}, {})).remove("Image"),
              "No OneThumb OneThumb Big MoreThumb Big Big Big");
    EXPECT_EQ(layouts(articles->loadStoreUpArticleListWithSelfType("0", {}, {}, 10)).remove("Style"),
              "4 2 3 4 3 5 2 1");
}

TEST_F(Collections, AnArticleLeadsToItsSourceAndToItsPageWhoseStarTheListFollows) {
    signInAs(People::lin);
    enter("文章");
    tap("红楼夜话");
    EXPECT_EQ(topClass(), "ChannelDetailController");
    goBack();
    tap("栊翠庵的茶，为什么难喝到");
    tap("取消收藏");
    goBack();
    see("加入收藏");
    tap("新书试读");
    // 3000 is also what articleTypeOfNewType gives for kind 2.
    EXPECT_EQ(navigation()->topViewController()->valueForKey("targetSource"), 3000);
}

TEST(ListedArticles, OpenAsTheirKind) {
    // Only kinds 2, 3 and 5 have a source of their own; the others tested open as 2000.
    for (const auto& [kind, source] :
         {std::pair(0, 2000), {1, 2000}, {2, 3000}, {3, 4000}, {4, 2000}, {5, 7000}, {6, 2000}})
        EXPECT_EQ(articleTypeOfNewType(kind), source) << kind;
}

TEST_F(MainPageRows, TellWhoDidWhatAndHaveAStarOnlyForTheUser) {
    signInAs(People::lin);
    const auto articles = make<ZQStoreUpArticleBusiness>();
    show(rowsOf(articles, articles->loadStoreUpArticleListWithSelfType(SelfType::other, "1001", {}, 1)));
    see("Ta收藏了一篇文章");
    see("来自频道");
    dontSee("取消收藏");
    show(rowsOf(articles, articles->loadStoreUpArticleListWithSelfType(SelfType::own, {}, {}, 1)));
    see("我收藏了一篇文章");
    see("取消收藏");

    const auto guide = ended(ZQ50API::fetchPublishInfoWithSelfType("1", "0", "1003", "10", "strategy"))
                           .result()
                           ->publishList.first();
    // The row is built by hand here, so the test says itself that it belongs to someone else; the
    // wording with Ta and the missing star depend on that.
    guide->selfType = SelfType::other;
    show({ZQ50TableViewCellViewModel::modelWithNib("ZQStoreUpCell_Style3", guide)});
    see("Ta发布了一篇攻略");
    dontSee("取消收藏");
}

TEST_F(MainPageRows, AUsersPostsGoOnAfterTheLastId) {
    signInAs(People::xu);
    const auto posts = make<ZQPostListBusiness>();
    const CellViewModels rows = rowsOf(posts, posts->loadDataWithSelfType(SelfType::other, "1010", {}));
    EXPECT_EQ(posts->postListUserInfo->nickName, "韩牧野");
    EXPECT_TRUE(layoutsOf(rows).contains("Style1"));
    show(rows);
    see("Ta发布了一篇贴子");
    // The cursor is the mediaDigestId of the last row. Asking again from there gives no rows,
    // which must count as the end of the list and not as an error.
    const QVariant cursor = posts->begin();
    EXPECT_EQ(cursor, valueAtPath(rows.last()->model, "mediaDigestId"));
    EXPECT_TRUE(rowsOf(posts, posts->loadDataWithSelfType(SelfType::other, "1010", cursor)).isEmpty());
    EXPECT_FALSE(posts->hasMoreData() || posts->error());
}

TEST_F(Collections, NoTotalIsNamedBeforeTheServerHasToldIt) {
    signInAs(People::lin);
    for (const QString entry :
         {"订单", "VIP", "铃铛", "积分", "卡券", "图书", "文章", "贴子", "笔记", "频道", "书吧", "发布"}) {
        // Stopped before the page opens, so no total can have arrived: the header ends in a dash
        // and not in a 0 that would look like an answer. After the refresh its last character is a
        // digit.
        stopServer();
        enter(entry);
        EXPECT_EQ(header().last(1), "–") << entry.toStdString();
        startServer();
        tap("刷新");
        EXPECT_TRUE(header().back().isDigit()) << entry.toStdString();
        goBack();
    }
}
