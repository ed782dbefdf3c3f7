/*
 * Files become books here in three ways: a watcher reports new files in a folder, a manager takes
 * in what arrives among the documents, and a repair gives rows to files that already lie in a
 * books folder. The watcher is driven by hand, startScanDirectory first and then one
 * compareFileSize for each round, so that sizes can change between rounds.
 */
#include "platform/core/Sandbox.h"
#include "tests/app/Shelf/Shelf.h"
#include "tests/engine/support/EpubBuilder.h"

namespace {
struct Finds : Object, ZQDirectoryWatcherDelegate {
    QStringList names;
    void direcoryWatcherDidFoundNewFileAtPath(const QString& path) override {
        names << QFileInfo(path).fileName();
    }
};

using DocumentsImport = Shelf;
}

TEST_F(DocumentsImport, WaitsUntilAFileHasStoppedGrowing) {
    const auto finds = make<Finds>();
    const auto watcher = ZQDirectoryWatcher::watchFolderWithPath(outside.path(), finds);
    for (const char* name : {"whole.PDF", "growing.txt", "shrinking.txt", "other.doc", "folder/deep.txt"})
        written(outside.filePath(name));
    written(outside.filePath("empty.txt"), "");
    watcher->startScanDirectory();

    // The first round reports nothing, as a size has to be seen again before it counts as settled.
    watcher->compareFileSize();
    EXPECT_EQ(finds->names, QStringList());
    written(outside.filePath("growing.txt"), "more text");
    written(outside.filePath("shrinking.txt"), "t");
    watcher->compareFileSize();
    // Only whole.PDF kept its size over two rounds; its upper-case suffix doesn't matter.
    EXPECT_EQ(finds->names, QStringList{"whole.PDF"});
    watcher->compareFileSize();
    watcher->compareFileSize();
    // growing.txt is reported once, though the size held for two more rounds. The shrunken, the
    // empty and the nested file stay out, as does the .doc.
    EXPECT_EQ(finds->names, (QStringList{"whole.PDF", "growing.txt"}));

    EXPECT_FALSE(ZQDirectoryWatcher::watchFolderWithPath(outside.filePath("missing"), finds));
}

TEST_F(DocumentsImport, AFileThatArrivesBecomesABookUnderAFreeName) {
    imported("诗.txt");
    const auto manager = make<ZQImportBookManager>();
    // Differs from the shelved book only in the case of its suffix, which is enough to clash: it
    // becomes 诗-1.txt.
    const QString file = written(Sandbox::documents() + "/诗.TXT");

    ASSERT_TRUE(waitUntil([] { return ids().size() == 2; }));
    const auto book = ZQShelfInterface::eBookFromShelf("诗-1.txt");
    ASSERT_TRUE(book);
    EXPECT_EQ(book->name, "诗-1");
    EXPECT_EQ(std::tuple(book->imported, book->importType, book->importMode, book->downloadState),
              std::tuple(1, 1, 1, 4));
    EXPECT_FALSE(QFileInfo::exists(file));
}

TEST_F(DocumentsImport, AnEpubGoesByItsOwnTitle) {
    engine::test::EpubBuilder book;
    book.page("a.xhtml", "<p>a</p>").metadata("<dc:title>城南\n旧事</dc:title>");
    const auto row = imported("25 (library).epub", QByteArray::fromStdString(book.archive()));
    EXPECT_EQ(row->bookId, "25 (library).epub");
    // The title may come after the row, hence the wait. Its line break turns into a space.
    EXPECT_TRUE(
        waitUntil([&] { return ZQShelfInterface::eBookFromShelf(row->bookId)->name == "城南 旧事"; }));
}

TEST_F(DocumentsImport, AFileThatHasMovedAndGotNoRowIsNotLost) {
    imported("whole.txt");
    written(ZQSandbox::importedEpubBooksDirectory() + "/moved.epub");
    // A cover beside the book must not become a book itself.
    written(ZQSandbox::importedEpubBooksDirectory() + "/moved.epub.png");
    ZQImportBookManager::finishInterruptedImports();
    QStringList shelved = ids();
    shelved.sort();
    EXPECT_EQ(shelved, (QStringList{"moved.epub", "whole.txt"}));
}
