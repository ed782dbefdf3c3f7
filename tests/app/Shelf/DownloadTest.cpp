#include "app/Services/Library/Download/ZQDownloadManager.h"
#include "app/Services/Library/Download/ZQHTTPResponseSerialization.h"
#include "app/Services/Purchases/IapManager.h"
#include "app/Services/Reading/BookTap.h"
#include "app/Services/Reading/OpenBook.h"
#include "app/Shared/Books/ZQBSLoadingProgressView.h"
#include "app/Shelf/Page/ShelfItemCell.h"
#include "platform/core/Now.h"
#include "platform/ui/UINavigationController.h"
#include "standin/books/Zip.h"
#include "tests/app/Shelf/Cloud.h"

#include <QDir>

namespace {
struct Downloads : Cloud {
    ZQDownloadManager& manager = ZQDownloadManager::defaultManager();

    // Leaves a download under way that would take minutes.
    void beginSlowly(const QString& title) {
        seller.server.bytesPerSecond = 2000;
        tap(title);
        // Progress above zero means that some bytes have come, so a pause after this leaves
        // something to resume.
        EXPECT_TRUE(waitUntil([] { return first<ZQBSLoadingProgressView>().currentProgress() > 0; }));
    }
    // Needs at least one earlier request, as last() may not be called on an empty list. Without
    // the range header the transfer would have started over.
    bool lastAskedForRest() { return seller.requests("downloadMediaWhole").last().headers.contains("range"); }
    // The trial carries the store id of its title, so the whole book later meets this same row. No
    // file is written; a test that needs one puts it at pathOf(title).
    Ref<ZQEBook> shelveTrial(const QString& title, ZQEBook::DownloadState state) {
        const auto trial = storeBook(QString::number(idOf(title)), ZQEBook::Trial);
        trial->name = title;
        trial->userId = "guest";
        trial->downloadState = state;
        shelve(trial);
        return trial;
    }
    // Matches by prefix: "8" finds the folder 8 as well as 8_1.zip, and would find 80 too.
    // Leftovers of a transfer show up here whatever their suffix.
    static QStringList filesOf(const QString& id) {
        return QDir(inStoreFolder("")).entryList({id + '*'}, QDir::AllEntries);
    }
};
}

TEST_F(Downloads, ABoughtBookComesIsPausedOnTheShelfResumesAndOpens) {
    signInAndOpen();
    withoutWaiting([&] {
        beginSlowly("红楼梦");
        goBack();
        see("下载中");
        tap("红楼梦");
    });
    see("已暂停");
    // A pause that the user asked for is no failure and gives no message.
    EXPECT_EQ(hud(), "");
    EXPECT_GT(rowOf("红楼梦")->downloadProgress, 0);

    // Zero takes the brake off, so the rest comes quickly.
    seller.server.bytesPerSecond = 0;
    pass(1); // else it is a double click
    tap("红楼梦");
    EXPECT_TRUE(lastAskedForRest());
    EXPECT_TRUE(isWhole("红楼梦"));
    tap("红楼梦");
    top<ZQBaseReaderViewController>();
}

TEST_F(Downloads, ABookStaysWhereItWasTappedOnTheShelf) {
    launch();
    for (int number = 1; number <= 20; ++number)
        shelve(storeBook(QString::number(number)));
    const auto book = storeBook(QString::number(idOf("呐喊")));
    book->name = "呐喊";
    book->downloadState = ZQEBook::Paused;
    // The other twenty books come before it, so a jump to the front would put another book under
    // the finger.
    book->operationTime = 0; // so it lies last
    shelve(book);
    signInAs(standin::People::lin);
    open("sb://BookShelf");
    // The second tap goes to the same point, not to the title. It opens 呐喊 only if the download
    // has left the book where it was.
    const QPointF place = onScreen(see("呐喊")).center();
    tap(Target(place.x(), place.y()));
    EXPECT_TRUE(waitUntil([&] { return isWhole("呐喊"); }));
    pass(1); // else it is a double click
    tap(Target(place.x(), place.y()));
    auto& reader = top<ZQBaseReaderViewController>();
    EXPECT_EQ(reader.book->name, "呐喊");
    reader.close();
    settle();
    // Reading, unlike downloading, does bring the book to the front.
    EXPECT_EQ(all<ShelfItemCell>().first()->nameLabel->text(), "呐喊");
}

TEST_F(Downloads, ADoubleClickBeginsOneAndDoesNotPauseIt) {
    signInAndOpen();
    // Were the second click taken as a tap of its own, it would pause what the first one began,
    // and the book would stay incomplete.
    doubleTap("红楼梦");
    EXPECT_TRUE(isWhole("红楼梦"));
}

TEST_F(Downloads, GoOnAfterALostConnection) {
    signInAndOpen();
    // The connection breaks after 50,000 bytes; -1 below lets the transfer run through.
    seller.server.breakAfter = 50'000;
    tap("红楼梦");
    see("《红楼梦》下载失败");
    // A broken transfer is left in the same state as a paused one, so an ordinary tap goes on from
    // the bytes already here.
    EXPECT_EQ(rowOf("红楼梦")->downloadState, ZQEBook::Paused);
    seller.server.breakAfter = -1;
    pass(1);
    tap("红楼梦");
    EXPECT_TRUE(lastAskedForRest());
    EXPECT_TRUE(isWhole("红楼梦"));
}

TEST_F(Downloads, GoOnByThemselvesAfterAKill) {
    life([&] {
        signInAndOpen();
        withoutWaiting([&] {
            beginSlowly("红楼梦");
            kill();
        });
    });
    life([&] {
        // Nothing is tapped in this second run. The shelf has to resume the transfer by itself,
        // and with a range header.
        open("sb://BookShelf");
        ASSERT_TRUE(waitUntil([&] { return isWhole("红楼梦"); }));
        EXPECT_TRUE(lastAskedForRest());
    });
}

TEST_F(Downloads, TheEndOfAPausedTransferLeavesItsSuccessorAlone) {
    signInAndOpen();
    withoutWaiting([&] {
        beginSlowly("红楼梦");
        // Holds on to the first handler, because the pause and restart below put another in its
        // place under the same book. The end of the old task, reported late, must neither remove
        // the new handler nor change the row's state.
        const auto paused = manager.getDownloadHandlerWithEBook(*rowOf("红楼梦"));
        fetchOrPause(rowOf("红楼梦"));
        fetchOrPause(rowOf("红楼梦"));
        ended(paused->downloadBookFileOperation->task());
        EXPECT_TRUE(manager.getDownloadHandlerWithEBook(*rowOf("红楼梦")));
        EXPECT_EQ(rowOf("红楼梦")->downloadState, ZQEBook::Downloading);
        // Deletes the book in the middle of its transfer; afterwards not even a partly loaded file
        // may remain.
        ZQShelfInterface::deleteEBookFileAndDatabaseRecordWithProductId(rowOf("红楼梦")->bookId);
    });
    settle();
    EXPECT_EQ(filesOf(QString::number(idOf("红楼梦"))), QStringList());
}

TEST_F(Downloads, AGuestsTrialsComeWholeOnceTheBooksOwnerHasSignedIn) {
    launch();
    // One trial is unfinished and the other complete. In both cases a tap fetches the whole book
    // once its owner has signed in, and the row turns from Trial to Bought.
    shelveTrial("红楼梦", ZQEBook::Paused);
    shelveTrial("呐喊", ZQEBook::Downloaded);
    signInAs(standin::People::lin);
    open("sb://BookShelf");
    for (const char* title : {"红楼梦", "呐喊"}) {
        tap(title);
        EXPECT_TRUE(waitUntil([&] { return isWhole(title); }));
        EXPECT_EQ(rowOf(title)->type, ZQEBook::Bought);
        pass(1); // else the next tap may be taken for a double click
    }
    tap("呐喊");
    top<ZQBaseReaderViewController>();
}

TEST_F(Downloads, ATrialComesWholeOnceItsBookHasBeenBought) {
    launch();
    const auto trial = shelveTrial("西游记", ZQEBook::Downloaded);
    signInAs(standin::People::lin);
    open("sb://BookShelf");
    // The row already says Downloaded, but that holds for the trial alone. After the purchase a
    // tap has to fetch the whole book.
    IapManager::defaultIapManager().buyBookWithProduct({IapManager::productWithEBook(*trial)});
    tap("确认支付");
    tap("西游记");
    EXPECT_TRUE(waitUntil([&] { return isWhole("西游记"); }));
}

TEST_F(Downloads, ASampleCanBeReadUntilItsWholeBookIsHere) {
    launch();
    const auto sample = shelveTrial("呐喊", ZQEBook::Downloaded);
    const QByteArray content =
        standin::bookFile(seller.world().get("books", idOf("呐喊")), standin::Extent::Trial);
    written(pathOf("呐喊"), content);
    signInAs(standin::People::lin);
    open("sb://BookShelf");
    // Both have to hold during the transfer: the row still says trial, and the file has the same
    // bytes. The whole book therefore can't be written over the sample as it arrives.
    const auto isStillThere = [&] {
        return rowOf("呐喊")->isTrial() && Files::read(pathOf("呐喊")) == content;
    };
    withoutWaiting([&] {
        beginSlowly("呐喊");
        see("下载中");
        EXPECT_TRUE(isStillThere());
        pass(1); // else it is a double click
        tap("呐喊");
    });
    // With a sample in place, a paused purchase reads 未下载 instead of 已暂停, and the next tap opens
    // the sample.
    see("未下载");
    EXPECT_TRUE(isStillThere());
    pass(1);
    tap("呐喊");
    top<ZQBaseReaderViewController>().close();
    settle();

    seller.server.bytesPerSecond = 0;
    tap("呐喊");
    EXPECT_TRUE(waitUntil([&] { return isWhole("呐喊"); }));
    // The sample's row is changed in place: the type is new, the _id the same.
    EXPECT_EQ(std::tuple(rowOf("呐喊")->type, rowOf("呐喊")->_id), std::tuple(ZQEBook::Bought, sample->_id));
}

TEST_F(Downloads, WhatIsLentIsPausedAndGoesOnThoughItsSampleWasHere) {
    signInAs(standin::People::lin);
    // Both kinds of loan replace a sample. Unlike a bought book, they do show 已暂停 when paused.
    for (const auto& [tab, title, type] :
         {std::tuple{"借阅", "菜根谭", ZQEBook::Borrowed}, {"VIP", "金银岛", ZQEBook::Monthly}}) {
        const auto sample = shelveTrial(title, ZQEBook::Downloaded);
        written(pathOf(title));
        openCloudShelf(tab);
        // title is a structured binding, which not every compiler lets a lambda capture directly;
        // the init capture makes a plain variable of it.
        withoutWaiting([&, title = title] {
            beginSlowly(title);
            goBack();
            tap(title);
        });
        see("已暂停");
        seller.server.bytesPerSecond = 0;
        pass(1); // else it is a double click
        tap(title);
        EXPECT_TRUE(waitUntil([&, title = title] { return isWhole(title); }));
        EXPECT_EQ(std::tuple(rowOf(title)->type, rowOf(title)->_id), std::tuple(type, sample->_id));
    }
}

TEST_F(Downloads, WhatIsBoughtIsPausedInItsListThoughItsSampleIsHere) {
    signInAs(standin::People::lin);
    shelveTrial("呐喊", ZQEBook::Downloaded);
    written(pathOf("呐喊"));
    openCloudShelf("已购");
    withoutWaiting([&] {
        beginSlowly("呐喊");
        // The row can still say trial while the whole book loads, so its type doesn't tell. This
        // call does.
        EXPECT_TRUE(ZQShelfInterface::isWholeBookComing(*rowOf("呐喊")));
        goBack();
        openCloudShelf("已购");
        tap("呐喊"); // which shows it
        // The first tap after coming back must not pause the transfer. Only the second one, made
        // once progress is visible, does.
        EXPECT_TRUE(ZQShelfInterface::isWholeBookComing(*rowOf("呐喊")));
        EXPECT_TRUE(waitUntil([] { return first<ZQBSLoadingProgressView>().currentProgress() > 0; }));
        pass(1); // else it is a double click
        tap("呐喊");
        EXPECT_FALSE(ZQShelfInterface::isWholeBookComing(*rowOf("呐喊")));
    });
    seller.server.bytesPerSecond = 0;
    pass(1);
    tap("呐喊");
    EXPECT_TRUE(waitUntil([&] { return isWhole("呐喊"); }));
}

TEST_F(Downloads, ASampleThatGivesWayWhileItOpensDoesNotShow) {
    launch();
    const auto sample = shelveTrial("菜根谭", ZQEBook::Downloaded);
    written(pathOf("菜根谭"),
            standin::bookFile(seller.world().get("books", idOf("菜根谭")), standin::Extent::Trial));
    signInAs(standin::People::lin);
    // The opening has begun but no reader is up yet when the loan arrives and replaces the file. A
    // reader shown after that would stand for a sample that is gone.
    openBook(sample, navigation());
    const auto loan = storeBook(sample->bookId, ZQEBook::Borrowed);
    // The loan starts now and lasts 86400 seconds, one day, so it's valid throughout the test.
    loan->borrowCreateTime = secondsSince1970();
    loan->borrowDuration = 86400;
    ZQShelfInterface::downloadBookWithEbook(loan);
    settle();
    EXPECT_FALSE(qobject_cast<ZQBaseReaderViewController*>(navigation()->topViewController()));
    EXPECT_TRUE(isWhole("菜根谭"));
}

TEST_F(Downloads, TheSampleOfABookThatIsAGiftStaysUntilThatIsHere) {
    launch();
    shelveTrial("呐喊", ZQEBook::Downloaded);
    written(pathOf("呐喊"));
    signInAs(standin::People::lin);
    seller.server.bytesPerSecond = 2000;
    withoutWaiting([&] {
        // Adding the book starts its transfer. If the row became Bought right away, the sample
        // would be lost before there was anything to read instead.
        ZQShelfInterface::addBookToBookShelf(*storeBook(QString::number(idOf("呐喊"))));
        pass(1);
        EXPECT_TRUE(rowOf("呐喊")->isTrial());
        EXPECT_TRUE(QFileInfo::exists(pathOf("呐喊")));
    });
    seller.server.bytesPerSecond = 0;
    EXPECT_TRUE(waitUntil([&] { return rowOf("呐喊")->type == ZQEBook::Bought; }));
    EXPECT_TRUE(isWhole("呐喊"));
}

TEST_F(Downloads, ARefusalOrAnErrorPageGivesAMessageAndNoBook) {
    signInAndOpen();
    // Three failures with three messages: a refusal shows the server's own words, code 27010 gets
    // a fixed text in place of the server's, and a web page sent with status 200 gets the general
    // one.
    seller.setReply("downloadMediaWhole", {.code = 10012, .message = "您还没有购买这本书"});
    tap("红楼梦");
    see("您还没有购买这本书");
    seller.setReply("downloadMediaWhole", {.code = 27010, .message = "上限"});
    tap("呐喊");
    see("VIP图书最多同时下载10本");
    tap("确定");
    seller.setRawAnswer({200, {{"Content-Type", "text/html"}}, "<h1>Busy</h1>"});
    tap("朝花夕拾");
    see("《朝花夕拾》下载失败");
    for (const char* title : {"红楼梦", "呐喊", "朝花夕拾"}) {
        EXPECT_EQ(rowOf(title)->downloadState, ZQEBook::Paused);
        // The web page in particular must not end up on disk as a book.
        EXPECT_FALSE(QFile::exists(pathOf(title)));
    }
}

TEST_F(Downloads, AStartKeepsTheRowAndAFailureTheEarlierFile) {
    launch();
    const auto old = storeBook("7");
    old->groupId = 3;
    old->isNew = 0;
    shelve(old);
    written(inStoreFolder("7.epub"));
    // Without a server both downloads fail, so what is checked below is the work of the start and
    // the failure alone.
    stopServer();
    ZQShelfInterface::downloadBookWithEbook(storeBook("7"));
    ZQShelfInterface::downloadBookWithEbook(storeBook("../7"));
    settle();
    const auto row = ZQShelfInterface::eBookFromShelf("7");
    // The second storeBook("7") was given neither group nor isNew, yet the row keeps 3 and 0, and
    // there is still just one.
    EXPECT_EQ(std::tuple(ids().count("7"), row->groupId, row->isNew), std::tuple(1, 3, 0));
    EXPECT_TRUE(QFile::exists(inStoreFolder("7.epub")));
    // An id that would lead out of the store folder gets no row.
    EXPECT_FALSE(ids().contains("../7"));
}

TEST_F(Downloads, AWholeSerialIsUnpackedBesideWhatIsThere) {
    launch();
    written(inStoreFolder("8/a.html"), "old");
    seller.setFile("downloadMediaWhole", standin::zipOf({{"a.html", "new"}, {"b.html", "new"}}));
    ZQShelfInterface::downloadBookWithEbook(storeBook("8", ZQEBook::WholeSerial));
    settle();
    EXPECT_EQ(filesOf("8"), QStringList{"8"});
    // a.html was there before and keeps its "old", while b.html is added: "old" + "new". The
    // archive itself is gone by now.
    EXPECT_EQ(*Files::read(inStoreFolder("8/a.html")) + *Files::read(inStoreFolder("8/b.html")), "oldnew");

    seller.setFile("downloadMediaWhole", "no archive");
    ZQShelfInterface::downloadBookWithEbook(storeBook("9", ZQEBook::WholeSerial));
    settle();
    // The transfer succeeded but the content can't be unpacked, which counts as a failed download.
    EXPECT_EQ(ZQShelfInterface::eBookFromShelf("9")->downloadState, ZQEBook::Paused);
}

TEST_F(Downloads, AChapterComesOnceAndARefusalTellsItsPrice) {
    launch();
    const auto book = storeBook("8", ZQEBook::SerialByChapter);
    QList<ChapterDownload> ends;
    const auto note = [&](const ChapterDownload& end) { ends << end; };
    seller.setFile("downloadMedia", "pictures");
    EXPECT_TRUE(manager.downloadCartoonChapterWithBook(book, "1", {}, note));
    // The same chapter is already on its way, so this call returns false and its note is never
    // called.
    EXPECT_FALSE(manager.downloadCartoonChapterWithBook(book, "1", {}, note));
    settle();
    seller.setReply("downloadMediaBatch", {{{"buyInfo", QJsonObject{{"price", 5}}}}, 10004, "请购买"});
    manager.downloadBatchNovelChapterWithBook(book, "2", "4", 5, note);
    settle();
    // A chapter id with path steps ends in a failure that the caller hears of. It adds no file and
    // no further downloadMedia request.
    manager.downloadNovelChapterWithBook(book, "../../x", {}, note);
    settle();

    ASSERT_EQ(ends.size(), 3);
    EXPECT_EQ(std::tuple(ends[0].success, ends[1].success, ends[2].success), std::tuple(true, false, false));
    EXPECT_EQ(ends[1].buyInfo["price"].toInt(), 5);
    EXPECT_EQ(ends[1].status["code"].toInt(), 10004);
    EXPECT_EQ(QDir(inStoreFolder("8")).entryList(QDir::Files), QStringList{"8_1.zip"});
    EXPECT_EQ(seller.requests("downloadMedia").size(), 1);
}

TEST(DownloadAnswers, AreJudgedByStatusAndType) {
    const QString type = "Content-Type", disposition = "Content-Disposition";
    // A statusCode header outweighs HTTP 200. A web page passes if it is sent as an attachment,
    // but not with status 500, and 206 is fine because resumed transfers answer with it.
    const std::pair<HTTPResponse, int> cases[]{
        {{206, {{type, "application/zip"}}}, 0},
        {{200, {{type, "application/zip"}, {"statusCode", "27010"}}}, 27010},
        {{200, {{type, "text/html"}, {disposition, "attachment; filename=1.html"}}}, 0},
        {{500, {{type, "text/html"}, {disposition, "attachment; filename=1.html"}}}, 500},
        {{200, {{type, "application/json"}}}, -1016}};
    for (const auto& [head, code] : cases)
        EXPECT_EQ(ZQHTTPResponseSerialization::validateResponse(head).code, code);
}
