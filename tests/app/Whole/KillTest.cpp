#include "app/IM/Store/ChatStore.h"
#include "app/UserCenter/Shelf/Download/ZQDownloadHandler.h"
#include "app/UserCenter/Shelf/ZQShelfInterface.h"
#include "platform/ui/UIScreen.h"
#include "standin/StandIn.h"
#include "standin/books/Ownership.h"
#include "standin/messaging/Custom.h"
#include "standin/users/Users.h"
#include "standin/wallet/Wallet.h"
#include "tests/app/support/AppTest.h"
#include "tests/app/support/TestProcess.h"

#include <QDirIterator>
#include <QRandomGenerator>

#include <sqlite3.h>
#include <thread>

namespace {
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

// The process ends at any moment of some work, again and again. KILLS says how often.
class Kills : public AppTest {
protected:
    static constexpr qint64 xu = standin::People::xu, zhou = standin::People::zhou;
    const int kills = qEnvironmentVariableIsSet("KILLS") ? qEnvironmentVariableIntValue("KILLS") : 3;

    // Each life begins with `resume`, which checks what the last one has left.
    void killWhile(int longestMilliseconds, const Steps& resume, const Steps& work) {
        life([&] { signInAs(xu); });
        for (int round = 0; round < kills; ++round)
            life([&] {
                beginWith(resume);
                std::thread killer([time = QRandomGenerator::global()->bounded(longestMilliseconds * 1000)] {
                    std::this_thread::sleep_for(std::chrono::microseconds(time));
                    TestProcess::end(TestProcess::WantsNextLife);
                });
                work();
                killer.join();
            });
    }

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
        if (TestProcess::current().life == 1) remember("read", QStringList());
        tap("唐诗三百首");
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
    const auto nextBook = [&] {
        return world.text(
            "SELECT min(id) FROM books WHERE mediaType = 2 AND price > 0 AND id NOT IN (SELECT bookId FROM "
            "bookPromotions UNION SELECT bookId FROM ownedBooks WHERE userId = ?)",
            {xu});
    };
    const auto openPageOf = [&](const QString& id) {
        open("sb://BookStore/BookDetailController",
             {{"saleOrProductID", id}, {"mediaID", id}, {"bookType", 2}});
    };
    const auto bellsAndBooks = [&] {
        return standin::bellsOf(world, xu).total() +
               world.number("SELECT total(price) FROM books JOIN ownedBooks ON bookId = id WHERE userId = ?",
                            {xu});
    };
    const auto buy = [&] {
        tap("购买");
        tap("确认支付");
    };
    killWhile(
        500,
        [&] {
            if (TestProcess::current().life == 1) {
                standin::giveBells(world, xu, standin::Bell::Gold, 100'000, "充值");
                remember("wealth", bellsAndBooks());
            }
            EXPECT_EQ(bellsAndBooks(), remembered("wealth").toLongLong());
            seller.server.bytesPerSecond = 100'000;
            openPageOf(nextBook());
        },
        buy);
    life([&] {
        beginWith([&] { EXPECT_EQ(bellsAndBooks(), remembered("wealth").toLongLong()); });
        for (const standin::Row& owned : world.rows("SELECT * FROM ownedBooks WHERE userId = ?", {xu})) {
            const auto book = ZQShelfInterface::eBookFromShelf(owned.text("bookId"));
            if (!book) continue; // it waits on the cloud shelf
            if (!ZQShelfInterface::isReadyToOpen(*book)) ZQShelfInterface::downloadBookWithEbook(book);
            EXPECT_TRUE(waitUntil([&] {
                return ZQShelfInterface::isReadyToOpen(*ZQShelfInterface::eBookFromShelf(book->bookId));
            })) << book->name.toStdString();
        }
    });
}

TEST_F(Kills, WhileMessagesComeEachIsKeptOnceAndInOrder) {
    standin::World& world = seller.world();
    const auto sent = [&] { return world.number("SELECT count(*) FROM letters"); };
    killWhile(
        60, [] {},
        [&] {
            for (int message = 0; message < 10; ++message) {
                world.transaction([&] { standin::sendChat(world, zhou, xu, QString::number(sent())); });
                seller.relay.deliver();
                settle();
            }
        });
    life([&] {
        beginWith([&] {
            ASSERT_TRUE(waitUntil([&] { return !world.has("SELECT 1 FROM letters WHERE NOT isConfirmed"); }));
        });
        const ChatStore::ChatRows rows = ChatStore::messagesAfter(standin::imAccountOf(zhou), 0);
        ASSERT_EQ(rows.size(), sent());
        for (qsizetype index = 0; index < rows.size(); ++index)
            EXPECT_EQ(rows[index]->content, QString::number(index));
    });
}
