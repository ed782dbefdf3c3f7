/*
 * Makes notes and a guide inside the reader, then looks for them in the lists of the fifth tab and
 * in a chat with a friend. FromTheReader supplies the way between the two: writeNote works on the
 * page that is shown, closeBookAndEnter leaves the book and opens a list, total and notesInBook
 * give the count as the list shows it and as the database holds it.
 */
#include "app/Services/OpenBooks/Marks/ZQBookMarkDatabaseManager.h"
#include "app/ZQ50UI/Controller/MyReadingListController.h"
#include "standin/books/Books.h"
#include "tests/app/ReaderExtras/StoreBook.h"

namespace {
// What is made in the reader is found again in the fifth tab.
struct FromTheReader : StoreBook {
    static void closeBookAndEnter(const QString& entry) {
        reader().close();
        settle();
        tap("我的");
        // The guide is not there on each visit, so it is tapped away just when it is in sight.
        if (isInSight("邀请引导")) tap("邀请引导");
        tap(entry);
    }
    static QString total() { return top<MyReadingListController>().totalCountLabel->text(); }
    static qsizetype notesInBook() {
        using namespace ZQBookMarkDatabaseManager;
        return notesForBook(QString::number(standin::Books::callToArms), ByPlace).size();
    }
    // The element must lie on the page that is shown, because its rectangle there is where the
    // long press lands.
    static void writeNote(int element, const QString& text) {
        longPress(pageView().rectsOfElements(element, element).first().center());
        tap("笔记");
        type("请输入笔记内容", text);
        tap("保存");
    }
};
}

TEST_F(FromTheReader, ANoteThatIsDeletedInTheListLeavesTheBook) {
    life([&] {
        ZQGlobal::setIsAlreadyShowDoLineTip(true);
        read("呐喊");
        // Skips the cover and short pages. The notes go to elements 60 and 120 after the page's
        // start, so the page needs enough text to hold both.
        while (pageText().size() < 150)
            tap(rightSide);
        writeNote(page().startElementIndex + 60, "留着");
        writeNote(page().startElementIndex + 120, "不要了");
        closeBookAndEnter("笔记");
        EXPECT_EQ(total(), "2");
        tap("共2条笔记");
        // Both notes have a 删除 button; the words beside it decide which one is meant.
        tap(the("删除").near("不要了"));
        tap("确定");
        see("1条笔记");
        dontSee("不要了");
        goBack();
        EXPECT_EQ(total(), "1");
        EXPECT_EQ(notesInBook(), 1);
    });
    // After a restart the deleted note must still be gone from the database, and the kept one must
    // still be listed.
    life([&] {
        launch();
        tap("书架");
        tap("呐喊");
        reader();
        EXPECT_EQ(notesInBook(), 1);
        closeBookAndEnter("笔记");
        tap("共1条笔记");
        see("留着");
    });
}

TEST_F(FromTheReader, ANoteGoesToAFriendWithItsWords) {
    ZQGlobal::setIsAlreadyShowDoLineTip(true);
    read("呐喊");
    while (pageText().size() < 150)
        tap(rightSide);
    const int word = page().startElementIndex + 60;
    writeNote(word, "开头就好");
    // A tap on a passage that has a note opens the note, from where it can be shared.
    tap(pageView().rectsOfElements(word, word).first().center());
    tap("分享");
    tap("书友");
    tap("沈书瑶");
    see("读书有感：【开头就好】");
    tap("发送");
    reader().close();
    tap("通知");
    // The message must also be found in the conversation, not just on the page that sent it.
    tap("沈书瑶");
    see("读书有感：【开头就好】");
}

TEST_F(FromTheReader, AGuideStandsAmongThePublications) {
    read("呐喊");
    readToTheEnd();
    tap("加入攻略");
    type("给攻略起个标题", "从呐喊读起");
    type("这些书好在哪里，该从哪一本读起？", "先读故乡。");
    tap("发布");
    seeGo("攻略发布成功");
    closeBookAndEnter("发布");
    tap("攻略");
    see("从呐喊读起");
    EXPECT_EQ(total(), "1");
}
