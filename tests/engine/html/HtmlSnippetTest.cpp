/*
 * Draws small pages with an HTML snippet attached to the renderer and checks the markup that comes
 * out. write() takes a body the whole way: into a file, through reader, restyling and layout, then
 * onto a bitmap while the snippet collects its HTML. Pictures that a body names must lie in the
 * folder before write() is called.
 */
#include "engine/html/CHtmlSnippetOutputSystem.h"

#include "engine/css/PageStyle.h"
#include "engine/draw/CBookRender.h"
#include "engine/layout/DocumentLayout.h"
#include "engine/readers/BookReader.h"
#include "tests/engine/support/TemporaryFolder.h"

#include <QImage>
#include <gmock/gmock.h>

namespace engine::test {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

class HtmlSnippetTest : public testing::Test {
protected:
    // The screen size must agree with the bitmap and clip in write(). The red picture is saved
    // next to the page, so that a body can name it simply as a.png.
    HtmlSnippetTest() {
        style.setScreenWidth(400);
        style.setScreenHeight(600);
        style.setNumberOfCharsOneLine(20);
        picture.fill(0xFFFF0000);
        picture.save(QString::fromStdString(folder.path() + "/a.png"));
    }

    std::string write(const std::string& body, const std::string& css = {}) {
        reader.setPageStyle(&style);
        std::string page = "<html><head><style>" + css + "</style></head><body>" + body + "</body></html>";
        reader.openFile(folder.write("page.xhtml", page));
        reader.restyle();
        DocumentLayout layout(reader);
        layout.run();
        QImage image(400, 600, QImage::Format_ARGB32_Premultiplied);
        // The target only borrows the pixels of the image, which therefore has to live until
        // drawPage is done.
        BitmapTarget bitmap{400, 600, PixelFormat::Argb32, image.bytesPerLine(), 326, image.bits()};
        RenderTarget target;
        target.bitmap = &bitmap;
        target.clip = {0, 0, 400, 600};
        EXPECT_EQ(CBookRender().drawPage(&layout, target, {.snippet = &snippet}), PageDrawn);
        return snippet.getHtml();
    }
    // Goes on one character behind each find, so overlapping finds count as well.
    static int count(const std::string& text, const std::string& part) {
        int found = 0;
        for (size_t at = text.find(part); at != text.npos; at = text.find(part, at + 1))
            ++found;
        return found;
    }

    TemporaryFolder folder;
    PageStyle style;
    BookReader reader;
    CHtmlSnippetOutputSystem snippet{"book.epub:one.xhtml"};
    QImage picture{300, 300, QImage::Format_RGB32};
};

TEST_F(HtmlSnippetTest, WritesEachCharacterAtItsPlace) {
    std::string html = write("<p>中<b>文</b>a&lt;</p>", "b {font-weight: bold}");
    EXPECT_THAT(html, testing::StartsWith("<div class=\"wraper\" style=\"width: 400px; height: 600px; "));
    EXPECT_EQ(count(html, "<span"), 4);
    // The "a" and the "<" share one font, so four characters need only three font sizes.
    EXPECT_EQ(count(html, "font-size:"), 3); // Chinese, bold and Western
    EXPECT_THAT(html, HasSubstr("font-weight: 700;"));
    EXPECT_THAT(html, HasSubstr(">&lt;</span>"));
    EXPECT_EQ(count(html, "<div"), count(html, "</div>"));
    EXPECT_THAT(html, Not(HasSubstr("class=\"image\"")));
    EXPECT_THAT(snippet.getElementIndexLists(), ElementsAre(ElementsAre(0, 1, 2, 3)));
}

// The font name, the alt text and the link each try to end the tag or attribute they are written
// into. Their quotes and angle brackets must come out as entities.
TEST_F(HtmlSnippetTest, LetsNothingOutOfItsPlace) {
    std::string html = write("<p style=\"font-family: 'a&lt;/style>'\">中"
                             "<img class='zq-footnote' src='a.png' alt='\"&gt;&lt;script>'/>"
                             "<a href='http://x/\"onclick=\"y'>link</a></p>");
    EXPECT_THAT(html, HasSubstr("data=\"&quot;&gt;&lt;script&gt;\""));
    EXPECT_THAT(html, HasSubstr("to_url=\"http://x/&quot;onclick=&quot;y\""));
    // The one closing tag is the snippet's own; a second would come from the font name.
    EXPECT_EQ(count(html, "</style>"), 1);
}

TEST_F(HtmlSnippetTest, WritesDrawingsAndBoxes) {
    std::string html =
        write("<div><svg width='40' height='40'><rect width='9' height='9' fill='red'/>"
              "<image width='5' height='5' xlink:href='a.png'/></svg></div>",
              "div {border: 2px solid blue; background-color: #00FF00; border-radius: 1px 2px 3px 4px}");
    EXPECT_THAT(html, HasSubstr("<path fill=\"#ff0000\" fill-opacity=\"1.00\" d=\" M0, 0 L9, 0 L9, 9 L0, 9"));
    EXPECT_THAT(html, HasSubstr("<image x=\"0\" y=\"0\" xlink:href=\""));
    EXPECT_THAT(html, HasSubstr("background-color: #00ff00;"));
    EXPECT_THAT(html, HasSubstr("border-radius: 1px 2px 3px 4px;"));
    // The border is written twice: browsers that know rgba take the later value, others keep the
    // rgb one.
    EXPECT_THAT(
        html, HasSubstr("border-left: 2px solid rgb(0,0,255) ; border-left: 2px solid rgba(0,0,255,1.0) ;"));
}

TEST_F(HtmlSnippetTest, ShowsThePartOfADrawingThatTheBookNames) {
    // The box begins at -20, 30, and so does the rectangle. The path keeps the book's numbers, and
    // the viewBox shifts them into view, while the hidden overflow cuts off what lies outside.
    std::string html = write("<svg viewBox='-20 30 40 40'><rect x='-20' y='30' width='9' height='9'/></svg>",
                             "body, svg {margin: 0; padding: 0}");
    EXPECT_THAT(html, HasSubstr("viewBox=\"-20.00 30.00 40 40\" style=\"overflow: hidden; width: 40px;"));
    EXPECT_THAT(html, HasSubstr("d=\" M-20, 30 "));
}

TEST_F(HtmlSnippetTest, MakesAGalleryASlider) {
    // The second slide needs a picture of its own, so that the counts below can tell a picture
    // written twice from two pictures.
    picture.save(QString::fromStdString(folder.path() + "/b.png"));
    std::string html = write("<div class='zq-gallery'><div><img src='a.png'/><p>one</p></div>"
                             "<div><img src='b.png'/><p>two</p></div></div>");
    EXPECT_EQ(count(html, "<div class=\"slide\">"), 2);
    EXPECT_EQ(count(html, "<span></span>"), 2);
    EXPECT_EQ(count(html, "/a.png\""), 1);
    EXPECT_EQ(count(html, "/b.png\""), 1);
    EXPECT_EQ(count(html, "<div"), count(html, "</div>"));
    EXPECT_EQ(snippet.getElementIndexLists().size(), 3u);
}

}
}
