/*
 * Gives the tests a book that is really opened: it writes a built archive into a temporary folder,
 * loads it into the program's one engine object, and offers short ways to address, draw, search
 * and read its pages. The page style is set before each test and the context closed after it,
 * because both live outside the fixture. A book has to be open before page() can name one of its
 * documents.
 */
#pragma once

#include "engine/entry/Application.h"
#include "engine/entry/CEpubInterface.h"
#include "tests/engine/support/EpubBuilder.h"
#include "tests/engine/support/TemporaryFolder.h"

#include <QImage>
#include <gmock/gmock.h>

namespace engine::test {

// A book as a program has it open, on pages of 400 x 600 with margins of 20 and characters of size 20.
class OpenBook : public testing::Test {
protected:
    OpenBook() { setCharsPerLine(18); }
    // Runs before the members are destroyed, so the book is closed while its folder still exists.
    ~OpenBook() override { engine.destroyContext(); }

    // The text is 400 - 2 * 20 = 360 wide, and 18 characters of size 20 fill that. A smaller count
    // makes larger characters. The layouts made so far are dropped at the end, as they don't fit
    // the new style.
    static void setCharsPerLine(int count) {
        Application& application = Application::getInstance();
        PageStyle& style = application.getPageStyle();
        style.setScreenWidth(400);
        style.setScreenHeight(600);
        style.setMarginHorizontal(20);
        style.setMarginTop(20);
        style.setMarginBottom(20);
        style.setNumberOfCharsOneLine(count);
        application.resetLayout();
    }

    // A failed assertion leaves this function but not the test that called it. A second book in
    // one test replaces the file unless it gets a name of its own.
    void open(EpubBuilder& builder, const std::string& name = "book.epub") {
        path = folder.write(name, builder.archive());
        ASSERT_TRUE(engine.loadEpubContext({path, BookType::Epub}));
    }
    void openPage(const std::string& body) {
        EpubBuilder builder;
        open(builder.page("one.xhtml", body));
    }

    // The file is the document's position in the book's list, and at() throws if there is no such
    // document. The page index is not checked, so tests can ask for pages that don't exist.
    CEBookParams page(int index, int file = 0) const {
        CEBookParams params(CEpubInterface::getInstance().getHtmlFileList().at(static_cast<size_t>(file)),
                            BookType::Epub);
        params.setPageIndex(index);
        return params;
    }
    // Starts from white, so nothing of an earlier drawing is left. The target points into the
    // image's own memory, and the page type is written by the same call.
    int draw(const CEBookParams& params) {
        image.fill(0xFFFFFFFF);
        BitmapTarget bitmap{400, 600, PixelFormat::Argb32, image.bytesPerLine(), 96, image.bits()};
        return engine.drawPage(params, bitmap, pageType);
    }
    // The middle of an element, where the screen shows it.
    Point middleOf(const CEBookParams& params, int element) {
        std::vector<Rect> rects;
        // An element without a rectangle gives a point off the page. Of several rectangles the
        // first is used.
        EXPECT_TRUE(engine.getSelectedRectsByIndex(params, element, element, rects));
        if (rects.empty()) return {-1, -1};
        return {(rects[0].left + rects[0].right) / 2, (rects[0].top + rects[0].bottom) / 2};
    }
    // The first element of a text.
    int find(const CEBookParams& params, const std::string& text) {
        int found = -1;
        engine.searchText(params, {text, true, 0}, [&](const SearchHit& hit) {
            // Returning false ends the search, so the first hit stays. Without a hit the result is
            // -1.
            found = hit.first;
            return false;
        });
        return found;
    }
    // Both ends of the range are included. A last index behind the text reads to its end, which
    // the tests use to get all of it.
    std::string text(const CEBookParams& params, int first, int last) {
        std::u16string result;
        engine.getContentByRange(params, first, last, result);
        return QString::fromStdU16String(result).toStdString();
    }
    static std::string picture(int width, int height, QRgb colour = 0xFFFF0000);

    CEpubInterface& engine = CEpubInterface::getInstance();
    TemporaryFolder folder;
    std::string path;
    QImage image{400, 600, QImage::Format_ARGB32_Premultiplied};
    int pageType = 0;
};

}
