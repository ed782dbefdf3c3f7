/*
 * Stores books in the shelf's database and reads them back through its queries: order of use,
 * kinds, search, groups, categories, and changes to single rows. The fixture creates the tables
 * and triggers, add() builds a book, lets the test change it and inserts it, and names() cuts a
 * result down to names that are easy to compare. Since add() uses the same text as id and name, a
 * test can look a book up by the name it gave. The tests share the process's clock and user
 * defaults, so what they change there has to be put back.
 */
#include "app/ZQFramework/Store/BookShelf.h"
#include "platform/core/Now.h"
#include "platform/core/UserDefaults.h"

#include <gtest/gtest.h>

using namespace ZQDatabaseManager;

namespace {
struct Shelf : testing::Test {
    // GoogleTest builds a new fixture for each test, so this runs before each of them. The
    // triggers are created only if the tables were.
    Shelf() { EXPECT_TRUE(createAllBookShelfTables() && createAllBookShelfTriggers()); }

    static Ref<ZQEBook> add(const QString& id, const std::function<void(ZQEBook&)>& change = {}) {
        // Being static, the counter runs on from test to test; a book added later therefore has a
        // later time of use, unless its change sets another.
        static double time = 9;
        const auto book = ZQEBook::buildEbook();
        book->bookId = book->name = id;
        book->operationTime = time++;
        // The change runs after the defaults and before the insert, so it can override them,
        // operationTime included, and the stored row has its values.
        if (change) change(*book);
        EXPECT_TRUE(insertModelWithObject(*book));
        return book;
    }
    static QStringList names(const QList<Ref<ZQEBook>>& books) {
        QStringList names;
        for (const auto& book : books)
            names << book->name;
        return names;
    }
};
}

TEST_F(Shelf, ListsTheBookThatWasUsedLastFirst) {
    add("first"), add("second"), add("third"); // at 9, 10 and 11: no order of texts
    // Compared as texts in falling order, "9" would come before "11" and put "first" at the top;
    // compared as numbers, 11, 10 and 9 give third, second, first.
    EXPECT_EQ(names(getAllEBooks()), (QStringList{"third", "second", "first"}));
    EXPECT_TRUE(getEBooksWithGroupId(5).isEmpty());

    add("read while the clock was ahead",
        [](ZQEBook& book) { book.operationTime = secondsSince1970() + 1e7; });
    // The book above lies 1e7 seconds ahead, about 116 days. Unless its time is taken back here,
    // it would stay above a book used one second from now.
    endUsesToCome();
    add("read now", [](ZQEBook& book) { book.operationTime = secondsSince1970() + 1; });
    EXPECT_EQ(names(getAllEBooks()).value(0), "read now");

    // A clock that went back leaves the order as it is.
    const QStringList order = names(getAllEBooks());
    // The present is saved before the clock is set back to 2000, so the saved time lies ahead of
    // the clock when endUsesToCome runs. Saved afterwards, it would not show that the clock went
    // back.
    UserDefaults::standard().set("SystemTime", millisecondsSince1970());
    setNow(QDateTime(QDate(2000, 1, 1), QTime()));
    endUsesToCome();
    // The clock's offset and the "SystemTime" entry are global and would outlast this test, so
    // both are cleared.
    millisecondsAhead = 0;
    EXPECT_EQ(names(getAllEBooks()), order);
    UserDefaults::standard().remove("SystemTime");
}

TEST_F(Shelf, FindsBooksByTheirKind) {
    add("read", [](ZQEBook& book) { book.readInterval = 0.5; });
    add("serial", [](ZQEBook& book) { book.type = ZQEBook::SerialByChapter; });
    add("followed", [](ZQEBook& book) { book.type = ZQEBook::SerialByChapter, book.isFollow = true; });
    add("sent",
        [](ZQEBook& book) { book.imported = 1, book.importMode = ZQEBook::OverWiFi, book.readInterval = 9; });
    add("poems", [](ZQEBook& book) { book.categoryId = 3; });
    add("grouped", [](ZQEBook& book) { book.categoryId = 3, book.groupId = 1; });
    // "sent" has been read for longer, 9 against 0.5, but it is an imported book and isn't listed
    // here.
    EXPECT_EQ(names(getAllReadedBooks()), QStringList("read"));
    // Both serials are listed, the one used last first: "followed" was added after "serial".
    EXPECT_EQ(names(getAllUnfinshedNovelBooks()), (QStringList{"followed", "serial"}));
    EXPECT_EQ(names(getAllFollowedNovelBooks()), QStringList("followed"));
    EXPECT_EQ(names(getAllWiFiTransferEBooks()), QStringList("sent"));
    EXPECT_EQ(names(getUngroupedEBooksWithCategoryId(3)), QStringList("poems"));
}

TEST_F(Shelf, SearchesForWhatWasTyped) {
    add("it's 100% true", [](ZQEBook& book) { book.author = "Lu Xun"; });
    add("nothing");
    // A quote and a percent sign are found as they stand, the author is searched as well as the
    // name, and upper and lower case count as the same.
    for (const char* found : {"'", "0%", "lu x", "IT'S"})
        EXPECT_EQ(names(searchWithKeyword(found)), QStringList("it's 100% true")) << found;
    // None of these may act as SQL: taken as LIKE patterns, "t%e" and "t_ue" would both match the
    // "true" in the first book's name.
    for (const char* missing : {"' OR 1=1 --", "t%e", "t_ue"})
        EXPECT_TRUE(searchWithKeyword(missing).isEmpty()) << missing;
}

TEST_F(Shelf, GroupsGoWithTheirLastBook) {
    const auto group = make<ZQEBookGroup>();
    // The group is stored before its books, because inGroup reads the group's _id each time a book
    // is added.
    insertModelWithObject(*group);
    const auto inGroup = [&](ZQEBook& book) { book.groupId = group->_id; };
    const auto first = add("first", inGroup), second = add("second", inGroup);
    // The first book leaves by moving out, the second by being deleted. After the move one book is
    // still inside and the group stays; after the deletion none is, and the group goes too.
    first->groupId = -1;
    updateModelWithModelObject(*first);
    EXPECT_EQ(getAllEBooksGroup().size(), 1);
    EXPECT_TRUE(deleteShelfBookWithProductID("second"));
    EXPECT_EQ(getAllEBooksGroup().size(), 0);
}

TEST_F(Shelf, ACategoryIsMadeOnce) {
    // An empty name is answered with -1 and makes no category, as the empty list in the next check
    // shows.
    EXPECT_EQ(getCategoryIdIfOrNotExistByName(""), -1);
    EXPECT_TRUE(getAllEBooksCategory().isEmpty());
    const qint64 poems = getCategoryIdIfOrNotExistByName("诗词");
    add("a book in between");
    EXPECT_NE(getCategoryIdIfOrNotExistByName("小说"), poems);
    // Asking again for a known name gives the first id back, even after other rows were inserted,
    // and adds no second row.
    EXPECT_EQ(getCategoryIdIfOrNotExistByName("诗词"), poems);
    EXPECT_EQ(getModelWithModelId<ZQEBookCategory>(poems)->CategoryName, "诗词");
    EXPECT_EQ(getRowCountWithName<ZQEBookCategory>("诗词"), 1);
}

TEST_F(Shelf, ARowTellsHowItsBookIsHeld) {
    // Each row pairs a type with the holding it has to give. Bought and WholeSerial are both Own
    // and whole, and only isSerial tells them apart; SerialByChapter is serial but neither whole
    // nor lent.
    const struct {
        ZQEBook::Type type;
        Holding::Right right;
        bool isSerial, isWhole, isLent;
    } cases[]{{ZQEBook::Trial, Holding::Sample, false, false, false},
              {ZQEBook::Bought, Holding::Own, false, true, false},
              {ZQEBook::Borrowed, Holding::Loan, false, true, true},
              {ZQEBook::OtherTrial, Holding::Sample, false, false, false},
              {ZQEBook::WholeSerial, Holding::Own, true, true, false},
              {ZQEBook::SerialByChapter, Holding::Chapters, true, false, false},
              {ZQEBook::Monthly, Holding::Membership, false, true, true}};
    for (const auto& test : cases) {
        const auto book = make<ZQEBook>();
        book->type = test.type;
        const Holding held = book->holding();
        EXPECT_EQ(std::tuple(held.right, held.isSerial, held.isWhole(), held.isLent()),
                  std::tuple(test.right, test.isSerial, test.isWhole, test.isLent))
            << test.type;
    }
}

TEST_F(Shelf, OnlySerialsGetNewChapters) {
    add("serial", [](ZQEBook& book) { book.type = ZQEBook::SerialByChapter; });
    add("bought", [](ZQEBook& book) { book.type = ZQEBook::Bought; });
    // The same update goes to a serial, to a bought book and to an id without a row. Only the
    // serial takes chapter 12 and, through the last argument, becomes a WholeSerial; the bought
    // book keeps 0.
    for (const char* id : {"serial", "bought", "unknown"})
        updateNovelBookType(id, 12, true);
    EXPECT_EQ(getModelWithProductId<ZQEBook>("serial")->type, ZQEBook::WholeSerial);
    EXPECT_EQ(getModelWithProductId<ZQEBook>("serial")->chapterNewIndex, 12);
    EXPECT_EQ(getModelWithProductId<ZQEBook>("bought")->chapterNewIndex, 0);

    // This time in milliseconds doesn't fit into 32 bits, so the check below also shows that the
    // column and its way back keep the full number.
    updateMonthlyPamentBookEndTime("serial", 1457161440123);
    modifyShelfBorrowBookToExpiredState("serial");
    EXPECT_EQ(getModelWithProductId<ZQEBook>("serial")->monthlyPaymentEndTime, 1457161440123);
    EXPECT_EQ(getModelWithProductId<ZQEBook>("serial")->borrowExpired, 1);
}

TEST_F(Shelf, ABookRemembersThatItWasFinished) {
    // The mark belongs to one id: finishing "finished-1" leaves "finished-2" alone, and a book
    // with an empty id can't be marked at all.
    const auto one = add("finished-1"), other = add("finished-2"), none = add("");
    one->setReadingFinished(true);
    none->setReadingFinished(true);
    EXPECT_TRUE(one->readingFinished());
    EXPECT_FALSE(other->readingFinished());
    EXPECT_FALSE(none->readingFinished());
}
