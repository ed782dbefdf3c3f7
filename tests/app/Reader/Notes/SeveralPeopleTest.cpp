/*
 * Lets two accounts and a guest take turns on one phone and checks that notes, progress, drafts,
 * letters, purchases and reading times stay with their owners, or go over when a guest's account
 * is merged. Each life is a new start of the application over the same stored data. Values needed
 * in a later life go through remember and remembered, and a person's note text serves as the key
 * for his progress. What the phone shows is compared with the server's own tables, read through
 * seller.world().
 */
#include "app/Common/UserInfo.h"
#include "app/Services/Following/ZQFollowBooksBusiness.h"
#include "app/Services/Library/ZQShelfInterface.h"
#include "app/Services/Messages/ZQIMMsgManager.h"
#include "app/Services/Purchases/IapManager.h"
#include "app/Shared/Comments/ZQInputBarView.h"
#include "platform/core/records/Database.h"
#include "platform/services/Checkout.h"
#include "standin/StandIn.h"
#include "standin/books/Books.h"
#include "standin/core/World.h"
#include "standin/posts/Posts.h"
#include "standin/users/People.h"
#include "standin/wallet/Wallet.h"
#include "tests/app/Reader/Notes/BookAndPen.h"

namespace People = standin::People;

namespace {
// Two accounts and a guest share a phone.
struct SeveralPeople : BookAndPen {
    static constexpr qint64 guest = 0;
    static constexpr const char* letter = "本周好书《西游记》";

    // The guest is 0, and for him the sign-in is left out.
    void arrive(qint64 person) {
        launch();
        if (person) comeIn(person);
    }
    void comeIn(qint64 person) {
        signInAs(person);
        if (isInSight("立刻合并")) tap("暂时不用"); // the guest's things stay his
    }
    void leave() {
        UserInfo::userLogout();
        settle();
    }

    // Everybody has bought it.
    void openBook() {
        // The shelf keeps one row for the book, so it is handed to whoever is signed in, both in
        // the record in hand and in the stored row. readAgain alone takes over the row id and
        // leaves the owner as he was, which the tests of a borrowed copy use.
        shelved->userId = UserInfo::sharedInstance().userPubId;
        if (const Ref<ZQEBook> known = ZQShelfInterface::eBookFromShelf(shelved->bookId)) {
            known->userId = shelved->userId;
            ZQShelfInterface::updateLocalEBook(*known);
        }
        readAgain();
    }
    void closeBook(double seconds) {
        reader->close();
        settle();
        const Ref<ZQEBook> book = row();
        // Written after the closing, in place of the time the test really took, so that the
        // seconds at the server can be compared exactly. 0 leaves nothing to count.
        book->readInterval = seconds;
        ZQShelfInterface::updateLocalEBook(*book);
    }
    void readAndMark(const QString& note, int page, double seconds) {
        openBook();
        // The book must look unmarked to each newcomer, though others have marked the same words
        // in it.
        EXPECT_EQ(noteTexts(), QStringList());
        writeNote("家乡", note); // everybody likes the same words
        content().gotoPageNumber(page);
        settle();
        closeBook(seconds);
        // The progress is kept under the note's text, and seeOwnMarks looks it up there.
        remember(note, progress());
    }
    float progress() const { return ZQShelfInterface::eBookFromShelf(shelved->bookId)->readProgress; }
    void seeOwnMarks(const QString& note, int page) {
        EXPECT_GT(progress(), 0);
        EXPECT_EQ(progress(), remembered(note).toFloat());
        openBook();
        EXPECT_EQ(noteTexts(), QStringList{"家乡|" + note});
        // The page is an index from 0, number() counts from 1: whoever stopped at 4 sees page 5.
        EXPECT_EQ(number(), page + 1);
        closeBook(0);
    }

    void openPost() {
        open("sb://CommentSystem/NewPostDetailController",
             {{"contentId", QString::number(standin::Posts::rules)}, {"comeFromWhere", 3}});
    }
    static UITextView* commentField() { return first<ZQInputBarView>().textView.get(); }
    void beginComment(const QString& text) {
        openPost();
        EXPECT_EQ(commentField()->text(), "");
        tap(commentField());
        type(text);
        // Goes back without sending, so the text remains as a draft for seeOwnComment to find.
        goBack();
    }
    void seeOwnComment(const QString& text) {
        openPost();
        EXPECT_EQ(commentField()->text(), text);
        goBack();
    }

    void follow(qint64 serial) {
        const auto book = ZQEBook::buildEbook();
        book->bookId = QString::number(serial);
        book->type = ZQEBook::SerialByChapter;
        book->mediaType = "1";
        ZQShelfInterface::addNovelBookToBookShelf(*book);
        // The book has to be on the shelf before its flags are stored by the update below.
        settle();
        book->isFollow = book->autoBuy = true; // as its reader notes it
        ZQShelfInterface::updateLocalEBook(*book);
    }
    QString followed(qint64 person) {
        return seller.world()
            .row("SELECT group_concat(bookId) AS books FROM followedSerials WHERE userId = ?", {person})
            .text("books");
    }

    // The server doesn't credit it.
    void payInVain() {
        // The shop reports the payment as made while the server refuses to credit it, which leaves
        // a paid purchase waiting. The reply is cleared at the end so that a later attempt can
        // succeed.
        Checkout::setOutcome(Checkout::Outcome::Paid);
        seller.setReply("creditReceipt", {.code = 500, .message = "服务器忙"});
        EXPECT_TRUE(ended(IapManager::defaultIapManager().buyVCWithID("Reader_Bells_6")).error());
        seller.clearReply("creditReceipt");
    }
    static QString restore() {
        // An empty text means that the restoring succeeded.
        return ended(IapManager::defaultIapManager().restoreComletedTransactions()).error().message;
    }
    qint64 gold(qint64 person) { return standin::bellsOf(seller.world(), person).gold; }

    static HomeMsgStore::HomeRows letters() {
        HomeMsgStore::HomeRows rows = HomeMsgStore::latestCustomMsgWithType("bell");
        // Other messages of this type may come as well, so those with another title are dropped
        // before counting.
        rows.removeIf([](const auto& row) { return row->title != letter; });
        return rows;
    }

    qint64 secondsRead(qint64 person) {
        return seller.world().number("SELECT sum(milliseconds) / 1000 FROM readingTimes WHERE userId = ?",
                                     {person});
    }
    qint64 notesInCloud(qint64 person, const QString& note) {
        return seller.world().number("SELECT count(*) FROM cloudMarks WHERE userId = ? AND record LIKE ?",
                                     {person, "%" + note + "%"});
    }
};
}

// Guest, lin and zhou each leave something behind, then each comes again and looks for it. The
// order matters: everybody returns after the others have used the same book, post and shelf.
TEST_F(SeveralPeople, EachFindsHisOwnThingsAndNobodyElses) {
    using namespace standin::Books;
    life([&] {
        arrive(guest);
        readAndMark("客人写的", 2, 0);
    });
    life([&] {
        arrive(People::lin);
        EXPECT_EQ(letters().size(), 1);
        removeRecord(*letters()[0]);
        readAndMark("晚晴写的", 4, 1000);
        beginComment("晚晴的话");
        follow(mirrorFlowers);
        // Noted before the payment, so the credit can later be recognised as exactly 600 more.
        remember("gold", gold(People::lin));
        payInVain();
        stopServer(); // her reading time waits for her
        leave();
    });
    life([&] {
        arrive(People::zhou);
        EXPECT_EQ(letters().size(), 1);
        readAndMark("远山写的", 6, 500);
        beginComment("远山的话");
        // The serial that lin follows is on the shared shelf, but her automatic buying must not
        // apply to zhou.
        EXPECT_FALSE(ZQShelfInterface::eBookFromShelf(QString::number(mirrorFlowers))->autoBuy);
        follow(scholars);
        const qint64 before = gold(People::zhou);
        // The purchase waiting on this phone is lin's. Restoring for zhou must find nothing and
        // leave his gold unchanged.
        EXPECT_EQ(restore(), "没有铃铛可以恢复");
        EXPECT_EQ(gold(People::zhou), before);
        leave();
    });
    life([&] {
        arrive(guest);
        seeOwnMarks("客人写的", 2);
    });
    life([&] {
        arrive(People::lin);
        EXPECT_EQ(letters().size(), 0) << "a deleted letter is there again";
        seeOwnMarks("晚晴写的", 4);
        seeOwnComment("晚晴的话");
        // Nobody calls restore here: signing in has to be enough for the waiting purchase to be
        // credited.
        const qint64 owed = remembered("gold").toLongLong() + 600; // comes by itself
        EXPECT_TRUE(waitUntil([&] { return gold(People::lin) == owed; }));
        leave();
    });
    life([&] {
        arrive(People::zhou);
        seeOwnMarks("远山写的", 6);
        seeOwnComment("远山的话");

        EXPECT_EQ(gold(People::lin), remembered("gold").toLongLong() + 600);
        EXPECT_EQ(followed(People::lin), QString::number(mirrorFlowers));
        EXPECT_EQ(followed(People::zhou), QString::number(scholars));
        // These are lin's 1000 seconds, held back when the server stopped and sent after her
        // return.
        EXPECT_EQ(secondsRead(People::lin), 1000);
        EXPECT_EQ(secondsRead(People::zhou), 500);
        for (const auto& [person, note] : {std::pair{People::lin, "晚晴写的"}, {People::zhou, "远山写的"}}) {
            EXPECT_EQ(notesInCloud(person, note), 1);
            // All three notes end in these characters, so a count of one shows that neither the
            // guest's nor the other person's note came along.
            EXPECT_EQ(notesInCloud(person, "写的"), 1);
        }
    });
}

// Her login runs out in the book, and until she signs in again there she is a guest.
TEST_F(SeveralPeople, WhoSignsInWhileReadingComesBackToTheFurtherPage) {
    arrive(People::lin);
    // Once the guest gets further and once the owner. Indices 4 and 9 give page 10, then 12 and 3
    // give page 13.
    for (const auto& [ownPage, guestsPage] : {std::pair(4, 9), {12, 3}}) {
        openBook();
        const int pages = content().pageCount();
        content().gotoPageNumber(ownPage);
        settle();
        // The book stays open through the logout and the new sign-in, so the pages turned in
        // between belong to the guest.
        leave();
        content().gotoPageNumber(guestsPage);
        settle();
        comeIn(People::lin);
        closeBook(0);
        const int furthest = std::max(ownPage, guestsPage) + 1;
        // Progress is the page number divided by the page count. With 40 pages, page 10 would give
        // 0.25.
        EXPECT_EQ(progress(), float(furthest) / float(pages));
        openBook();
        EXPECT_EQ(number(), furthest);
        closeBook(0);
    }
}

TEST_F(SeveralPeople, AGuestsMarksGoOverWithTheMergeWhichIsOfferedUntilItSucceeds) {
    life([&] {
        arrive(guest);
        readAndMark("客人写的", 2, 0);
        // The first merge fails at the server. The guest's things must remain and the offer return
        // at the next start, until a merge succeeds and a third start no longer asks.
        seller.setReply("mergeAuthority", {.code = 500, .message = "服务器忙"});
        signInAs(People::lin);
        tap("立刻合并");
        see("账号合并失败，是否重试？");
        tap("以后再说");
    });
    life([&] {
        launch();
        tap("立刻合并");
        // Lin is signed in now, yet she finds the guest's note and progress under the key he left.
        seeOwnMarks("客人写的", 2);
    });
    life([&] {
        launch();
        dontSee("立刻合并");
    });
}

TEST_F(SeveralPeople, WhatAGuestHasPaidInVainIsCreditedAfterTheMerge) {
    arrive(guest);
    payInVain();
    const qint64 before = gold(People::lin);
    signInAs(People::lin);
    tap("立刻合并");
    // The guest's purchase belongs to lin after the merge, so restoring succeeds for her and
    // brings the 600.
    EXPECT_EQ(restore(), "");
    EXPECT_EQ(gold(People::lin), before + 600);
}

// The shelf's copy is lin's.
TEST_F(SeveralPeople, TheSecondOwnerOfACopyHasACloudToWhichEachSignInSendsWhatWaits) {
    const auto placeOfZhou = [&] {
        // Makes one growing number of chapter and character: chapter 2, character 35 is 20035.
        // This keeps the order as long as a chapter's index stays below 10000.
        return seller.world().number("SELECT chaptersIndex * 10000 + characterIndex FROM cloudProgress "
                                     "WHERE userId = ?",
                                     {People::zhou});
    };
    shelved->bookId = QString::number(standin::bookTitled(seller.world(), "呐喊"));
    arrive(People::lin);
    openBook();
    closeBook(0);
    leave();

    comeIn(People::zhou);
    // readAgain and not openBook, so the copy remains lin's while zhou reads in it.
    readAgain();
    writeNote("家乡", "远山写的");
    content().gotoPageNumber(3);
    settle();
    closeBook(0);
    const qint64 place = placeOfZhou();
    EXPECT_GT(place, 0);
    EXPECT_EQ(notesInCloud(People::zhou, "远山写的"), 1);

    // This second reading cannot be sent. It has to wait on the phone with its place, note and
    // time.
    stopServer();
    readAgain();
    content().gotoPageNumber(7);
    settle();
    writeNote("月亮", "远山又写");
    closeBook(300);
    leave();
    startServer();
    // The server is back but nobody is signed in, so even after a minute zhou's place must be the
    // old one. His next sign-in sends it.
    pass(60);
    EXPECT_EQ(placeOfZhou(), place);
    comeIn(People::zhou);
    EXPECT_GT(placeOfZhou(), place);
    EXPECT_EQ(notesInCloud(People::zhou, "远山又写"), 1);
    EXPECT_EQ(secondsRead(People::zhou), 300);
}

// She has come to the end. Who uses the phone next turns no page.
TEST_F(SeveralPeople, AMergeWithAGuestWhoOnlyLookedLeavesABookFinished) {
    arrive(People::lin);
    openBook();
    const int last = content().pageCount();
    content().gotoPageNumber(last - 1);
    settle();
    closeBook(0);
    leave();
    // Again without changing the owner: the guest opens lin's finished copy and starts on page 1.
    readAgain();
    EXPECT_EQ(number(), 1);
    underline("月亮"); // so that there is something to merge
    closeBook(0);
    signInAs(People::lin);
    tap("立刻合并");
    // The guest's first page must not replace the end that lin had reached.
    EXPECT_EQ(progress(), 1);
    EXPECT_TRUE(row()->readingFinished());
    readAgain();
    EXPECT_EQ(number(), last);
}
