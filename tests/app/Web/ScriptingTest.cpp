/*
 * Checks the C++ helpers that read and change a web page by script, draw on a canvas in it and
 * turn colours into text. The scripting tests load a small piece of HTML into a real web view,
 * call a helper, and read the result back from the page itself. The colour tests need no page.
 */
#include "app/Services/WebPages/Scripting/UIColorChange.h"
#include "app/Services/WebPages/Scripting/WebCanvas.h"
#include "app/Services/WebPages/WebDocument.h"
#include "standin/StandIn.h"
#include "tests/app/support/WebHands.h"

namespace {
class Scripting : public AppTest {
protected:
    UIWebView& show(const QString& html) {
        UIWebView* view = put(make<UIWebView>(), {0, 0, 375, 600});
        // The base address lets relative picture addresses resolve against the seller.
        view->loadHTMLString(html, seller.address("/page"));
        settle();
        return *view;
    }
};
}

TEST_F(Scripting, ReadsAndChangesTheDocument) {
    WebDocument document(
        show("<title>题</title><img src='a,b.png'><img src=c.png><a onclick='go()'></a><a></a><p>字"));
    EXPECT_EQ(document.getTitle(), "题");
    EXPECT_EQ(document.getCurrentURL(), seller.address("/page"));
    // The comma in the first name must not split it into two entries.
    EXPECT_EQ(document.getImgs(), QStringList({seller.address("/a,b.png"), seller.address("/c.png")}));
    // A link without a handler gives an empty string, so the list keeps one entry for each link.
    EXPECT_EQ(document.getOnClicks(), QStringList({"go()", ""}));
    EXPECT_EQ(document.nodeCountOfTag("a"), 2);
    document.setImgWidth(40);
    document.setFontColor(Qt::red, "p");
    document.setFontSize(21, "p");
    EXPECT_EQ(inPage::run("[document.images[1].style.width, document.querySelector('p').style.cssText]"),
              "40px,color: rgb(255, 0, 0); font-size: 21px;");
}

TEST_F(Scripting, DrawsOnACanvas) {
    // The apostrophe in the name must not end a string in the scripts that are built with it.
    WebCanvas canvas(show("<body>"), "it's");
    canvas.createCanvas({100, 100}, {5, 5});
    canvas.fillRectOnCanvas({10, 10, 30, 30}, Qt::blue);
    canvas.clearRectOnCanvas({30, 30, 10, 10});
    // 6.3 is slightly more than two pi, so the arc closes to a full circle.
    canvas.arcOnCanvas({70, 20}, 10, 0, 6.3f, false, Qt::green);
    // Coordinates come in pairs: a line from 10, 80 to 90, 80. The fifth number has no partner and
    // must not spoil the line.
    canvas.linesOnCanvas({10, 80, 90, 80, 50}, Qt::red, 4);
    const QString pixel =
        "[...document.querySelector('canvas').getContext('2d').getImageData(%1, 1, 1).data]";
    for (const auto& [point, color] : {std::pair{"15, 15", "0,0,255,255"},
                                       {"35, 35", "0,0,0,0"},
                                       {"70, 20", "0,255,0,255"},
                                       {"50, 80", "255,0,0,255"}})
        EXPECT_EQ(inPage::run(pixel.arg(point)), color) << point;
}

TEST(WebColors, AreCutOffAndMixed) {
    // Channels are cut off, not rounded: 0.5 of 255 is 127.5 and becomes 7F, 0.25 is 63.75 and
    // becomes 3F.
    EXPECT_EQ(UIColor::webColorString(QColor::fromRgbF(0.5, 0.25, 1)), "#7F3FFF");
    // A channel below 16 keeps its leading zero, as the 01 here.
    EXPECT_EQ(UIColor::webColorString(QColor(200, 1, 254)), "#C801FE");
    EXPECT_EQ(UIColor::canvasColorString(QColor::fromRgbF(0.5, 0.25, 1, 0.5)), "rgba(127,63,255,0.500000)");
    EXPECT_NEAR(UIColor::lighten(Qt::black).redF(), 1 / 6.18, 1e-4);
    EXPECT_NEAR(UIColor::darken(Qt::white).blueF(), 0.618, 1e-4);
    EXPECT_NEAR(UIColor::mix(Qt::white, Qt::transparent).alphaF(), 0.5, 1e-4);
}
