/*
 * Tests the shop's side of books: what their pages tell, who may download them whole, the files
 * and covers themselves, purchases and reading times. The tests share the BookStore fixture, which
 * sends requests through the seller and reads or changes the same world behind it. Answers are
 * often checked against that world, or against the engine that has to open the files. Where a
 * right depends on time, the world's clock is moved instead of waiting.
 */
#include "standin/books/Books.h"
#include "engine/epub/CEpubBook.h"
#include "engine/text/Unicode.h"
#include "engine/xml/XMLReader.h"
#include "standin/books/BookFiles.h"
#include "standin/books/Ownership.h"
#include "standin/reading/ReadingTimes.h"
#include "standin/shelf/Vip.h"
#include "standin/wallet/Wallet.h"
#include "tests/core/BuildFolder.h"
#include "tests/standin/Fetch.h"
#include "tests/standin/Seller.h"

#include <QCoreApplication>
#include <QFile>
#include <QImage>
#include <QPainter>
#include <QRegularExpression>
#include <QTemporaryDir>

namespace standin {
namespace {
struct BookStore : Seller {
    QJsonObject media(qint64 book, qint64 user = 0) {
        // The first medium of the answer. If there is none this is an empty object, whose keys are
        // all undefined.
        return data("getMedia", {{"saleId", book}}, user).value("mediaSale")["mediaList"][0].toObject();
    }

    // Fetches the address itself, since the answer is a file and not JSON. User 0 sends an empty
    // token.
    ServerAnswer download(qint64 book, bool isFull, qint64 user = 0, const QByteArray& range = {}) {
        const QString query = QStringLiteral("/api?action=downloadMediaWhole&mediaId=%1&isFull=%2&token=%3");
        return fetch(seller, query.arg(book).arg(int(isFull)).arg(user ? seller.tokenOf(user) : ""), range);
    }

    // A zip file, and so an EPUB, begins with "PK"; a refusal does not.
    bool getsWhole(qint64 book, qint64 user) { return download(book, true, user).body.startsWith("PK"); }
};

TEST_F(BookStore, EachKindOfBookHasTheKeysThatItsPageNeeds) {
    // Ends with a space because more keys are appended to it. The other lists end without one, as
    // two spaces in a row would give an empty key when split.
    const QString electronic =
        "clickCnt systemDate mediaId saleId chapterCnt price isWholeAuthority shelfStatus "
        "canBorrow lowestPrice relationType promotionList salePrice channelHall ";
    const QString serial = electronic + "isFull isSupportFullBuy isChapterAuthority priceUnit";
    const QMap<qint64, QString> needed{
        {MediaType::Serial, serial},
        {MediaType::Comic, serial},
        {MediaType::EBook, electronic + "isSupportDevice isbn publishDate publisher category fileSize "
                                        "freeFileSize isChannelMonth"},
        {MediaType::Paper,
         "clickCnt systemDate productId isbn publisher originalPrice stockStatus paperWordCnt "
         "giveBellStatus extract paperTop rankCategory supportSevenDays isAuthorized "
         "isSupportCod isPresale price promotionPrice"}};
    QSet<qint64> seen;
    for (const Row& book : world.rows("SELECT * FROM books")) {
        const qint64 type = book.number("mediaType"), id = book.number("id");
        // Paper books have an action and a name for their id of their own; the other three kinds
        // share getMedia.
        const QJsonObject json = type == MediaType::Paper
                                     ? data("getPaperMedia", {{"productId", id}}).value("media").toObject()
                                     : media(id);
        // A key may hold 0 or an empty text, but it must be there and not be null.
        for (const QString& key : (needed[type] + " title descs authorIntroduction categoryIds").split(' '))
            EXPECT_TRUE(!json[key].isUndefined() && !json[key].isNull()) << id << qPrintable(key);
        seen << type;
    }
    // Without this the test would pass even if a kind had no book at all.
    EXPECT_EQ(seen.size(), 4);
}

TEST_F(BookStore, TheEditionsOfAWorkLeadToEachOther) {
    const QJsonObject ebook = media(Books::redChamber);
    const QJsonValue paper = data("getPaperMedia", {{"productId", Books::paperRedChamber}}).value("media");
    EXPECT_EQ(ebook["paperMediaProductId"], paper["productId"]);
    EXPECT_EQ(paper["ebookSaleId"], ebook["saleId"]);
    // The two prices differ in unit by a hundred: 25.5 on paper stands for 2550 in the electronic
    // edition.
    EXPECT_DOUBLE_EQ(paper["price"].toDouble() * 100, ebook["lowestPrice"].toDouble());
    // The id of one edition is not found by the action for the other kind.
    EXPECT_EQ(status("getMedia", {{"saleId", Books::paperRedChamber}}), Status::NotFound);
    EXPECT_EQ(status("getPaperMedia", {{"productId", Books::redChamber}}), Status::NotFound);
}

TEST_F(BookStore, OnlyItsOwnerIsToldThatABookIsOwned) {
    EXPECT_EQ(media(Books::redChamber, People::lin)["relationType"].toInt(), Relation::Bought);
    EXPECT_EQ(media(Books::redChamber, People::lin)["isWholeAuthority"].toInt(), 1);
    EXPECT_EQ(media(Books::redChamber, People::zhou)["isWholeAuthority"].toInt(), 0);
    EXPECT_EQ(media(Books::redChamber)["isWholeAuthority"].toInt(), 0);
}

TEST_F(BookStore, TheWholeBookGoesOnlyToThoseWhoMayReadIt) {
    // Without isFull anyone gets a file, even with no user. With it, the same request is turned
    // down.
    EXPECT_TRUE(download(Books::redChamber, false).body.startsWith("PK"));
    EXPECT_TRUE(download(Books::redChamber, true).body.contains("10003"));
    EXPECT_TRUE(getsWhole(Books::redChamber, People::lin));
    EXPECT_FALSE(getsWhole(Books::redChamber, People::zhou));
    EXPECT_TRUE(getsWhole(Books::analects, newGuest()));

    world.insert("loans",
                 {{"userId", People::zhou}, {"bookId", Books::waterMargin}, {"deadline", world.inDays(7)}});
    EXPECT_TRUE(getsWhole(Books::waterMargin, People::zhou));
    // The loan's row is still there. Only the clock has gone past its deadline of seven days, and
    // that alone must close the book.
    world.setNow(world.inDays(8));
    EXPECT_FALSE(getsWhole(Books::waterMargin, People::zhou));

    // A later Relation::Gone must outweigh the earlier purchase.
    giveBook(world, People::lin, Books::redChamber, Relation::Gone);
    EXPECT_FALSE(getsWhole(Books::redChamber, People::lin));
}

TEST_F(BookStore, ADownloadGoesOnWhereItStopped) {
    const ServerAnswer whole = download(Books::tangPoems, true, People::lin);
    // Bytes count from zero, so this asks for all but the first 5000, which is what mid(5000)
    // leaves. Status 206 marks a partial answer.
    const ServerAnswer rest = download(Books::tangPoems, true, People::lin, "bytes=5000-");
    EXPECT_EQ(whole.body.size(), media(Books::tangPoems)["fileSize"].toInteger());
    EXPECT_EQ(whole.headers["content-type"], "application/octet-stream");
    EXPECT_EQ(rest.status, 206);
    // Compared within EXPECT_TRUE, so that a failure does not print two whole books.
    EXPECT_TRUE(rest.body == whole.body.mid(5000));
}

TEST_F(BookStore, TheEngineOpensEveryBookAndItsShorterTrial) {
    const QTemporaryDir folder;
    // Writes the book to a file, opens that with the engine and returns the number of pages in its
    // spine. Trial and whole get different file names, so neither overwrites the other.
    const auto pagesOf = [&](const Row& row, Extent extent) {
        QFile file(folder.filePath(row.text("id") + (extent == Extent::Trial ? "-trial.epub" : ".epub")));
        EXPECT_TRUE(file.open(QIODevice::WriteOnly));
        // The size that is announced must be that of the bytes that are made.
        EXPECT_EQ(file.write(bookFile(row, extent)), bookFileSize(row, extent));
        file.close();
        engine::CEpubBook book;
        EXPECT_TRUE(book.open(file.fileName().toStdString()));
        EXPECT_EQ(engine::utf16ToUtf8(book.title()), row.text("title").toStdString());
        // One page of the spine has no entry in the outline, in the trial as in the whole book.
        EXPECT_EQ(book.outline().size() + 1, book.spine().size());
        for (const std::string& page : book.spine())
            EXPECT_EQ(engine::XMLReader().readFile(page), engine::XMLReader::documentRead) << page;
        return book.spine().size();
    };
    for (const Row& book : world.rows("SELECT * FROM books WHERE mediaType = ?", {int(MediaType::EBook)})) {
        SCOPED_TRACE(qPrintable(book.text("work")));
        EXPECT_LT(pagesOf(book, Extent::Trial), pagesOf(book, Extent::Whole));
    }
}

TEST_F(BookStore, CoversComeInTheSizeThatTheAddressNames) {
    // The part behind the id chooses the size: "_ii_" gives 280 by 400 and "_hh_" 70 by 100. For
    // an id without a book nothing can be decoded, and an empty QImage measures 0 by 0.
    const QMap<QString, QSize> sizes{{"/covers/1900000001_ii_cover.jpg", {280, 400}},
                                     {"/covers/1900000001_hh_cover.jpg?pbookcover=0", {70, 100}},
                                     {"/covers/2000000001_b_1.jpg?pbookcover=1", {200, 200}},
                                     {"/imgother10/1/2/1900000001_cover_a_epub.jpg", {210, 300}},
                                     {"/covers/7_ii_cover.jpg", {0, 0}}};
    for (auto [path, size] : sizes.asKeyValueRange())
        EXPECT_EQ(QImage::fromData(fetch(seller, path).body).size(), size) << qPrintable(path);
}

// Writes "covers.png" in build/pictures: look at it after a change.
TEST_F(BookStore, NoTwoWorksShareACover) {
    // One row for each work, since only different works must differ in their covers.
    const Rows books = world.rows("SELECT * FROM books GROUP BY work ORDER BY min(id)");
    // Ten covers in a row, each in a cell of 200 by 280. Adding 9 rounds the rows up: 23 books
    // need 32 / 10 = 3 rows.
    QImage sheet(10 * 200, int(books.size() + 9) / 10 * 280, QImage::Format_RGB32);
    sheet.fill(Qt::lightGray);
    QPainter painter(&sheet);
    QSet<QByteArray> covers;
    for (const Row& book : books) {
        const QByteArray cover = fetch(seller, "/covers/" + book.text("id") + "_bb_cover.jpg").body;
        // Counts the different covers so far: place 12 is painted at 409, 290. A cover seen before
        // does not enlarge the set, so the next one is painted over it.
        const int place = int(covers.size());
        painter.drawImage(place % 10 * 200 + 9, place / 10 * 280 + 10, QImage::fromData(cover));
        covers << cover;
    }
    EXPECT_EQ(covers.size(), books.size());
    sheet.save(pictureFile("covers"));
}

TEST_F(BookStore, APurchaseNamesTheBellsThatWerePaid) {
    const qint64 book = Books::journeyWest, price = world.get("books", book).number("price");
    const Bells before = bellsOf(world, People::lin);
    data("payForEbooks", {{"productIds", book}, {"price", price}}, People::lin);
    const Bells after = bellsOf(world, People::lin);
    // The price changes after the purchase, so the list can only be right if it kept what was paid
    // then.
    world.update("books", book, {{"price", 1}});
    const QJsonArray purchases =
        data("getMyBoughtDetailList", {{"boughtId", book}}, People::lin)["boughtDetailList"].toArray();
    ASSERT_EQ(purchases.size(), 1);
    // Gold is the main price and silver the other; together they must make up the full price.
    EXPECT_EQ(purchases[0]["payMainPrice"].toInteger(), before.gold - after.gold);
    EXPECT_EQ(purchases[0]["paySubPrice"].toInteger(), before.silver - after.silver);
    EXPECT_EQ(before.total() - after.total(), price);
}

TEST_F(BookStore, TheVipPagePromisesOnlyBooksThatAMembershipOpens) {
    const QString page = fetch(seller, "/media/h5/zqreader50/baoyue-page.html?").body;
    int books = 0;
    // The page holds its data as JSON with escaped quotes, hence the &quot; in the pattern.
    for (const auto& book : QRegularExpression("mediaId&quot;:&quot;(\\d+)").globalMatch(page)) {
        EXPECT_TRUE(isVipBook(world, book.captured(1).toLongLong())) << qPrintable(book.captured(1));
        ++books;
    }
    // Guards against a page in which the pattern finds nothing and the loop checks nothing.
    EXPECT_GT(books, 0);
}

TEST_F(BookStore, ReadingTimesAddUp) {
    // Both lists travel as JSON written into a text, and the milliseconds may have a fraction.
    const auto upload = [&](double milliseconds, qint64 start) {
        data("batchUpdateBookCloudSyncReadingTime",
             {{"readingTimes",
               QString(R"([{"productId": "1900000001", "readingTime": %1}])").arg(milliseconds)},
              {"timeIntervals", QString(R"([{"productId": "1900000001", "startTime": %1, "endTime": %2}])")
                                    .arg(start)
                                    .arg(start + 9)}},
             People::lin);
    };
    upload(90'000.5, world.daysAgo(1));
    upload(150'000, world.now());
    // 1.5 and 2.5 minutes make 4. Cutting each down first would give 3, rounding each up would
    // give 5.
    EXPECT_EQ(minutesRead(world, People::lin), 4);
    EXPECT_EQ(daysRead(world, People::lin), 2);
    EXPECT_EQ(minutesRead(world, People::zhou), 0);
}
}
}
