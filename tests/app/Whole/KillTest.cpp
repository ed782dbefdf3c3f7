/*
 * Every test here gives killWhile() a way to resume and some work. The process is ended from a
 * second thread at a random moment of the work, and the next life checks the databases, launches
 * the app and resumes. What must hold across lives is kept with remember() or stands in the
 * seller's world. A last life, which nobody kills, then compares the app with it: pages read,
 * bells spent, messages sent.
 */
#include "app/Services/Library/Download/ZQDownloadHandler.h"
#include "app/Services/Library/ZQShelfInterface.h"
#include "app/Services/Messages/ZQIMMsgManager.h"
#include "platform/ui/UIScreen.h"
#include "standin/StandIn.h"
#include "standin/books/Books.h"
#include "standin/books/Ownership.h"
#include "standin/messaging/Custom.h"
#include "standin/users/Users.h"
#include "standin/wallet/Wallet.h"
#include "tests/app/support/AppTest.h"
#include "tests/app/support/TestProcess.h"
#include "tests/engine/support/EpubBuilder.h"
#include "tests/engine/support/TemporaryFolder.h"

#include <QDirIterator>
#include <QRandomGenerator>

#include <sqlite3.h>
#include <thread>

namespace {
// Gives "ok" for a sound database, otherwise the complaints strung together. A file that can't be
// opened leaves the verdict empty, which fails the comparison as well. It is opened for writing
// because SQLite may first have to roll back or recover what the kill cut short.
QString integrityOf(const QString& file) {
    sqlite3* database = nullptr;
    QString verdict;
    const auto take = [](void* text, int, char** values, char**) {
        *static_cast<QString*>(text) += values[0];
        return 0;
    };
    sqlite3_open_v2(qPrintable(file), &database, SQLITE_OPEN_READWRITE, nullptr);
    sqlite3_exec(database, "PRAGMA integrity_check", take, &verdict, nullptr);
    sqlite3_close(database);
    return verdict;
}

// Has at least so many pages, no two of which look alike.
std::string bookOfPages(int count) {
    // A chapter takes 20 * 15 = 300 sentences, and the count runs on from one chapter to the next,
    // so each paragraph starts with a number of its own. Whole chapters are made: 8 pages give one
    // chapter, 42 give three with 900 sentences.
    constexpr int sentencesOfAPage = 15, pagesOfAChapter = 20;
    engine::test::EpubBuilder book;
    int sentence = 0;
    for (int page = 0; page < count; page += pagesOfAChapter) {
        std::string body;
        for (int last = sentence + pagesOfAChapter * sentencesOfAPage; sentence < last; ++sentence)
            body += "<p>" + std::to_string(sentence) + " 江水在夜里涨了起来，照着两岸的花林。</p>";
        book.page(std::to_string(page) + ".xhtml", body);
    }
    return book.archive();
}

// The process ends at any moment of some work, again and again. KILLS says how often.
class Kills : public AppTest {
protected:
    static constexpr qint64 xu = standin::People::xu, zhou = standin::People::zhou;
    const int kills = qEnvironmentVariableIsSet("KILLS") ? qEnvironmentVariableIntValue("KILLS") : 3;

    // Each life begins with `resume`, which checks what the last one has left.
    void killWhile(int longestMilliseconds, const Steps& resume, const Steps& work) {
        // Signing in has a life to itself and is never interrupted. The first round is then life
        // 1, in which the tests below lay their ground.
        life([&] { signInAs(xu); });
        for (int round = 0; round < kills; ++round)
            life([&] {
                beginWith(resume);
                const double part = QRandomGenerator::global()->generateDouble();
                // Squaring draws the moments towards the start: with 200 ms, a part of 0.5 gives
                // 50 ms, so half of the kills fall into the first quarter.
                const std::chrono::duration<double, std::milli> time(longestMilliseconds * part * part);
                std::thread killer([time] { // rather early, for most happens then
                    std::this_thread::sleep_for(time);
                    TestProcess::end(TestProcess::WantsNextLife);
                });
                work();
                // Work that is done early waits here, so that this life too ends by the kill.
                killer.join();
            });
    }

    // The files are checked before the launch, while they are still as the kill left them. Once
    // the app runs, it may write to them.
    void beginWith(const Steps& resume) {
        for (QDirIterator files(TestProcess::current().home(), {"*.db"}, QDir::Files,
                                QDirIterator::Subdirectories);
             files.hasNext();)
            EXPECT_EQ(integrityOf(files.next()), "ok") << files.fileName().toStdString();
        launch();
        resume();
    }
};
}

// Pages are told apart by their pixels. The one that opens is the last that was seen, or one that was not
// yet.
TEST_F(Kills, WhileReadingThePlaceIsKept) {
    // Gives whether the page is new, and notes it if so. With A and B noted, B passes as the last
    // one seen and a new C is added, but A fails, since the reader would have fallen back.
    const auto notePage = [] {
        const QImage text = UIScreen::mainScreen().picture().copy(0, 200, 750, 900);
        const QString page = QString::number(qHashBits(text.constBits(), text.sizeInBytes()));
        QStringList read = remembered("read").toStringList();
        const bool isNew = !read.contains(page);
        EXPECT_TRUE(isNew || read.last() == page);
        if (isNew) remember("read", read << page);
        return isNew;
    };
    const auto reopen = [&] {
        if (TestProcess::current().life > 1) {
            tap("夜航船");
            settle();
            if (isInSight("仍要打开这本书吗？")) tap("打开"); // the kill came while something read it
        } else {
            remember("read", QStringList());
            const engine::test::TemporaryFolder folder;
            // Three kills ask for 8 pages. The first page and two turns in each of three lives
            // make 7 at most, so the book never ends before the turning does.
            openFromOutside(QString::fromStdString(folder.write("夜航船.epub", bookOfPages(2 * kills + 2))));
        }
        // Either answer will do here: the kill may have come before or after the turned page was
        // noted. During the work each turn must bring a new page.
        notePage();
    };
    killWhile(200, reopen, [&] {
        for (int turn = 0; turn < 2; ++turn) {
            tap({350, 333});
            EXPECT_TRUE(notePage());
        }
    });
    life([&] {
        beginWith(reopen);
        EXPECT_LE(remembered("read").toStringList().size(),
                  2 * kills + 1); // a page looks the same in each life
    });
}

TEST_F(Kills, WhileBuyingAndDownloadingEachBookIsPaidOnceAndReadInTheEnd) {
    standin::World& world = seller.world();
    // Each life buys a copy of the same book under a new id, so it never meets one that is already
    // owned. The old id has to be left out for the insert to give another.
    const auto openPageOfNewEdition = [&] {
        QVariantMap columns = world.get("books", standin::Books::journeyWest).json().toVariantMap();
        columns.remove("id");
        const QString id = QString::number(world.insert("books", columns));
        open("sb://BookStore/BookDetailController",
             {{"saleOrProductID", id}, {"mediaID", id}, {"bookType", 2}});
    };
    // Stays the same through any number of purchases: a book of 500 takes 500 bells and adds 500
    // in books. Bells taken without a book, or twice for one, make it smaller. A book given
    // without payment makes it larger.
    const auto bellsAndBooks = [&] {
        return standin::bellsOf(world, xu).total() +
               world.number("SELECT total(price) FROM books JOIN ownedBooks ON bookId = id WHERE userId = ?",
                            {xu});
    };
    const auto chooseBook = [&] {
        if (TestProcess::current().life == 1) {
            standin::giveBells(world, xu, standin::Bell::Gold, 100'000, "充值");
            remember("wealth", bellsAndBooks());
        }
        EXPECT_EQ(bellsAndBooks(), remembered("wealth").toLongLong());
        // Slows the download down, so that kills can also fall into the middle of it.
        seller.server.bytesPerSecond = 100'000;
        openPageOfNewEdition();
        tap("全本下载");
        see("确认支付");
    };
    killWhile(500, chooseBook, [] { tap("确认支付"); });
    life([&] {
        beginWith(chooseBook);
        seller.server.bytesPerSecond = 0;
        tap("确认支付");
        EXPECT_EQ(bellsAndBooks(), remembered("wealth").toLongLong());
        const standin::Rows bought = world.rows("SELECT * FROM ownedBooks WHERE userId = ?", {xu});
        // Whole division: with 3 kills one book is enough, with 100 it takes at least 6.
        EXPECT_GT(bought.size(), kills / 20); // a few kills may all come before the payment
        int waiting = 0;
        for (const standin::Row& owned : bought) {
            const auto book = ZQShelfInterface::eBookFromShelf(owned.text("bookId"));
            // The increment is never zero here, so it only counts along and doesn't change the
            // condition.
            if (!book && ++waiting) continue; // on the cloud shelf
            // A download that a kill has cut off is begun again. The wait reads the shelf anew
            // each time, since `book` is the row as it was before.
            if (!book->holding().isHere) ZQShelfInterface::downloadBookWithEbook(book);
            EXPECT_TRUE(waitUntil([&] {
                return ZQShelfInterface::eBookFromShelf(book->bookId)->holding().isHere;
            })) << book->name.toStdString();
        }
        std::printf("Of %lld books that were bought %d wait on the cloud shelf\n", bought.size(), waiting);
    });
}

TEST_F(Kills, WhileChattingEachMessageArrivesOnceAndInOrder) {
    standin::World& world = seller.world();
    const QString own = standin::imAccountOf(xu), other = standin::imAccountOf(zhou);
    const auto lettersFrom = [&](const QString& sender) {
        return world.number("SELECT count(*) FROM letters WHERE sender = ?", {sender});
    };
    killWhile(
        60, [] {},
        [&] {
            for (int message = 0; message < 10; ++message) {
                // Each message says how many came before it: 0, 1, 2 and so on. Counting and
                // sending share one transaction, so a kill between them leaves neither a gap nor a
                // number used twice.
                world.transaction(
                    [&] { standin::sendChat(world, zhou, xu, QString::number(lettersFrom(other))); });
                seller.relay.deliver();
                ZQIMMsgManager::sharedManager().send(
                    ChatStore::messageConfigureWithContent("嗯", ChatKind::Text, {.imAccount = other}));
                settle();
            }
        });
    life([&] {
        beginWith([&] {
            // Messages may still be on their way after the launch. Comparing before all are
            // confirmed would find too few.
            ASSERT_TRUE(waitUntil([&] {
                return !world.has("SELECT 1 FROM letters WHERE receiver = ? AND NOT isConfirmed", {own});
            }));
        });
        qint64 come = 0, gone = 0;
        for (const Ref<ZQChatTextModel>& row : ChatStore::messagesAfter(other, 0)) {
            if (row->mfrom == other) {
                EXPECT_EQ(row->content, QString::number(come++));
                continue;
            }
            ++gone;
            // A message can have arrived although the app was killed before it knew. Sending it
            // again must then not make a second letter, which the last comparison checks: as many
            // letters as the chat has rows of one's own.
            if (row->sendStatus == ZQChatTextModel::Sent) continue;
            EXPECT_EQ(row->sendStatus, ZQChatTextModel::Failed); // which offers to send it again
            EXPECT_TRUE(ended(ZQIMMsgManager::sharedManager().send(row)).succeeded());
        }
        EXPECT_EQ(come, lettersFrom(other));
        EXPECT_EQ(gone, lettersFrom(own));
    });
}
