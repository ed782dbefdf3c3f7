/*
 * Packs small archives in memory, unpacks them into a subfolder of a temporary folder and checks
 * both the files written and the archives refused.
 */
#include "app/Services/OpenBooks/Kernel/UnpackArchive.h"
#include "platform/core/Files.h"
#include "tests/engine/support/TemporaryFolder.h"
#include "tests/engine/support/ZipWriter.h"

#include <QDir>

#include <gtest/gtest.h>

using engine::test::ZipWriter;

namespace {
struct UnpackArchive : testing::Test {
    engine::test::TemporaryFolder folder;
    // Has to stay below folder, because members are initialised in the order of their declaration
    // and this one asks folder for its path.
    const QString target = QString::fromStdString(folder.path()) + "/unpacked";

    bool unpack(const ZipWriter& archive) const {
        return unpackArchive(QString::fromStdString(folder.write("a.zip", archive.finish())), target);
    }
};
}

TEST_F(UnpackArchive, WritesAllFilesHoweverTheyArePacked) {
    const std::string chapter(1 << 20, 'a');
    EXPECT_TRUE(unpack(ZipWriter()
                           .add("empty/", "")
                           .add("empty.html", "")
                           .add("a/1.html", chapter)
                           .add("a/2.html", "stored", ZipWriter::Stored)));
    EXPECT_TRUE(QFileInfo(target + "/empty").isDir());
    EXPECT_EQ(Files::read(target + "/empty.html"), "");
    EXPECT_EQ(Files::read(target + "/a/1.html")->toStdString(), chapter);
    EXPECT_EQ(Files::read(target + "/a/2.html"), "stored");
}

TEST_F(UnpackArchive, RefusesWhatLiesOrLeavesTheFolderOrFillsTheDisk) {
    EXPECT_FALSE(unpack(ZipWriter().add("../outside.html", "text")));
    EXPECT_FALSE(QFile::exists(target + "/../outside.html"));
    // The text has four bytes, against the 3 and the 300 given with it here and in the next line.
    EXPECT_FALSE(unpack(ZipWriter().add("a.html", "text", ZipWriter::Deflated, 3)));
    EXPECT_FALSE(unpack(ZipWriter().add("a.html", "text", ZipWriter::Stored, 300)));
    EXPECT_FALSE(unpack(ZipWriter().add("a.html", "text").addBomb("b.html", 100 << 20)));
    // All archives of this test go to the same target, so nothing may be left of them, not even
    // a.html, which came before the bomb in the last one.
    EXPECT_TRUE(QDir(target).isEmpty());
}
