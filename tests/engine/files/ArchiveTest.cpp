/*
 * Builds small zip and gzip files in memory, writes them to a temporary folder and reads entries
 * back through paths of the form "archive:entry", which can be nested. ZipWriter makes the bytes,
 * folder.write stores them and gives the path, and contentOf or a stream of ZLFile reads the
 * entry. The captured log counts as a result too: where a test looks at it, harmless oddities must
 * leave it empty, while data that is damaged, cut off or too large must be named in it.
 */
#include "engine/files/ZLFile.h"
#include "engine/files/ZLInflater.h"
#include "engine/files/ZLZipCatalog.h"
#include "engine/text/CodeConverter.h"
#include "engine/text/Strings.h"
#include "engine/text/Unicode.h"
#include "tests/engine/support/LogCapture.h"
#include "tests/engine/support/TemporaryFolder.h"
#include "tests/engine/support/ZipWriter.h"

#include <gmock/gmock.h>
#include <sstream>
#include <thread>

namespace engine::test {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

// Copies the bytes, since the FileContent they come from is gone at the end of the expression.
std::string contentOf(const std::string& path) { return std::string(readFileContent(path).bytes()); }

// The number changes from line to line, so bytes from a wrong offset are likely to show. 20,000
// lines make 208,890 bytes: six fixed characters and one to five digits a line.
std::string longText(int lines) {
    std::string text;
    for (int i = 0; i < lines; ++i)
        text += "line " + std::to_string(i) + "\n";
    return text;
}

// GoogleTest makes a new fixture for each test, so a test starts with a folder and a log of its
// own.
class ArchiveTest : public testing::Test {
protected:
    TemporaryFolder folder;
    LogCapture log;
};

TEST_F(ArchiveTest, ReadsEntriesWhateverTheCaseOfTheirNames) {
    const std::string text = longText(20000);
    const std::string book = folder.write(
        "Book.EPUB",
        ZipWriter().add("OEBPS\\Text\\Ch1.xhtml", text).add("mimetype", "x", ZipWriter::Stored).finish());

    EXPECT_EQ(contentOf(book + ":oebps/Text/CH1.xhtml"), text);
    EXPECT_EQ(contentOf(book + ":mimetype"), "x");
    // Names come back in lower case, with forward slashes and sorted: "mimetype" was added last
    // but is listed first.
    EXPECT_THAT(ZLFile(book).directory()->listFiles(true), ElementsAre("mimetype", "oebps/text/ch1.xhtml"));
    EXPECT_TRUE(ZLFile(book + ":OEBPS/Text/Ch1.xhtml").exists());
    EXPECT_FALSE(ZLFile(book + ":oebps/text/ch2.xhtml").exists());
    // A missing entry is an ordinary answer: open() gives false and nothing is logged.
    EXPECT_FALSE(ZLFile(book + ":oebps/text/ch2.xhtml").inputStream()->open());
    EXPECT_EQ(log.text(), "");
}

TEST_F(ArchiveTest, ReadsNamesThatWereWrittenAsLinks) {
    // "c%20d" and "c d" are both there to show that an exact name wins over an unescaped one.
    // "a%20b" has no such rival and answers to both spellings.
    const std::string book = folder.write(
        "book.epub", ZipWriter().add("a%20b", "escaped").add("c%20d", "x").add("c d", "plain").finish());
    EXPECT_EQ(contentOf(book + ":a b") + contentOf(book + ":a%20b"), "escapedescaped");
    EXPECT_EQ(contentOf(book + ":c d"), "plain");
    EXPECT_EQ(ZLFile(book).directory()->listFiles(true).size(), 3u);
}

TEST_F(ArchiveTest, ReadsChineseNamesInEitherEncoding) {
    for (const char* encoding : {"GBK", "UTF-8"}) {
        const std::string name = convertEncoding("UTF-8", encoding, "第一章.xhtml");
        const std::string book =
            folder.write(std::string(encoding) + ".epub", ZipWriter().add(name, "x").finish());
        EXPECT_EQ(contentOf(book + ":第一章.xhtml"), "x") << encoding;
        // The undecoded bytes of the name have to lead to the entry as well.
        EXPECT_EQ(contentOf(book + ":" + name), "x") << encoding;
    }
}

TEST_F(ArchiveTest, ReadsGbkNamesThatLookLikeUtf8) {
    const std::string picture = convertEncoding("UTF-8", "GBK", "图片/图一.png");
    // The test rests on this: the GBK bytes of the name happen to be valid UTF-8, so validity
    // alone cannot settle the encoding.
    ASSERT_TRUE(isSoundUtf8(picture));
    const std::string alone = folder.write("alone.epub", ZipWriter().add(picture, "x").finish());
    EXPECT_EQ(contentOf(alone + ":图片/图一.png"), "x");

    const std::string chapter = convertEncoding("UTF-8", "GBK", "第一章.xhtml");
    // The archive mixes GBK names, one of them valid as UTF-8 and one not, with a name that really
    // is UTF-8. One encoding for the whole archive would spoil some of them.
    const std::string book = folder.write(
        "book.epub", ZipWriter().add(picture, "x").add(chapter, "y").add("封面.png", "z").finish());
    EXPECT_EQ(contentOf(book + ":图片/图一.png"), "x");
    EXPECT_EQ(ZLFile(book).directory()->listFiles(false),
              (std::vector<std::string>{"图片/图一.png", "封面.png", "第一章.xhtml"}));
}

TEST_F(ArchiveTest, ReadsAccentedNamesInEachEncoding) {
    const std::string decomposed = "Capi\u0301tulo 1.xhtml"; // as one system writes them
    // The same letter differs by encoding: "í" is 0xED in WINDOWS-1252 and 0xA1 in CP850, and
    // either byte is a character in the other one too. A conversion that succeeds therefore proves
    // little.
    const std::pair<const char*, const char*> cases[] = {
        {"WINDOWS-1252", "Capítulo 1.xhtml"}, {"CP850", "Capítulo 1.xhtml"}, {"UTF-8", "Capítulo 1.xhtml"},
        {"WINDOWS-1252", "Größe.xhtml"},      {"CP850", "Größe.xhtml"},      {"GBK", "第一章 été.xhtml"}};
    for (const auto& [encoding, name] : cases) {
        const std::string written = convertEncoding("UTF-8", encoding, name);
        // The rounds use one path, so a catalog remembered from the round before would fail here.
        const std::string book = folder.write("book.epub", ZipWriter().add(written, "x").finish());
        EXPECT_EQ(ZLFile(book).directory()->listFiles(false), std::vector{toLowerCase(name)}) << encoding;
        EXPECT_EQ(contentOf(book + ":" + name), "x") << encoding;
        EXPECT_EQ(contentOf(book + ":" + written), "x") << encoding;
    }
    const std::string book = folder.write("book.epub", ZipWriter().add(decomposed, "x").finish());
    // Stored as "i" with a combining accent but asked for with the single character "í"; both
    // forms must match.
    EXPECT_EQ(contentOf(book + ":Capítulo 1.xhtml"), "x");
    const std::string russian = convertEncoding("UTF-8", "CP866", "Глава 1.xhtml");
    const std::string other = folder.write("other.epub", ZipWriter().add(russian, "x").finish());
    EXPECT_EQ(contentOf(other + ":Глава 1.xhtml"), "x");
}

TEST_F(ArchiveTest, BelievesNamesThatAreSaidToBeUtf8) {
    const std::string picture = convertEncoding("UTF-8", "GBK", "图片.png");
    const std::string old = convertEncoding("UTF-8", "GBK", "第一章.xhtml");
    ASSERT_TRUE(isSoundUtf8(picture)) << "reads as ͼƬ";
    // Only the second name is added after withNamesInUtf8. Its bytes are listed as they stand,
    // though they would make Chinese in GBK, while the first name is still decoded.
    const std::string book =
        folder.write("book.epub", ZipWriter().add(old, "x").withNamesInUtf8().add(picture, "y").finish());
    EXPECT_EQ(ZLFile(book).directory()->listFiles(false),
              (std::vector{picture, std::string("第一章.xhtml")}));
}

TEST_F(ArchiveTest, StreamsSeekBothWays) {
    const std::string text = longText(20000);
    const std::string book = folder.write("a.zip", ZipWriter().add("t", text).finish());
    const auto stream = ZLFile(book + ":t").inputStream();
    ASSERT_TRUE(stream->open());

    // One zeroed byte more than is read keeps the piece a terminated string for the comparisons.
    char piece[6] = {};
    stream->seek(100000, true);
    EXPECT_EQ(stream->read(piece, 5), 5u);
    EXPECT_EQ(piece, text.substr(100000, 5));
    // With false the distance counts from the current place: 100,000 + 5 - 100,005 leads back to
    // 0.
    stream->seek(-100005, false);
    // Reading into null skips: the next read starts at offset 5.
    EXPECT_EQ(stream->read(nullptr, 5), 5u);
    EXPECT_EQ(stream->read(piece, 5), 5u);
    EXPECT_EQ(piece, text.substr(5, 5));
    // From offset 10 this would lead to -40; the stream stops at 0 instead.
    stream->seek(-50, false);
    EXPECT_EQ(stream->offset(), 0u);
    EXPECT_EQ(stream->openedSize(), text.size());
}

TEST_F(ArchiveTest, CopiesInPieces) {
    const std::string text = longText(300000); // 3 MB
    const std::string book = folder.write(
        "a.zip", ZipWriter().add("packed", text).add("stored", text, ZipWriter::Stored).finish());
    for (const char* name : {":packed", ":stored"}) {
        std::ostringstream copy;
        EXPECT_TRUE(ZLFile(book + name).inputStream()->copyTo(copy));
        // Compared outside of EXPECT_EQ so that a failure does not print megabytes.
        EXPECT_TRUE(copy.str() == text) << name;
    }
    std::ostringstream copy;
    EXPECT_FALSE(ZLFile(book + ":none").inputStream()->copyTo(copy));
    EXPECT_EQ(log.text(), "");
}

TEST_F(ArchiveTest, ReadsArchivesThatWereTamperedWith) {
    const std::string text = longText(300);
    const std::string plain = ZipWriter().add("t", text).add("u", "second", ZipWriter::Stored).finish();
    // As long as a real end record, 22 bytes, and with its signature. Its last two bytes claim a
    // comment of 0x0101 = 257 bytes, but only the six of "behind" follow.
    const std::string fakeEnd = "PK\5\6" + std::string(18, '\1');
    std::string damagedDirectory =
        ZipWriter().withSizesBehindData().add("t", text).add("u", "second").finish();
    // Spoils the signature of the first directory header, so the entries have to be found without
    // an intact directory.
    damagedDirectory[damagedDirectory.find("PK\1\2")] = 'x';
    std::string miscounted = plain;
    // The end record is the last 22 bytes here and holds the total of entries from its byte 10 on,
    // which is size - 12. It now says 1, yet "u" must still be found.
    miscounted[miscounted.size() - 12] = 1;

    const std::pair<const char*, std::string> cases[] = {
        {"leading bytes", std::string(300, '#') + plain},
        {"a comment like an end record",
         ZipWriter().add("t", text).add("u", "second").finish(fakeEnd + "behind")},
        {"bytes behind the end", plain + "trailing"},
        {"a damaged directory", damagedDirectory},
        {"a wrong number of entries", miscounted},
    };
    for (const auto& [what, bytes] : cases) {
        SCOPED_TRACE(what);
        const std::string path = folder.write(std::string(what) + ".zip", bytes);
        EXPECT_EQ(contentOf(path + ":t"), text);
        EXPECT_EQ(contentOf(path + ":u"), "second");
        EXPECT_EQ(log.text(), "");
    }
}

TEST_F(ArchiveTest, DamagedDataEndsEarlyAndIsLogged) {
    const std::string text = longText(20000);
    std::string bytes = ZipWriter().add("t", text).finish();
    for (int i = 20000; i < 20100; ++i)
        bytes[i] = 0;
    // What was unpacked before the damage is kept, so the beginning of the text must be right.
    const std::string content = contentOf(folder.write("a.zip", bytes) + ":t");
    EXPECT_GT(content.size(), 1000u);
    EXPECT_EQ(content.substr(0, 1000), text.substr(0, 1000));
    EXPECT_THAT(log.text(), HasSubstr("a.zip:t: the packed data is damaged"));
}

TEST_F(ArchiveTest, CutArchivesHoldNothing) {
    const std::string whole = ZipWriter().add("t", longText(20000)).finish();
    // A zip directory stands at the end, so half a file has lost it.
    const std::string path = folder.write("cut.epub", whole.substr(0, whole.size() / 2));
    EXPECT_FALSE(ZLFile(path + ":t").exists());
    EXPECT_THAT(log.text(), HasSubstr("cut off"));
}

TEST_F(ArchiveTest, BombsAndLyingSizesAreBounded) {
    ZipWriter zip;
    // The bomb goes 100 bytes over the limit and must give nothing at all, not a shortened text.
    // The liar claims nearly 4 GiB for five bytes, and the real size has to be reported.
    zip.addBomb("bomb", ZLInflater::largestOutput + 100)
        .add("liar", "small", ZipWriter::Deflated, 0xFFFFFFF0);
    const std::string path = folder.write("a.zip", zip.finish());
    EXPECT_EQ(contentOf(path + ":bomb"), "");
    EXPECT_THAT(log.text(), HasSubstr("bomb: unpacks to more"));
    EXPECT_EQ(contentOf(path + ":liar"), "small");
    EXPECT_EQ(fileSizeOf(path + ":liar"), 5);
}

TEST_F(ArchiveTest, ReadsArchivesInArchivesToALimit) {
    std::string bytes = ZipWriter().add("t", "deep").finish();
    std::string entry = "t";
    for (int level = 0; level < 5; ++level) {
        const std::string path = folder.write("outer.zip", bytes) + ":" + entry;
        // At level 3 the path goes through four archives, outer.zip and three times inner.zip, and
        // is still read. Level 4 makes it five, which gives empty content.
        EXPECT_EQ(contentOf(path), level < 4 ? "deep" : "") << path;
        bytes = ZipWriter().add("inner.zip", bytes).finish();
        entry = "inner.zip:" + entry;
    }
}

TEST_F(ArchiveTest, AReplacedArchiveIsReadAnew) {
    const std::string path = folder.write("a.zip", ZipWriter().add("t", "old").finish());
    const FileContent old = readFileContent(path + ":t");
    const auto output = ZLFile(path).outputStream();
    ASSERT_TRUE(output->open());
    // "t" now stands behind another entry, so a position remembered from the old archive would
    // miss it.
    output->write(ZipWriter().add("other", longText(100)).add("t", "new").finish());
    ASSERT_TRUE(output->close());
    EXPECT_EQ(contentOf(path + ":t"), "new");
    EXPECT_EQ(old.bytes(), "old");
}

TEST_F(ArchiveTest, ManyThreadsReadManyArchives) {
    std::vector<std::string> paths;
    for (int i = 0; i < 8; ++i) {
        paths.push_back(
            folder.write(std::to_string(i) + ".zip", ZipWriter().add("t", longText(1000 + i)).finish()));
    }
    std::vector<std::thread> threads;
    for (int thread = 0; thread < 4; ++thread) {
        threads.emplace_back([&, thread] {
            for (int i = 0; i < 64; ++i) {
                // Steps of 3 reach all eight archives before one comes again: thread 1 takes 1, 4,
                // 7, 2, 5, 0, 3, 6. The texts differ in length, so a mix-up between archives
                // shows.
                const int archive = (i * 3 + thread) % 8;
                EXPECT_EQ(contentOf(paths[archive] + ":t"), longText(1000 + archive));
            }
        });
    }
    for (std::thread& thread : threads)
        thread.join();
}

TEST_F(ArchiveTest, ReadsGzipFiles) {
    // "hello\n" with a name and a comment in the header.
    const unsigned char packed[] = {0x1F, 0x8B, 8,    0x18, 0,    0,    0,    0,    0,    3,
                                    'n',  0,    'c',  0,    0xCB, 0x48, 0xCD, 0xC9, 0xC9, 0xE7,
                                    0x02, 0x00, 0x20, 0x30, 0x3A, 0x36, 6,    0,    0,    0};
    // The length is given because the array contains zero bytes.
    const std::string path =
        folder.write("notes.txt.gz", {reinterpret_cast<const char*>(packed), sizeof packed});
    EXPECT_EQ(contentOf(path), "hello\n");
    // This is the size of the unpacked text, not of the 30 bytes in the file.
    EXPECT_EQ(fileSizeOf(path), 6);
    EXPECT_EQ(log.text(), "");
    EXPECT_FALSE(ZLFile(folder.write("no.gz", "plain")).inputStream()->open());
}

}
}
