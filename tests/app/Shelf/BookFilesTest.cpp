/*
 * Checks where the files of a book lie and what happens to them when books are removed, moved into
 * place or preset. The tests write small files into the sandbox, call ZQBookFileManager or
 * ZQPresetBookManager directly, and then look at the disk. Much of it concerns what must survive:
 * files of other books, chapters of other accounts, and a target whose replacement failed.
 */
#include "app/Services/Library/Files/ZQBookFileManager.h"
#include "app/Services/Library/Files/ZQPresetBookManager.h"
#include "platform/core/UserDefaults.h"
#include "standin/users/People.h"
#include "tests/app/Shelf/Shelf.h"
#include "tests/app/support/Logged.h"
#include "tests/engine/support/EpubBuilder.h"

#include <QDir>

using namespace ZQBookFileManager;

namespace {
using BookFiles = Shelf;
}

TEST_F(BookFiles, AStoreBookIsAFileOrAFolder) {
    // With nothing on disk yet, the type of the book decides: a plain book is expected as a file,
    // a serial by the chapter as a folder.
    EXPECT_EQ(filePathOfEBook(*storeBook("1")), inStoreFolder("1.epub"));
    EXPECT_EQ(filePathOfEBook(*storeBook("1", ZQEBook::SerialByChapter)), inStoreFolder("1"));
    // The container file makes the folder count as an unpacked EPUB, so the path now points to it.
    // Once 1.epub exists too, the file wins.
    written(inStoreFolder("1/META-INF/container.xml"));
    EXPECT_EQ(filePathOfEBook(*storeBook("1")), inStoreFolder("1"));
    written(inStoreFolder("1.epub"));
    EXPECT_EQ(filePathOfEBook(*storeBook("1")), inStoreFolder("1.epub"));

    removeEBookFileWithEBook(*storeBook("1"));
    // Both forms have to go. A folder left behind would be found as the book again.
    EXPECT_TRUE(QDir(inStoreFolder("")).isEmpty());
}

TEST_F(BookFiles, ASerialLeavesTheChaptersThatOtherAccountsHavePaidFor) {
    const auto serial = storeBook("1", ZQEBook::SerialByChapter);
    // Signing in comes first, because chapterFolderOfBook gives the folder of whoever is signed
    // in.
    const auto load = [&](qint64 person) {
        signInAs(person);
        return written(chapterFolderOfBook("1") + "/1_7.html");
    };
    // The declarators run from left to right, so zhou is the account in use when the serial is
    // removed. His chapter and the shared one go, while su's stays.
    const QString others = load(standin::People::su), own = load(standin::People::zhou),
                  forAll = written(inStoreFolder("1/1_1.html"));
    removeEBookFileWithEBook(*serial);
    EXPECT_TRUE(QFileInfo::exists(others));
    EXPECT_FALSE(QFileInfo::exists(own) || QFileInfo::exists(forAll));
    signInAs(standin::People::su);
    removeEBookFileWithEBook(*serial);
    // With the last account's chapters gone, the book's folder goes as well.
    EXPECT_FALSE(QFileInfo::exists(inStoreFolder("1")));
}

TEST_F(BookFiles, NoRecordRemovesTheFilesOfOthers) {
    const QStringList others{written(inStoreFolder("2.epub")), filePathOfEBook(*imported("other.txt"))};
    // Joined to a folder's path, these names mean the folder itself, its parent, a neighbour or
    // something higher up. Removing such a path would take other books along.
    for (const char* name : {"", ".", "..", "/", "../Import", "x/../.."}) {
        for (const int isImported : {0, 1}) {
            const auto book = storeBook(name);
            // The bad name serves as product id and as import path, so both ways of finding the
            // file are tried.
            book->importPath = name;
            book->imported = isImported;
            book->importType = ZQEBook::Txt;
            removeEBookFileWithEBook(*book);
            EXPECT_TRUE(QFileInfo::exists(others[0]) && QFileInfo::exists(others[1])) << name;
        }
    }
}

TEST_F(BookFiles, AnImportedEpubGoesWithItsCover) {
    removeEBookFileWithEBook(*imported("a.epub"));
    EXPECT_TRUE(QDir(ZQSandbox::importedEpubBooksDirectory()).isEmpty());
}

TEST_F(BookFiles, APlainFileIsMoved) {
    const QString target = written(inStoreFolder("1.epub"), "old"),
                  source = written(outside.filePath("new"), "new");
    // With false as the last argument an existing target is kept, and that still counts as
    // success. The source stays too, which the later calls rely on.
    EXPECT_TRUE(moveBookFile(source, target, false, false));
    EXPECT_FALSE(moveBookFile(outside.filePath("missing"), target, false));
    // The target is a file, so no folder can be made beneath it. The failed move must leave source
    // and target as they were.
    EXPECT_FALSE(moveBookFile(source, target + "/below a file", false));
    EXPECT_EQ(Files::read(target), "old");
    EXPECT_TRUE(moveBookFile(source, target, false));
    EXPECT_EQ(Files::read(target), "new");
    EXPECT_FALSE(QFileInfo::exists(source));
}

TEST_F(BookFiles, AZipIsUnpackedWholeOrNotAtAll) {
    const std::string zip = engine::test::EpubBuilder().page("a.xhtml", "<p>a</p>").archive();
    EXPECT_TRUE(moveBookFile(written(outside.filePath("a"), QByteArray::fromStdString(zip)),
                             inStoreFolder("1"), true));
    EXPECT_TRUE(ZQSandboxHelper::directoryIsEpubFolder(inStoreFolder("1")));
    // This file is no archive. Unpacking fails without leaving a folder, and the source is used up
    // all the same, as the empty outside folder shows at the end.
    EXPECT_FALSE(moveBookFile(written(outside.filePath("b")), inStoreFolder("2"), true));
    EXPECT_FALSE(QFileInfo::exists(inStoreFolder("2")));
    EXPECT_TRUE(QDir(outside.path()).isEmpty());
}

TEST_F(BookFiles, ThePresetBookComesOnce) {
    ZQPresetBookManager::handlePresetBooks();
    ASSERT_EQ(ids().size(), 1);
    const auto book = ZQShelfInterface::lastReadBook();
    EXPECT_EQ(book->name, "唐诗三百首");
    EXPECT_EQ(book->categoryId, ZQShelfInterface::categoryIdForCategory("文学"));
    EXPECT_GT(QFileInfo(filePathOfEBook(*book)).size(), 0);

    ZQShelfInterface::deleteEBookFileAndDatabaseRecordWithProductId(book->bookId);
    // A second start must not bring back a book that the reader has deleted.
    ZQPresetBookManager::handlePresetBooks();
    EXPECT_EQ(ids(), QStringList());
    EXPECT_TRUE(QDir(inStoreFolder("")).isEmpty());
}

TEST_F(BookFiles, AFirstStartThatWasCutShortStillBringsThePresetBook) {
    // Two bytes stand for a copy that was broken off. The file's mere existence must not pass for
    // a finished copy.
    const QString halfCopied = written(inStoreFolder("tang-poems.epub"), "PK");
    ZQPresetBookManager::handlePresetBooks();
    EXPECT_GT(QFileInfo(halfCopied).size(), 2);

    // Without this mark the next call takes itself for a first start again. The book must still be
    // on the shelf once, not twice.
    UserDefaults::standard().remove("VelmoraFreeBookFirstUse");
    ZQPresetBookManager::handlePresetBooks();
    EXPECT_EQ(ids().size(), 1);
}
