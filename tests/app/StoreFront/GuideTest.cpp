/*
 * Writes reading guides in the editor, with a title, a text and books from the shelf, the store or
 * the collection, and checks what reaches the server. The editor keeps what is not yet published,
 * so the tests reopen it after refusals and lost answers. Success is read from the articles table
 * as well as from the screen.
 */
#include "app/BookStore/Guide/CreateStrategyController.h"
#include "standin/StandIn.h"
#include "standin/books/Books.h"
#include "standin/users/People.h"
#include "tests/app/support/AppTest.h"

namespace {
class Guide : public AppTest {
protected:
    void openEditor() {
        signInAs(standin::People::lin);
        open("sb://RecommendBook/CreateStrategyController");
    }
    // Starts from the open editor. The last line makes sure that the tap on a title has led back
    // there, which the next step needs.
    void addFromTheStore(const QString& word, const QString& title) {
        tap("添加图书");
        tap("书城");
        type("书名或作者", word);
        press(Qt::Key_Return);
        tap(title);
        top<CreateStrategyController>();
    }
    // The row is empty, and so false, until an article with just this title exists.
    standin::Row published() {
        return seller.world().row("SELECT * FROM articles WHERE userId = ? AND title = '先读哪一本'",
                                  {standin::People::lin});
    }
};
}

TEST_F(Guide, IsPublishedWithTheBooksThatWereLeftInIt) {
    signInAs(standin::People::lin);
    tap("首页");
    scrollToEnd();
    tap("写攻略");
    tap("发布");
    seeGo("请填写标题");
    type("给攻略起个标题", "先读哪一本");
    type("这些书好在哪里，该从哪一本读起？", "从取经读起。");
    tap("发布");
    seeGo("请至少添加一本书");
    addFromTheStore("水浒", "水浒传");
    addFromTheStore("西游", "西游记");
    // The same book a second time is refused with a message instead of being listed twice.
    addFromTheStore("西游", "西游记");
    seeGo("这本书已经在攻略里了");
    tap(the("移除").near("水浒传"));
    tap("发布");
    EXPECT_EQ(hud(), "攻略发布成功");
    ASSERT_TRUE(published());
    // One of the two books was removed and the repeated one refused, so the field holds a single
    // id.
    EXPECT_EQ(published().number("books"), standin::Books::journeyWest);
    tap("我的");
    tap("邀请引导");
    tap("发布");
    tap("攻略");
    see("先读哪一本");

    open("sb://RecommendBook/CreateStrategyController");
    type("给攻略起个标题", "再读哪一本");
    type("这些书好在哪里，该从哪一本读起？", "从石头读起。");
    tap("添加图书");
    tap("红楼梦");
    tap("发布");
    see("再读哪一本"); // in the list below
}

TEST_F(Guide, WhatARefusalLeavesUnpublishedIsThereTheNextTime) {
    openEditor();
    type("给攻略起个标题", "先读哪一本");
    // The server refuses this text. Text and book must both survive leaving the editor.
    type("这些书好在哪里，该从哪一本读起？", "这里有盗版");
    tap("添加图书");
    tap("红楼梦"); // of the shelf
    tap("发布");
    seeGo("内容含有敏感词，请修改后再发表");
    EXPECT_FALSE(published());
    goBack();
    open("sb://RecommendBook/CreateStrategyController");
    EXPECT_EQ(top<CreateStrategyController>().contentView->text(), "这里有盗版");
    see("红楼梦");
}

TEST_F(Guide, OneThatIsListedHasArrivedThoughItsAnswerWasLost) {
    openEditor();
    type("给攻略起个标题", "先读哪一本");
    type("这些书好在哪里，该从哪一本读起？", "从石头读起。");
    tap("添加图书");
    tap("红楼梦");
    // The article gets stored, but the connection breaks before the app learns of it; -1 ends the
    // breaking.
    seller.server.breakAfter = 3;
    tap("发布");
    seller.server.breakAfter = -1;
    ASSERT_TRUE(published());
    goBack();
    open("sb://RecommendBook/CreateStrategyController");
    see("先读哪一本");
    goBack();
    tap("我的");
    tap("邀请引导");
    tap("发布");
    tap("攻略");
    // Seeing the article in the list tells the app that it has arrived.
    see("先读哪一本");
    open("sb://RecommendBook/CreateStrategyController");
    type("先读哪一本", "先读哪一本书");
    tap("发布");
    // Both titles exist now: the changed one went out as a second article and did not replace the
    // first.
    EXPECT_TRUE(published());
    EXPECT_EQ(seller.world().number("SELECT count(*) FROM articles WHERE title = '先读哪一本书'"), 1);
}

TEST_F(Guide, ThePickerPagesThroughTheCollection) {
    standin::World& world = seller.world();
    world.run("DELETE FROM storeUps");
    for (int book = 0; book < 12; ++book)
        world.insert("storeUps", {{"userId", standin::People::lin},
                                  {"type", "media"},
                                  {"targetId", standin::Books::redChamber + book},
                                  {"created", world.daysAgo(12 - book)}});
    openEditor();
    tap("添加图书");
    tap("收藏");
    scrollToEnd();
    tap("红楼梦");
    EXPECT_EQ(top<CreateStrategyController>().books.first()->mediaId.toLongLong(),
              standin::Books::redChamber);
}

TEST_F(Guide, ThePresetBookShowsItsCover) {
    signInAs(standin::People::lin);
    const auto book = make<StrategySearchBookModel>();
    book->title = "唐诗三百首";
    book->mediaPic = "cover_tang_poems.svg";
    open("sb://RecommendBook/CreateStrategyController", {{"books", QVariant::fromValue(QList{book})}});
    see("唐诗三百首");
    // The title alone would also show without its cover, so the log is asked about the picture.
    EXPECT_FALSE(logged("load image failed"));
}
