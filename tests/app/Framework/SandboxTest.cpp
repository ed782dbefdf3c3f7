/*
 * Checks the folders the app makes for itself, how their size is measured and written, and the
 * label that tells how a file was imported. The tests work on real files and links below the
 * sandbox's folders.
 */
#include "platform/core/Sandbox.h"
#include "app/ZQFramework/Store/ZQSandbox.h"
#include "app/ZQFramework/Store/ZQSandboxHelper.h"
#include "platform/core/Files.h"
#include "tests/app/support/Logged.h"

#include <gtest/gtest.h>

#include <QDir>
#include <QFileInfo>

using namespace ZQSandboxHelper;

TEST(Folders, AreMadeAndLeftOutOfBackups) {
    const QString css = ZQSandbox::cssFilesDirectory();
    EXPECT_EQ(css, Sandbox::library() + "/zqre/css");
    EXPECT_TRUE(Files::isExcludedFromBackup(css));
    // A file of that name keeps the folder from being made. The path is returned unchanged
    // nevertheless, and the failure is logged.
    Files::writeAtomically(Sandbox::library() + "/zqre/font", "a file in its place");
    expectError("can't be made");
    EXPECT_EQ(ZQSandbox::fontFilesDirectory(), Sandbox::library() + "/zqre/font"); // nowhere else
}

TEST(Folders, AreMeasuredWithAllThatIsInThem) {
    const QString folder = Sandbox::temporary() + "/measured";
    QDir().mkpath(folder + "/inner");
    Files::writeAtomically(folder + "/inner/.hidden", QByteArray(1000, 'x'));
    Files::writeAtomically(folder + "/large", QByteArray(5000, 'x'));
    QFile::link(folder + "/large", folder + "/inner/link");
    QFile::link("/nowhere", folder + "/lost");
    const qint64 entry = fileSizeAtPath(folder + "/inner"); // in memory it grows with what is in it
    // The files give 1000 + 5000, the hidden one included. The inner folder adds its own entry,
    // and a link counts as the length of its target's path: "/nowhere" has 8 characters. Following
    // the links would count the large file twice.
    EXPECT_EQ(folderSizeAtPath(folder), 6000 + entry + (folder + "/large").size() + 8);
    EXPECT_EQ(folderSizeAtPath(folder + "/missing"), 0);
}

TEST(Sizes, AreWrittenInTheLargestUnit) {
    // A unit is 1024 of the one before: 1610612736 / 1024 / 1024 / 1024 = 1.5. The 1500 are still
    // given in bytes.
    for (const auto& [size, text] :
         {std::pair(1500., "1500.00Bytes"), {2048., "2.00KB"}, {1048576., "1.00MB"}, {1610612736., "1.50GB"}})
        EXPECT_EQ(fileSizeStr(size), text);
}

TEST(Folders, FilesTellHowTheyCame) {
    const QString book = Sandbox::temporary() + "/a.txt";
    Files::writeAtomically(book, "text");
    // A file without a label counts as coming from the documents.
    EXPECT_EQ(fileImportTypeAttribute(book), FromDocuments);
    EXPECT_TRUE(setFileImportTypeAttribute(book, FromOtherApplication));
    EXPECT_EQ(fileImportTypeAttribute(book), FromOtherApplication);
    // The ending is compared without regard to case; "txt" alone is a name without an ending.
    EXPECT_EQ(importedBookTypeWithBookName("A.EPUB"), Epub);
    EXPECT_EQ(importedBookTypeWithBookName("txt"), Unknown);
}
