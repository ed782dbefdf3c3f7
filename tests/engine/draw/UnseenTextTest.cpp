// Every word that is laid out can be read, by day and by night: on pages of tests/engine/books, which need no
// entry here, and on random ones.
#include "engine/draw/UnseenText.h"

#include "engine/css/PageStyle.h"
#include "engine/draw/CBookRender.h"
#include "engine/layout/DocumentLayout.h"
#include "engine/readers/BookReader.h"
#include "tests/core/BuildFolder.h"
#include "tests/engine/support/RandomChapter.h"
#include "tests/engine/support/TemporaryFolder.h"

#include <filesystem>
#include <fstream>
#include <sstream>

#include <QImage>
#include <gmock/gmock.h>

namespace engine::test {
namespace {

namespace fs = std::filesystem;

// The link leads to the running binary, so the resources are found from any working directory.
const fs::path program = fs::read_symlink("/proc/self/exe").parent_path();
// Needs the constant above, which is initialised first because it stands first. canonical resolves
// links, so where resources is a link, the books are looked for beside the folder it leads to. It
// throws if the folder doesn't exist.
const fs::path books = fs::canonical(program / "resources").parent_path() / "tests/engine/books";

class UnseenText : public testing::Test {
protected:
    UnseenText() {
        style.setScreenWidth(400);
        style.setScreenHeight(600);
        style.setMarginHorizontal(20);
        style.setMarginTop(20);
        style.setMarginBottom(20);
        // 18 characters of 20 pixels fill 360, which is the screen's 400 less two margins of 20.
        style.setNumberOfCharsOneLine(18); // of 20 pixels
        style.setCSSFilePath((program / "resources/style.css").c_str());
    }

    // What can't be seen of a file, by day and by night, a line each.
    std::string findIn(const std::string& path) {
        std::stringstream content;
        content << std::ifstream(path).rdbuf();
        BookReader reader;
        reader.setPageStyle(&style);
        reader.setRendition(content.str().find("name=\"viewport\"") != std::string::npos, 0);
        EXPECT_EQ(reader.openFile(path), Opened) << path;
        reader.restyle();
        DocumentLayout layout(reader);
        layout.run();
        // With no pages the loops below would find nothing, and the empty result would pass for a
        // readable file.
        EXPECT_GT(layout.getPageCount(), 0) << path;
        std::string found;
        // One layout serves both rounds. Only the colours in the shared style change between them,
        // with -1 for a colour that isn't set.
        for (const bool night : {false, true}) {
            style.setColors(night ? 0x111111 : -1, night ? 0xBBBBBB : -1);
            for (int page = 0; page < layout.getPageCount(); ++page) {
                const auto unseen = findUnseenText(layout, page);
                // The engine:: is needed because the fixture has the same name and would hide the
                // type.
                for (const engine::UnseenText& text : unseen)
                    found.append(night ? "by night " : "").append(text.why) += ": " + text.text + '\n';
                if (!unseen.empty()) draw(layout, page);
            }
        }
        // The style outlives this call, so the next file of the same test would otherwise be
        // opened in night colours.
        style.setColors(-1, -1);
        return found;
    }
    // Takes the background from the style as it is now, so it has to be called before findIn
    // resets the colours.
    void draw(const DocumentLayout& layout, int page) {
        QImage image(400, 600, QImage::Format_ARGB32_Premultiplied);
        image.fill(style.getBackgroundColor() == -1 ? 0xFFFFFFFF : 0xFF111111);
        // The bitmap borrows the image's pixels, so drawing fills the image itself, which must
        // live until it is saved.
        BitmapTarget bitmap{400, 600, PixelFormat::Argb32, image.bytesPerLine(), 96, image.bits()};
        RenderTarget target;
        target.bitmap = &bitmap;
        target.clip = {0, 0, 400, 600};
        render.drawPage(&layout, target, {page});
        image.save(pictureFile("unseen-text-" + QString::number(++pictures)));
    }
    std::string findOnPage(const std::string& body, const std::string& head = {}) {
        return findIn(
            folder.write("page.xhtml", "<html><head>" + head + "</head><body>" + body + "</body></html>"));
    }
    // The viewport makes findIn pass true to setRendition. A div without a place of its own starts
    // at 50, 50, so two of them lie on each other.
    std::string findOnFixedPage(const std::string& body) {
        return findOnPage(
            body, "<meta name=\"viewport\" content=\"width=400, height=600\"/><style>body, div {margin: "
                  "0; font-size: 20px} div {position: absolute; left: 50px; top: 50px}</style>");
    }

    TemporaryFolder folder;
    PageStyle style;
    int pictures = 0;
    CBookRender render; // teaches the engine to draw drawings
};

TEST_F(UnseenText, IsFoundWithItsReason) {
    // findIn ends each finding with a line break and lists day before night, so "covered: Words"
    // is expected as "covered: Words", then "by night covered: Words".
    const auto both = [](const std::string& fault) { return fault + "\nby night " + fault + '\n'; };
    EXPECT_EQ(findOnPage("<p>Words</p>"), "");
    EXPECT_EQ(findOnPage("<p style='color: white'>White words</p><p>Words</p>"),
              both("in the colour of what lies below: White words"));
    EXPECT_EQ(findOnFixedPage("<div style='left: -30px'>Words</div>"), both("off the page: Wo"));
    // The clip keeps the upper 15 pixels of letters set at 20.
    EXPECT_EQ(findOnFixedPage("<div style='clip: rect(0, 100px, 15px, 0)'>Words</div>"),
              both("cut off: ords"));
    // The tan box starts 21 pixels below the top of the first div, so it hides just what hangs
    // below the line.
    EXPECT_EQ(
        findOnFixedPage("<div>gypsy</div><div style='top: 71px; background: tan; width: 90px; height: 90px'>"
                        "</div>"),
        both("without feet: gypsy"));
    // The later div is painted on top, and it is the one reported.
    EXPECT_EQ(findOnFixedPage("<div>Words</div><div>Others</div>"), both("on other words: Others"));
    EXPECT_EQ(
        findOnFixedPage("<div>Words</div><div style='background: red; width: 90px; height: 90px'></div>"),
        both("covered: Words"));
}

TEST_F(UnseenText, IsWhatNobodyHidOnPurpose) {
    EXPECT_EQ(findOnPage("<p>Words <span style='visibility: hidden'>and more</span></p>"), "");
    // A box of one pixel, clipped to nothing, is a usual way to leave text to screen readers
    // alone.
    EXPECT_EQ(
        findOnFixedPage("<div style='width: 1px; height: 1px; overflow: hidden; clip: rect(0, 0, 0, 0)'>"
                        "Only to be read aloud</div>"),
        "");
    // Some Chinese books indent by white characters.
    EXPECT_EQ(findOnPage("<p><span style='color: white'>一一</span>春天</p>"), "");
    // Scanned pages have their text above their picture.
    QImage scan(400, 600, QImage::Format_RGB32);
    scan.fill(Qt::white);
    scan.save(QString::fromStdString(folder.path() + "/scan.png"));
    EXPECT_EQ(findOnFixedPage("<img src='scan.png'/><div style='color: transparent'>Words</div>"), "");
}

TEST_F(UnseenText, IsOnNoPageOfTheBooks) {
    for (const auto& file : fs::recursive_directory_iterator(books)) {
        // A new page is tested only if its name ends in .xhtml.
        if (file.path().extension() != ".xhtml") continue;
        EXPECT_EQ(findIn(file.path().string()), "") << file.path().filename();
    }
}

TEST_F(UnseenText, IsOnNoRandomPage) {
    // The first pair is spelled out so that the type of the list can be deduced. The heights go
    // from a tenth of the screen's 600 to five times it.
    for (const auto& [width, height] : {std::pair{40, 60}, {300, 200}, {300, 400}, {300, 3000}}) {
        QImage picture(width, height, QImage::Format_RGB32);
        picture.fill(Qt::darkCyan);
        const std::string name = std::to_string(width) + "x" + std::to_string(height) + ".bmp";
        picture.save(QString::fromStdString(folder.path() + "/" + name));
    }
    // Fixed seeds give each run the same seeds to try, and a failure prints the seed with its
    // chapter.
    for (unsigned seed = 0; seed < 25; ++seed) {
        const std::string body = RandomChapter(seed, seed % 2).write();
        EXPECT_EQ(findOnPage(body), "") << "chapter " << seed << ":\n" << body;
    }
}

}
}
