/*
 * Checks how a file from outside becomes an imported book. Each test writes a file, hands its path
 * to moveImportFileToDestinationPath and looks at the path that comes back, which is empty when
 * the import fails. Sources in the app's documents are moved, those elsewhere copied, and an EPUB
 * also gets a cover image next to it.
 */
#include "app/Services/Library/Import/BookImport.h"

#include "app/ZQFramework/Store/ZQSandbox.h"
#include "platform/core/Bundle.h"
#include "platform/core/Files.h"
#include "platform/core/Sandbox.h"
#include "tests/app/support/AppTest.h"

#include <gtest/gtest.h>

#include <QDir>
#include <QFileInfo>
#include <QImage>

using ZQSandboxHelper::moveImportFileToDestinationPath;

namespace {
struct BookImport : testing::Test {
    QTemporaryDir outside;

    static QString written(const QString& path) {
        Files::writeAtomically(path, "text");
        return path;
    }
};
}

TEST_F(BookImport, GivesEveryBookANameOfItsOwn) {
    const QString book = Sandbox::documents() + "/A book.TXT";
    const QString first = moveImportFileToDestinationPath(written(book));
    // The second file has the same name but comes as a file URL, with its space as %20. The path
    // must be decoded before the file can be found.
    const QString address = "file://localhost" + written(book).replace(' ', "%20");
    const QString second = moveImportFileToDestinationPath(address);
    // The ending is made lower case, and a name that is taken gets a number: first "A book.txt",
    // then "A book-1.txt".
    EXPECT_EQ(first, ZQSandbox::importedTxtBooksDirectory() + "/A book.txt");
    EXPECT_EQ(second, ZQSandbox::importedTxtBooksDirectory() + "/A book-1.txt");
    EXPECT_TRUE(QFileInfo::exists(first) && QFileInfo::exists(second));
    EXPECT_FALSE(QFileInfo::exists(book));
}

TEST_F(BookImport, LeavesFilesOfOthersWhereTheyAre) {
    const QString book = written(outside.filePath("a.pdf"));
    EXPECT_TRUE(QFileInfo::exists(moveImportFileToDestinationPath(book)));
    EXPECT_TRUE(QFileInfo::exists(book));
    // An intermediate copy, if one was made, must not stay behind.
    EXPECT_TRUE(QDir(Sandbox::temporary()).isEmpty());
}

TEST_F(BookImport, TakesNothingThatIsNoBook) {
    EXPECT_EQ(moveImportFileToDestinationPath(written(outside.filePath("a.doc"))), "");
    EXPECT_EQ(moveImportFileToDestinationPath(outside.filePath("missing.txt")), "");
    // A file now sits where the folder for PDFs belongs, so that folder can't be created. The
    // import has to fail and leave the source in place.
    Files::writeAtomically(Sandbox::library() + "/zqre/Books/Import/pdf", "in the folder's place");
    const QString book = written(Sandbox::documents() + "/a.pdf");
    expectError("can't be made");
    EXPECT_EQ(moveImportFileToDestinationPath(book), "");
    EXPECT_TRUE(QFileInfo::exists(book));
}

TEST_F(BookImport, AnEpubGetsACover) {
    const auto coverOf = [](const QString& book) {
        // The cover may appear after the import has returned, so the test waits for the file
        // instead of looking once.
        EXPECT_TRUE(AppTest::waitUntil([&] { return QFile::exists(book + ".png"); }));
        return QImage(book + ".png");
    };
    const QString book = moveImportFileToDestinationPath(Bundle::pathForResource("books/tang-poems.epub"));
    EXPECT_EQ(QFileInfo(book).fileName(), "tang-poems.epub");
    EXPECT_FALSE(coverOf(book).isNull());

    const QString broken = moveImportFileToDestinationPath(written(outside.filePath("broken.epub")));
    // A file that can't be read as an EPUB still gets a cover, of a fixed size.
    EXPECT_EQ(coverOf(broken).size(), QSize(336, 480));
}
