/*
 * Builds small books, opens them with CEpubBook and compares what it reports: spine, outline,
 * title, cover, settings and fonts. An EpubBuilder supplies the parts, which go to a temporary
 * folder either as one archive or, where a test has to alter or leave out single files, as an
 * unpacked book. Many of the books are malformed on purpose, and the expectations then fix which
 * reading wins. One book object is often opened several times within a test, so each open() has to
 * replace all that the one before it left behind.
 */
#include "engine/epub/CEpubBook.h"

#include "engine/epub/FontObfuscation.h"
#include "engine/text/Paths.h"
#include "engine/text/Strings.h"
#include "tests/engine/support/EpubBuilder.h"
#include "tests/engine/support/LogCapture.h"
#include "tests/engine/support/TemporaryFolder.h"

#include <filesystem>
#include <gmock/gmock.h>

namespace engine::test {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

class EpubBookTest : public testing::Test {
protected:
    // Each call writes over the same b.epub, so a test can open several builders in turn.
    bool open(EpubBuilder& builder) { return book.open(folder.write("b.epub", builder.archive())); }

    /// The path as the book knows it, without that of the book.
    static std::string inside(const std::string& path) { return std::string(stripBookPathPrefix(path)); }

    std::vector<std::string> spine() const {
        std::vector<std::string> files;
        for (const std::string& file : book.spine())
            files.push_back(inside(file));
        return files;
    }

    std::vector<std::string> outline() const {
        std::vector<std::string> lines;
        for (const NavEntry& entry : book.outline()) {
            // One line per entry: order, depth + 1 spaces, label, file, '#' and fragment. An entry
            // of order 1 and depth 1 thus starts with "1" and two spaces. The label is narrowed
            // unit by unit, which keeps characters up to U+00FF only; é comes out as the single
            // byte E9.
            lines.push_back(std::to_string(entry.order) + std::string(entry.depth + 1, ' ') +
                            std::string(entry.label.begin(), entry.label.end()) + " " + inside(entry.file) +
                            "#" + entry.fragment);
        }
        return lines;
    }

    TemporaryFolder folder;
    LogCapture log;
    // Declared last and so destroyed first, while the folder with its files is still there.
    CEpubBook book;
};

TEST_F(EpubBookTest, ReadsPackagesWhoseDescriptionHasNoEndTags) {
    EpubBuilder builder;
    // The p and div are never closed. They must not swallow what follows the description, or the
    // manifest and spine would be lost.
    builder.metadata("<dc:description>Sea <p>and<div>ships</dc:description>").page("a.xhtml", "");
    ASSERT_TRUE(open(builder));
    EXPECT_THAT(spine(), ElementsAre("oebps/a.xhtml"));
}

TEST_F(EpubBookTest, TitlesContentsAndPackagesEndSomewhere) {
    std::string title, items, points;
    for (int i = 0; i < 60'000; ++i) {
        title += "\xF0\x9F\x90\x8B";
        // Points to an id that the manifest lacks, so that 60,000 references add nothing to the
        // spine.
        items += "<itemref idref='none'/>";
        points += "<navPoint><navLabel><text>a</text></navLabel><content src='a.xhtml'/></navPoint>";
    }
    EpubBuilder builder;
    builder.metadata("<dc:title>a" + title + "</dc:title>").page("a.xhtml", "").spineItem(items);
    ASSERT_TRUE(open(builder.navigation(points)));
    // Each character after the "a" takes two UTF-16 units. 99 of them make 1 + 2 * 99 = 199, and a
    // 200th unit would be the first half of the next pair.
    EXPECT_EQ(book.title().size(), 199u); // no half of a character
    EXPECT_THAT(spine(), ElementsAre("oebps/a.xhtml"));
    // Fewer than the 60,000 points given: the outline stops at a fixed number. The points all lead
    // to the same file, so equal targets are not merged.
    EXPECT_EQ(book.outline().size(), 50'000u);
}

TEST_F(EpubBookTest, ReadsTheSpineWithItsRenditions) {
    EpubBuilder builder;
    // The whole book is pre-paginated, and one reference overrides that for its own file. Its
    // properties are a list in mixed case with an unknown word in front, so words are compared one
    // by one and without regard to case.
    builder.metadata("<meta property=\"rendition:layout\">pre-paginated</meta>")
        .page("a.xhtml", "")
        .page("paytip.xhtml", "")
        .file("b c.xhtml", "application/xhtml+xml", "", "id=\"b\"")
        .spineItem("<itemref idref=\"b\" properties=\"x Rendition:Layout-Reflowable "
                   "rendition:orientation-landscape\"/>")
        .spineItem("<itemref idref=\"b\"/><itemref idref=\"none\"/>");
    ASSERT_TRUE(open(builder));

    // paytip.xhtml is left out although it was added as a page like a.xhtml. The second reference
    // to b adds no second entry, and the reference to an unknown id is skipped.
    EXPECT_THAT(spine(), ElementsAre("oebps/a.xhtml", "oebps/b c.xhtml"));
    EXPECT_EQ(book.spineLayout(book.spine()[0]), 1);
    EXPECT_EQ(book.spineOrientation(book.spine()[0]), 0);
    // Layout 0 is reflowable and 1 pre-paginated; orientation 2 is landscape and 0 is none given.
    // These values come from the first reference to b, and the bare repeat does not reset them.
    EXPECT_EQ(book.spineLayout(book.spine()[1]), 0);
    EXPECT_EQ(book.spineOrientation(book.spine()[1]), 2);
    // A path outside the spine gets 0, not the book's own default of 1.
    EXPECT_EQ(book.spineLayout("elsewhere"), 0);
}

TEST_F(EpubBookTest, KnowsFixedPagesFromBeforeTheirStandard) {
    const std::string options =
        "<display_options><platform name=\"*\"><option name=\"fixed-layout\">true</option>"
        "</platform></display_options>";
    const std::string standard = "<meta property=\"rendition:layout\">reflowable</meta>";
    const std::string old = "<meta name=\"fixed-layout\" content=\"true\"/>";
    // Either of the two older marks is enough for layout 1. In the last case both are there, but
    // the standard's "reflowable" wins and gives 0. The first entry is written as a tuple so that
    // the braces of the others take its type.
    for (const auto& [metadata, hasFile, layout] :
         {std::tuple{old, false, 1}, {"", true, 1}, {"", false, 0}, {old + standard, true, 0}}) {
        EpubBuilder builder;
        builder.metadata(metadata)
            .page("a.xhtml", "<p> <img src=\"a.png\"/> </p>")
            .page("b.xhtml", "<p>text</p>");
        if (hasFile) builder.rootFile("META-INF/com.maker.display-options.xml", options);
        ASSERT_TRUE(open(builder));
        EXPECT_EQ(book.spineLayout(book.spine()[0]), layout) << metadata << hasFile;
        // The older marks count only for a page like the first, with nothing but a picture and
        // blanks. A page with text stays reflowable in each case.
        EXPECT_EQ(book.spineLayout(book.spine()[1]), 0);
    }
}

TEST_F(EpubBookTest, ReadsTheOutline) {
    EpubBuilder builder;
    // Mixes prefixed and plain tags, a nested point, one with neither text nor target, and a label
    // with a bare "<" and tags that don't match.
    builder.page("a b.xhtml", "")
        .navigation(
            "<ncx:navPoint><navLabel><text>\n  One<br/>Sea\n</text></navLabel><content "
            "src=\"a%20b.xhtml#x#%79\"/>"
            "<navPoint><navLabel><text>Deep&eacute;r</text></navLabel><content "
            "src=\"../up.xhtml\"/></navPoint>"
            "</ncx:navPoint><navPoint><navLabel><text/></navLabel></navPoint><pageList/>"
            "<navPoint><navLabel><text>1 < 2, <b>not</i> 3</text></navLabel><content src='c'/></navPoint>");
    ASSERT_TRUE(open(builder));
    // Order runs on through all depths. Line breaks and br become single spaces, and an empty
    // label becomes "...". The target is split at the first '#' and then unescaped:
    // "a%20b.xhtml#x#%79" gives the file "a b.xhtml" and the fragment "x#y". "../up.xhtml" is
    // taken from the package's folder and so ends at the root of the book.
    EXPECT_THAT(outline(), ElementsAre("0 One Sea oebps/a b.xhtml#x#y", "1  Deep\xE9r up.xhtml#", "2 ... #",
                                       "3 1 < 2, not 3 oebps/c#"));
}

TEST_F(EpubBookTest, FindsTheOutlineThatTheSpineDoesNotName) {
    EpubBuilder builder;
    builder.page("a.xhtml", "")
        .navigation("<navPoint><navLabel><text>A & B</text></navLabel><content src=\"a.xhtml\"/></navPoint>");
    const std::string package = builder.files().at("OEBPS/content.opf");
    const std::pair<const char*, const char*> cases[] = {
        {"<spine>", "application/x-dtbncx+xml"},
        {"<spine toc=\"none\">", "application/x-dtbncx+xml"},
        {"<spine toc=\"file0\">", "application/x-dtbncx+xml"},
        {"<spine>", "text/xml"}};
    // The first three cases lack a toc attribute or give another id, so the media type has to lead
    // to the outline. In the last one the type is wrong as well. Only the package differs between
    // rounds; the other files are written again unchanged.
    for (const auto& [spine, type] : cases) {
        const std::string changed =
            replaceAll(replaceAll(package, "<spine toc=\"ncx\">", spine), "application/x-dtbncx+xml", type);
        for (const auto& [path, text] : builder.files())
            folder.write("book/" + path, path.ends_with(".opf") ? changed : text);
        ASSERT_TRUE(book.open(folder.path() + "/book"));
        ASSERT_EQ(book.outline().size(), 1u) << spine;
        // The ampersand stood bare in the source and stays as it is.
        EXPECT_EQ(book.outline()[0].label, u"A & B");
        EXPECT_EQ(book.outline()[0].file, book.spine()[0]);
    }
}

TEST_F(EpubBookTest, ReadsASpineThatStandsBeforeItsFiles) {
    EpubBuilder builder;
    builder.page("a.xhtml", "")
        .navigation("<navPoint><navLabel><text>A</text></navLabel><content src=\"a.xhtml\"/></navPoint>");
    std::string package = builder.files().at("OEBPS/content.opf");
    // Cuts out the manifest, from its start tag up to the spine, and puts it in front of the
    // guide. That insertion lies behind both offsets, so they still fit when the old place is
    // erased.
    const std::size_t start = package.find("<manifest>"), end = package.find("<spine");
    package = replaceAll(package, "<guide>", package.substr(start, end - start) + "<guide>")
                  .erase(start, end - start);
    for (const auto& [path, text] : builder.files())
        folder.write("book/" + path, path.ends_with(".opf") ? package : text);
    ASSERT_TRUE(book.open(folder.path() + "/book"));
    ASSERT_EQ(book.spine().size(), 1u);
    ASSERT_EQ(book.outline().size(), 1u);
}

TEST_F(EpubBookTest, ReadsPackagesThatLackTheTagOfASection) {
    EpubBuilder builder;
    builder.page("a.xhtml", "").page("b.xhtml", "");
    const std::string package = builder.files().at("OEBPS/content.opf");
    // One tag is taken out per round. With no start tag for its section, an item or itemref has to
    // be recognised by itself, and a missing end tag must not hide the section that follows.
    for (const char* tag : {"<manifest>", "</manifest>", "<spine toc=\"ncx\">", "</metadata>"}) {
        for (const auto& [path, text] : builder.files())
            folder.write("book/" + path, path.ends_with(".opf") ? replaceAll(package, tag, "") : text);
        ASSERT_TRUE(book.open(folder.path() + "/book")) << tag;
        EXPECT_EQ(book.spine().size(), 2u) << tag;
    }
}

TEST_F(EpubBookTest, ReadsTheNavigationPageOfNewerBooks) {
    EpubBuilder builder;
    builder.file(
        "nav.xhtml", "application/xhtml+xml",
        "<html><nav epub:type='landmarks'><ol><li>no</li></ol></nav><nav epub:type='toc'><h1>Contents</h1>"
        "<ol><li><span>Part\n   <i>One</i></span><ol><li><a href='a.xhtml#s'>Chapter</a></li></ol></li>"
        "<li><a href='b.xhtml'>Last<br/>one</a></li>"
        "<li><a href='c.xhtml'><img src='c.png' alt=' The map '/></a></li>"
        "<li><a href='d.xhtml'><img src='d.png' alt='no'/>Index</a></li></ol></nav></html>",
        "properties=\"scripted nav\"");
    ASSERT_TRUE(open(builder));
    // Only the toc list counts, neither the landmarks nor the heading. "Part One" has no link of
    // its own and takes that of its first child, a.xhtml#s. An image's alt text serves as the
    // label where the link has no text, as in "The map"; beside "Index" it is ignored.
    EXPECT_THAT(outline(), ElementsAre("0 Part One oebps/a.xhtml#s", "1  Chapter oebps/a.xhtml#s",
                                       "2 Last one oebps/b.xhtml#", "3 The map oebps/c.xhtml#",
                                       "4 Index oebps/d.xhtml#"));
}

TEST_F(EpubBookTest, ReadsContentsThatArentCalledSo) {
    const std::string links = "<ol><li><a href='a.xhtml'>One</a></li></ol>";
    // Three pages without epub:type='toc': an untyped nav after the landmarks, a nav known by its
    // role, and a bare list with no nav at all. The anchor without href before that list must not
    // become an entry. The guide is what leads to the page.
    for (const std::string& page :
         {"<nav epub:type='landmarks'><ol><li><a href='a.xhtml'>no</a></li></ol></nav><nav>" + links +
              "</nav>",
          "<nav role='doc-toc'>" + links + "</nav>", "<p><a id='top'></a></p>" + links}) {
        EpubBuilder builder;
        builder.page("a.xhtml", "")
            .file("contents.html", "application/xhtml+xml", page)
            .guide("<reference type='toc' href='contents.html'/>");
        ASSERT_TRUE(open(builder));
        EXPECT_THAT(outline(), ElementsAre("0 One oebps/a.xhtml#")) << page;
    }
}

TEST_F(EpubBookTest, TakesTheContentsThatSayMore) {
    const std::string nav = "<nav epub:type='toc'><ol><li><a href='a.xhtml'>One</a></li>"
                            "<li><a href='b.xhtml'>Two</a></li></ol></nav>";
    const std::string point =
        "<navPoint><navLabel><text>A</text></navLabel><content src='a.xhtml'/></navPoint>";
    // The navigation page has two entries. Against one navPoint it wins and the first label is
    // "One"; against two it is a tie, which the navPoints win with "A". The size is 2 both times,
    // so only the label tells which was taken.
    for (const int points : {1, 2}) {
        EpubBuilder builder;
        builder.page("a.xhtml", "")
            .file("nav.xhtml", "application/xhtml+xml", nav, "properties='nav'")
            .navigation(points == 1 ? point : point + point);
        ASSERT_TRUE(open(builder));
        ASSERT_EQ(book.outline().size(), 2u);
        EXPECT_EQ(book.outline()[0].label, points == 1 ? u"One" : u"A");
    }
}

TEST_F(EpubBookTest, ContentsFindTheirFilesInOtherFolders) {
    EpubBuilder builder;
    builder.page("Text/a.xhtml", "")
        .page("1/b.xhtml", "")
        .page("2/b.xhtml", "")
        .navigation(
            "<navPoint><content src='a.xhtml#x'/></navPoint><navPoint><content src='b.xhtml'/></navPoint>");
    ASSERT_TRUE(open(builder));
    // No a.xhtml lies beside the package, but just one file of that name is in the book, so the
    // entry moves to Text/ and keeps its fragment. b.xhtml exists in two folders; nothing decides
    // between them, and the path stays as written.
    EXPECT_THAT(outline(), ElementsAre("0 ... oebps/Text/a.xhtml#x", "1 ... oebps/b.xhtml#"));
}

TEST_F(EpubBookTest, ReadsTheMakersSettings) {
    EpubBuilder plain;
    plain.metadata("<dc:title>T\xC3\xA9</dc:title>");
    ASSERT_TRUE(open(plain));
    // What holds for a book without any settings: both permissions are granted, and it is neither
    // a comic nor of the early revision.
    EXPECT_TRUE(book.allowsTts() && book.allowsSimToTrad());
    EXPECT_FALSE(book.isRevisionUpTo13() || book.isComic());
    EXPECT_EQ(book.title(), u"Té");

    EpubBuilder withSubtitle;
    withSubtitle.metadata("<dc:title>One</dc:title><dc:title>Two</dc:title>");
    EXPECT_EQ(CEpubBook::readTitle(folder.write("two.epub", withSubtitle.archive())), u"One Two");

    // Setting names and values come in mixed case, and the version line ends in a carriage return
    // and line feed. None of that may change how they are read.
    EpubBuilder comic;
    comic
        .metadata(
            "<meta name='ZQ-TTS' content='false'/><meta name='zq-sim2tra' content='TRUE'/>"
            "<meta name='zq-catagory' content='Comic'/><meta name='velmora-book-revision' content='7'/>")
        .rootFile("velmora", "version=1.3\r\n")
        .rootFile("zqbinfo", "{}");
    const std::string comicPath = folder.write("comic.epub", comic.archive());
    EXPECT_TRUE(CEpubBook::readIsComic(comicPath));
    // The static readers look at a file by its path and leave the opened book alone, so its title
    // is still the first one.
    EXPECT_EQ(CEpubBook::readTitle(book.bookPath()), u"Té");
    EXPECT_EQ(book.title(), u"Té");

    ASSERT_TRUE(book.open(comicPath));
    EXPECT_TRUE(book.isRevisionUpTo13() && book.isComic() && book.allowsSimToTrad());
    EXPECT_FALSE(book.allowsTts());
    // The comic names no title, so an empty one shows that nothing of the earlier book is left.
    EXPECT_EQ(book.title(), u"");
    EXPECT_EQ(book.planWeight(), "{}");
    EXPECT_EQ(book.bookRevision(), "7");
}

TEST_F(EpubBookTest, ReadsTagsWithAnyPrefix) {
    // Most of these prefixes are declared nowhere, so tags have to be known by the part after the
    // colon. The title is the exception: both candidates end in "title", and only the one in the
    // Dublin Core namespace counts, which gives "Sea" and not "no".
    for (const auto& [path, text] : std::initializer_list<std::pair<const char*, const char*>>{
             {"META-INF/container.xml", "<c:container><c:rootfile full-path='content.opf'/></c:container>"},
             {"content.opf",
              "<ns0:package xmlns:ns0='http://www.idpf.org/2007/opf' "
              "xmlns:NS1='http://purl.org/dc/elements/1.1/'><ns0:metadata><NS1:title>Sea</NS1:title>"
              "<ns0:title>no</ns0:title></ns0:metadata><ns0:manifest><ns0:item id='a' href='a.xhtml' "
              "media-type='application/xhtml+xml'/><ns0:item id='n' href='nav.xhtml' properties='nav' "
              "media-type='application/xhtml+xml'/></ns0:manifest>"
              "<ns0:spine><ns0:itemref idref='a'/></ns0:spine></ns0:package>"},
             {"nav.xhtml", "<h:html><h:body><h:nav ns2:type='toc'><h:ol><h:li><h:a href='a.xhtml'>One</h:a>"
                           "</h:li></h:ol></h:nav></h:body></h:html>"},
             {"a.xhtml", ""}})
        folder.write(std::string("book/") + path, text);
    ASSERT_TRUE(book.open(folder.path() + "/book"));
    EXPECT_EQ(book.title(), u"Sea");
    EXPECT_EQ(book.spine().size(), 1u);
    ASSERT_EQ(book.outline().size(), 1u);
    EXPECT_EQ(book.outline()[0].label, u"One");
}

TEST_F(EpubBookTest, OpensFilesOfWhichThePackageNamesPlaces) {
    EpubBuilder builder;
    builder.page("a.xhtml", "<p>a</p>")
        .page("b#1.xhtml", "<p>b</p>")
        .file("a.xhtml#two", "application/xhtml+xml", "", "id='two'")
        .spineItem("<itemref idref='two'/>")
        .guide("<reference type='cover' href='a.xhtml#top'/>");
    // "a.xhtml#two" is a place in a.xhtml and not a file, so it is not written. "b#1.xhtml" is a
    // real file with '#' in its name.
    for (const auto& [path, text] : builder.files())
        if (!path.ends_with("#two")) folder.write("book/" + path, text);
    ASSERT_TRUE(book.open(folder.path() + "/book"));
    // An unpacked book reports paths below its folder as they are spelt on disk, unlike the
    // "oebps" expected from archives.
    const std::string inside = folder.path() + "/book/OEBPS/";
    // The reference to "two" leads to a.xhtml, which is in the spine already, so it adds no entry.
    // b#1.xhtml exists under its full name and is not cut at the '#'.
    EXPECT_THAT(book.spine(), ElementsAre(inside + "a.xhtml", inside + "b#1.xhtml"));
    EXPECT_EQ(book.coverPage(), inside + "a.xhtml");
}

TEST_F(EpubBookTest, FindsTheCover) {
    const auto withPages = [](const char* firstPage) {
        EpubBuilder builder;
        builder.page("first.xhtml", firstPage)
            .page("second.xhtml", "<svg><image xlink:href='svg.png'/></svg>");
        return builder;
    };
    // Most cases hold a second candidate, often i.png on the first page, so the expected file has
    // to win and not merely be found. A first page with two images, or with one from the web,
    // yields none, and the manifest's id decides. A file called x.jpg with nothing to mark it is
    // never guessed.
    const struct {
        const char* what;
        EpubBuilder builder;
        const char* cover;
    } cases[] = {
        {"metadata",
         withPages("<img src='i.png'/>")
             .metadata("<meta name='cover' content='x'/>")
             .file("x.png", "image/png", "", "id='x'"),
         "oebps/x.png"},
        {"manifest property",
         withPages("<img src='i.png'/>").file("x.png", "image/png", "", "id='x' properties='cover-image'"),
         "oebps/x.png"},
        {"metadata, but no type",
         withPages("<img src='i.png'/>")
             .metadata("<meta name='cover' content='x'/>")
             .file("x.png", "", "", "id='x'"),
         "oebps/x.png"},
        {"metadata with the file's name",
         withPages("<img src='i.png'/>")
             .metadata("<meta name='cover' content='x.png'/>")
             .file("x.png", "image/PNG", ""),
         "oebps/x.png"},
        {"page in the metadata",
         withPages("<img src='i.png'/>")
             .metadata("<meta name='cover' content='x'/>")
             .file("x.xhtml", "application/xhtml+xml", "<img src='x.png'/>", "id='x'"),
         "oebps/x.png"},
        {"guide image",
         withPages("<img src='i.png'/>")
             .file("g.png", "image/png", "")
             .guide("<reference type='cover' href='g.png'/>"),
         "oebps/g.png"},
        {"guide page", withPages("<img src='i.png'/>").guide("<reference type='Cover' href='second.xhtml'/>"),
         "oebps/svg.png"},
        {"first page", withPages("<IMG SRC='i.png'>"), "oebps/i.png"},
        {"manifest id",
         withPages("<img src='i.png'/><img src='j.png'/>")
             .file("x.jpg", "image/jpeg", "", "id='Cover-Image'"),
         "oebps/x.jpg"},
        {"image elsewhere",
         withPages("<img src='http://velmora.example/i.png'/>").file("x.jpg", "image/jpeg", "", "id='cover'"),
         "oebps/x.jpg"},
        {"file name", withPages("").file("My-Cover.jpg", "image/jpeg", ""), "oebps/my-cover.jpg"},
        {"none", withPages("").file("x.jpg", "image/jpeg", ""), ""},
    };
    for (auto& [what, builder, cover] : cases) {
        // The table is const, so archive() is called on a copy.
        EpubBuilder copy = builder;
        // The book's own name contains "cover", as in Dis-cover-y. A search by file name that
        // looked at the whole path would match each file and return x.jpg in the last case.
        ASSERT_TRUE(book.open(folder.write("Discovery.epub", copy.archive())));
        // Lower-cased before comparing, so the table gives My-Cover.jpg and I.png-like names in
        // small letters.
        EXPECT_EQ(inside(toLowerCase(book.coverImage())), cover) << what;
    }
}

TEST_F(EpubBookTest, ReadsPercentEscapesInThePackagesPath) {
    // %2E is a dot, so the path means OEBPS/content.opf.
    EXPECT_TRUE(open(EpubBuilder()
                         .page("a.xhtml", "")
                         .rootFile("META-INF/container.xml", "<rootfile full-path='OEBPS/content%2Eopf'/>")));
}

TEST_F(EpubBookTest, OpensTheOnlyPackageWhereTheNamedOneIsMissing) {
    // The container names a package that isn't there, gives an empty path, or is empty itself. The
    // extra ._content.opf under __MACOSX also ends in .opf; counted as a package, it would make
    // the choice ambiguous.
    for (const char* container :
         {"<rootfile full-path='OEBPS/package.opf'/>", "<rootfile full-path=''/>", ""}) {
        ASSERT_TRUE(open(EpubBuilder()
                             .page("a.xhtml", "")
                             .rootFile("META-INF/container.xml", container)
                             .rootFile("__MACOSX/OEBPS/._content.opf", "")));
        EXPECT_EQ(book.spine().size(), 1u);
    }
}

TEST_F(EpubBookTest, ReadsNamesInAnyCase) {
    EpubBuilder builder;
    builder.page("a.xhtml", "")
        .navigation("<navpoint><NAVLABEL><Text>One</Text></NAVLABEL><content SRC='a.xhtml'/></navpoint>")
        .rootFile("META-INF/container.xml", "<ROOTFILE FULL-PATH='OEBPS/content.opf'/>");
    // Changes the case of navMap as well, which the builder writes itself.
    for (const auto& [path, text] : builder.files())
        folder.write("book/" + path, replaceAll(text, "navMap", "navmap"));
    ASSERT_TRUE(book.open(folder.path() + "/book"));
    ASSERT_EQ(book.outline().size(), 1u);
    EXPECT_EQ(book.outline()[0].label, u"One");
    EXPECT_EQ(book.outline()[0].file, book.spine()[0]);
}

TEST_F(EpubBookTest, OpensBooksThatWerePackedWithTheirFolder) {
    EpubBuilder sound;
    const auto& files = sound.page("a.xhtml", "").files();
    // The second name is not valid UTF-8, so the folder has to be found without decoding it. The
    // entry under __MACOSX resembles a second container and must not be taken for the book's root.
    for (const std::string name : {"epub", "\xCA\xE9" /* "书" in GBK */}) {
        ZipWriter zip;
        zip.add(name + "/", "").add("__MACOSX/" + name + "/META-INF/._container.xml", "");
        for (const auto& [path, text] : files)
            zip.add(name + "/" + path, text);
        EXPECT_TRUE(book.open(folder.write("b.epub", zip.finish()))) << name;
        // The outer folder does not show in the paths.
        EXPECT_THAT(spine(), ElementsAre("oebps/a.xhtml"));
    }
}

TEST_F(EpubBookTest, BrokenBooksDontOpen) {
    EpubBuilder sound;
    // A sound book is opened first, so that the empty spine expected below proves that a failed
    // open() clears the old one.
    ASSERT_TRUE(open(sound.page("a.xhtml", "")));

    const std::string archive = sound.archive();
    // The cut archive has lost its end, where a zip keeps its directory. With two packages and
    // neither of them named, none is picked. A named package that exists but breaks off fails too,
    // although the builder's own is there.
    const std::pair<const char*, std::string> cases[] = {
        {"cut.epub", archive.substr(0, archive.size() - 100)},
        {"empty.epub", ""},
        {"no-container.epub", ZipWriter().add("a", "b").finish()},
        {"no-package.epub",
         ZipWriter().add("META-INF/container.xml", "<rootfile full-path='no.opf'/>").finish()},
        {"two-packages.epub", EpubBuilder()
                                  .rootFile("META-INF/container.xml", "<rootfile full-path='no.opf'/>")
                                  .rootFile("x.opf", "<package/>")
                                  .archive()},
        {"broken-package.epub", EpubBuilder()
                                    .rootFile("META-INF/container.xml", "<rootfile full-path='x.opf'/>")
                                    .rootFile("x.opf", "<package><metadata")
                                    .archive()},
    };
    for (const auto& [name, bytes] : cases) {
        // Emptied for each case, so that a message can only come from the open() that follows.
        LogCapture::text().clear();
        EXPECT_FALSE(book.open(folder.write(name, bytes))) << name;
        EXPECT_THAT(log.text(), HasSubstr(std::string(name) + ": holds no readable package"));
        EXPECT_TRUE(book.spine().empty());
    }
    EXPECT_FALSE(book.open(folder.path() + "/missing.epub"));
}

TEST_F(EpubBookTest, UnpackedBooksKeepToTheirFolder) {
    EpubBuilder builder;
    builder.page("a.xhtml", "")
        .page("../../secret.xhtml", "")
        .page("link.xhtml", "")
        .navigation("<navPoint><content src=\"../../../secret.xhtml\"/></navPoint>");
    // The file really exists where "../../secret.xhtml" leads from OEBPS. It is kept out because
    // it lies outside the book, not because it is missing.
    const std::string secret = folder.write("secret.xhtml", "secret");
    for (const auto& [path, text] : builder.files()) {
        if (path.find("..") == std::string::npos) folder.write("book/" + path, text);
    }
    const std::string link = folder.path() + "/book/OEBPS/link.xhtml";
    // create_symlink() fails where a file of that name exists, so the page goes first. The link
    // then has a path within the book but a target outside it.
    std::filesystem::remove(link);
    std::filesystem::create_symlink(secret, link);

    ASSERT_TRUE(book.open(folder.path() + "/book"));
    // Both the path that climbs out and the link are dropped from the spine. The outline keeps its
    // entry, but with an empty file.
    EXPECT_THAT(book.spine(), ElementsAre(folder.path() + "/book/OEBPS/a.xhtml"));
    EXPECT_EQ(book.outline().at(0).file, "");
    EXPECT_TRUE(book.contains(book.spine()[0]));
    EXPECT_FALSE(book.contains(secret));
    EXPECT_FALSE(book.contains(link));

    // A package path that leaves the folder makes the whole open() fail.
    folder.write("book/META-INF/container.xml", "<rootfile full-path='../secret.xhtml'/>");
    EXPECT_FALSE(book.open(folder.path() + "/book"));
}

TEST_F(EpubBookTest, BringsHiddenFontsBack) {
    const std::string font = "OTTO" + std::string(2000, 'f');
    const std::string declarations =
        "<encryption><enc:EncryptedData><enc:EncryptionMethod "
        "Algorithm='http://www.idpf.org/2008/embedding'/>"
        "<enc:CipherReference URI='OEBPS/f.otf'/></enc:EncryptedData></encryption>";
    // The key may come from the identifier with the id uid or from all identifiers joined, here
    // "other" and "urn:uuid:1 2". The book isn't told which was used and has to restore the font
    // for both.
    for (const char* identifier : {"urn:uuid:1 2", "otherurn:uuid:1 2"}) {
        EpubBuilder builder;
        builder
            .metadata("<dc:identifier>other</dc:identifier><dc:identifier id='uid'>urn:uuid:1 "
                      "2\n</dc:identifier>")
            .page("a.xhtml", "")
            .rootFile("META-INF/encryption.xml", declarations);
        ASSERT_TRUE(open(builder));
        const std::string path = book.bookPath() + ":OEBPS/F.otf";

        std::string hidden = font;
        obfuscateFont(hidden, identifier);
        // Only the first 1040 bytes are changed. The font has 4 + 2000 = 2004, so the last 964
        // stay as they were.
        EXPECT_EQ(hidden.substr(1040), font.substr(1040));
        // The declaration says f.otf and the path F.otf, so case doesn't matter. With a "2"
        // appended the path matches no declaration, and the bytes come back untouched.
        EXPECT_EQ(book.deobfuscateFont(FileContent(hidden), path).bytes(), font);
        EXPECT_EQ(book.deobfuscateFont(FileContent(hidden), path + "2").bytes(), hidden);
    }
}

}
}
