/*
 * Checks how paths are split, how files and folders are written and listed, and how the encoding
 * of a text is guessed from its bytes. The path tests work on strings alone, while the tests that
 * write use a TemporaryFolder of their own. The encoding test converts known UTF-8 text to the
 * encoding in question and expects the detector to name it again.
 */
#include "engine/files/FileEncoding.h"
#include "engine/files/ZLFile.h"
#include "engine/files/ZLInputMemStream.h"
#include "engine/text/CodeConverter.h"
#include "tests/engine/support/TemporaryFolder.h"

#include <filesystem>
#include <gmock/gmock.h>

namespace engine::test {
namespace {

TEST(FileTest, SplitsPaths) {
    const struct {
        const char* given;
        const char* path;
        const char* baseName;
        const char* extension;
        int archiveKind;
    } cases[] = {
        {"/a/b/Book.EPUB:OEBPS/Text/Ch1.XHTML", "/a/b/Book.EPUB:oebps/text/ch1.xhtml", "oebps/text/ch1",
         "xhtml", 0},
        {"/a/b/Book.EPUB", "/a/b/Book.EPUB", "Book", "EPUB", ZLFile::ArchiveZip},
        {"/x/notes.txt.gz", "/x/notes.txt.gz", "notes", "txt", ZLFile::ArchiveGzip},
        {"/x/.profile", "/x/.profile", ".profile", "", 0},
        {"/x/a.tar.gz", "/x/a.tar.gz", "a", "tar", ZLFile::ArchiveGzip},
        {"  /x/a.txt\r\n", "/x/a.txt", "a", "txt", 0},
        {"/x/book.zip:/inner.txt", "/x/book.zip:inner.txt", "inner", "txt", 0},
    };
    // The rows fix these rules: only the part behind the colon is put in lower case, and its base
    // name keeps the folders. A final ".gz" is left out of base name and extension, so
    // "notes.txt.gz" gives "notes" and "txt". A dot at the start of a name begins no extension,
    // white space around a path is dropped, and so is a slash right behind the colon.
    for (const auto& expected : cases) {
        SCOPED_TRACE(expected.given);
        const ZLFile file(expected.given);
        EXPECT_EQ(file.path(), expected.path);
        EXPECT_EQ(file.baseName(), expected.baseName);
        EXPECT_EQ(file.extension(), expected.extension);
        EXPECT_EQ(file.archiveKind(), expected.archiveKind);
    }
}

TEST(FileTest, FindsFolders) {
    // The three forms end differently: a folder inside an archive has no slash at its end, the top
    // of an archive keeps the colon, and a folder on disk keeps its slash.
    EXPECT_EQ(fileFolder("/x/b.epub:oebps/text/c1.xhtml"), "/x/b.epub:oebps/text");
    EXPECT_EQ(fileFolder("/x/b.epub:c1.xhtml"), "/x/b.epub:");
    EXPECT_EQ(fileFolder("/x/y/c1.xhtml"), "/x/y/");
    EXPECT_EQ(ZLUnixFSDir("/a/b").itemPath(".."), "/a");
    // The root already ends in a slash, and no second one may be added.
    EXPECT_EQ(ZLUnixFSDir("/").itemPath("c"), "/c");
}

TEST(FileTest, WritesReplaceTheFileOnlyWhenClosedWell) {
    const TemporaryFolder folder;
    const std::string path = folder.write("f", "old");
    {
        const auto output = ZLFile(path).outputStream();
        ASSERT_TRUE(output->open());
        output->write("new");
        // Until close() a reader still gets the old content, so a write that breaks off leaves the
        // file as it was.
        EXPECT_EQ(readFileContent(path).bytes(), "old");
        EXPECT_TRUE(output->close());
    }
    EXPECT_EQ(readFileContent(path).bytes(), "new");

    const std::string full = folder.path() + "/full";
    // A folder stands where the file should go, so open() and write() work and only the last step,
    // in close(), fails.
    std::filesystem::create_directory(full);
    ZLOutputStream blocked(full);
    ASSERT_TRUE(blocked.open());
    blocked.write("lost");
    EXPECT_FALSE(blocked.close());
    // Only "f" and "full" may be left: neither the good write nor the failed one leaves another
    // file behind.
    EXPECT_EQ(std::distance(std::filesystem::directory_iterator(folder.path()), {}), 2);
    EXPECT_EQ(ZLFile("/x/a.gz").outputStream(), nullptr);
}

TEST(FileTest, ListsAndMakesFolders) {
    const TemporaryFolder folder;
    folder.write("deep/a", "");
    // The target is relative to the folder of the link, so "link" leads to "deep/a". Only
    // listFiles(true) includes it.
    std::filesystem::create_symlink("a", folder.path() + "/deep/link");
    const auto directory = ZLFile(folder.path() + "/deep").directory();
    EXPECT_THAT(directory->listFiles(false), testing::ElementsAre("a"));
    EXPECT_THAT(directory->listFiles(true), testing::UnorderedElementsAre("a", "link"));
    EXPECT_EQ(ZLFile(folder.path() + "/new/er").directory(), nullptr);
    // Two levels are missing, "new" and "er", and both have to be made.
    EXPECT_NE(ZLFile(folder.path() + "/new/er").directory(true), nullptr);
    EXPECT_TRUE(ZLFile(folder.path() + "/new/er").fileStat().isDirectory);
}

TEST(FileTest, GuessesTextEncodings) {
    const auto in = [](const char* encoding, const char* text) {
        return convertEncoding("UTF-8", encoding, text);
    };
    const char *japanese =
                   "彼は顔を上げて、遠くの山を見ながら、昨日の夜のことを考えていた。「どこへ行くの？」と"
                   "彼女は聞いた。誰も答えなかった。風だけが吹いていた。そして、とうとう雨がふりだした。",
               *russian = "Он поднял голову и посмотрел на далёкие горы. Куда ты идёшь? — спросила она.";
    // The two bytes of the last character are the 10,240th and the 10,241st, so a sample of 10,240
    // bytes ends in the middle of it. That must not count against UTF-8.
    const std::string cutInsideCharacter = std::string(10239, 'a') + "\xC3\xA9";
    // Some rows guard narrow cases. 0xC1 0xAA has the bit pattern of a UTF-8 pair, but 0xC1 cannot
    // begin a character there, so GBK is left. Behind 20,000 plain letters the first telling bytes
    // come late and must still be seen. One stray 0xFF or some zero bytes must not overturn what
    // the rest of the text shows.
    const std::pair<std::string, TextEncoding> cases[] = {
        {"plain", TextEncoding::Utf8},
        {"", TextEncoding::Utf8},
        {"\xEF\xBB\xBF", TextEncoding::Utf8WithMark},
        {"\xFF\xFEx", TextEncoding::Utf16LE},
        {"\xFE\xFFx", TextEncoding::Utf16BE},
        {"\xE4\xB8\xAD", TextEncoding::Utf8},
        {"\xD6\xD0\xB9\xFA", TextEncoding::Gbk},
        {"\xC1\xAA\xCD\xA8", TextEncoding::Gbk},
        {"%PDF-1.4", TextEncoding::Gbk},
        {cutInsideCharacter, TextEncoding::Utf8},
        {in("BIG5", "瀚海的風，吹過了。"), TextEncoding::Big5},
        {in("UTF-16LE", "一天，\n他說。"), TextEncoding::Utf16LE},
        {in("UTF-16BE", "a word"), TextEncoding::Utf16BE},
        {in("GBK", "妲己来了。"), TextEncoding::Gbk},
        {std::string(20000, 'a') + in("GBK", "瀚海的风"), TextEncoding::Gbk},
        {"他说：“来了。”\xFF", TextEncoding::Utf8},
        {std::string("a b\0c", 5), TextEncoding::Utf8},
        {in("GBK", "他说：“来了。”") + '\0' + in("GBK", "一天，我们去了。"), TextEncoding::Gbk},
        {in("BIG5", "他說：「來了。」") + std::string(9000, '\0'), TextEncoding::Big5},
        {in("WINDOWS-1252", "It’s a café, she said.") + '\0', TextEncoding::Western},
        {in("UTF-16LE", "瀚海的风，吹过了。"), TextEncoding::Utf16LE},
        {in("UTF-16BE", "瀚海的风，吹过了。"), TextEncoding::Utf16BE},
        {in("WINDOWS-1252", "“Hello,” she said. It’s a café."), TextEncoding::Western},
        {in("WINDOWS-1252", "Die Größe der Flüsse, Müßiggang"), TextEncoding::Western},
        {"It’s a café."
         "\xFF",
         TextEncoding::Utf8},
        {in("UTF-16LE", "“Hello,” she said. It’s late."), TextEncoding::Utf16LE},
        {in("CP932", japanese), TextEncoding::ShiftJis},
        {in("EUC-JP", japanese), TextEncoding::EucJapanese},
        {in("CP949", "그는 고개를 들어 먼 산을 바라보며 어젯밤 일을 생각했다. 어디 가니? 그녀가 물었다. "
                     "아무도 대답하지 않았다. 바람만 문 밖에서 불어왔다."),
         TextEncoding::Korean},
        {in("WINDOWS-1251", russian), TextEncoding::CyrillicOfWindows},
        {in("CP866", russian), TextEncoding::CyrillicOfDos},
        {in("KOI8-R", russian), TextEncoding::CyrillicOfUnix},
    };
    for (const auto& [bytes, encoding] : cases) {
        // Prints the first 20 bytes to tell which row failed.
        EXPECT_EQ(detectTextEncoding(bytes), encoding) << bytes.substr(0, 20);
    }
    ZLInputMemStream stream("\xFF\xFEx");
    EXPECT_EQ(detectStreamEncoding(&stream), TextEncoding::Utf16LE);
    // Detection has to put the stream back to the start, or whoever reads it next would lose the
    // beginning.
    EXPECT_EQ(stream.offset(), 0u);
    // A missing file is told apart from an empty text, which counts as UTF-8.
    EXPECT_EQ(detectFileEncoding("/missing"), TextEncoding::Unreadable);
    EXPECT_TRUE(isHtmlFileName("CHAPTER1.XHTML"));
    EXPECT_FALSE(isHtmlFileName("a.xml"));
}

}
}
