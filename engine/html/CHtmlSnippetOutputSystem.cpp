/*
 * Writes a page as HTML. Each add method appends a finished fragment to a layer, and contentHtml
 * stacks the layers: borders lowest, then paths, images, an embedded snippet and the text. The
 * places in most fragments are worked out from the screen when they are added, so beginPage has to
 * come before any drawing. Each character becomes a span, and its element index is noted so that
 * spans can be matched with elements later. A drawing between beginSvg and endSvg collects its
 * paths in the path layer but ends up among the images.
 */
#include "engine/html/CHtmlSnippetOutputSystem.h"

#include "engine/canvas/IZQOutputPath.h"
#include "engine/css/CSSStyle.h"
#include "engine/html/HtmlEscape.h"
#include "engine/model/BaseLabel.h"
#include "engine/model/TextElement.h"
#include "engine/text/Strings.h"
#include "engine/text/Unicode.h"

#include <array>
#include <cmath>
#include <utility>

namespace engine {

namespace {

constexpr const char* ChineseFamily = "'Microsoft Yahei'";
constexpr const char* WesternFamily = "Arial";
constexpr const char* SvgStart = "<svg version=\"1.1\" xmlns=\"http://www.w3.org/2000/svg\"";

// Cuts towards zero and does not round: 7.9 gives 7 and -3.7 gives -3.
int whole(float value) { return static_cast<int>(value); }
int widthOf(const Rect& rect) { return whole(std::abs(rect.width())); }
int heightOf(const Rect& rect) { return whole(std::abs(rect.height())); }
unsigned rgb(uint32_t colour) { return colour & 0xFFFFFF; }
// The top byte is the opacity: 0x80 gives 128 / 255, about 0.5.
double alpha(uint32_t colour) { return (colour >> 24) / 255.0; }

std::string layer(const char* name, const std::string& style, const std::string& content) {
    // A layer without content leaves no element behind. The content is joined on after the
    // formatting, so a percent sign in it is not taken for a format mark.
    if (content.empty()) return {};
    return formatString("<div class=\"%s\" style=\"%s\">\n", name, style.c_str()) + content + "</div>\n";
}

// The shape of a page.
bool isPageShaped(float width, float height) {
    // Both limits are exclusive: 600 by 800 gives 0.75 and passes, 800 by 600 gives 1.33 and
    // doesn't. A height of 0 gives 0 and fails without a division.
    float ratio = height > 0 ? width / height : 0;
    return ratio > 0.601f && ratio < 0.799f;
}

std::string familiesToCSS(const HtmlTextStyle& style) {
    if (style.isWestern) return WesternFamily;
    std::string list;
    for (const std::string& family : style.families) {
        if (family.empty()) continue;
        if (!list.empty()) list += ", ";
        // SimHei gets the default Chinese family put before it, so that a browser tries that one
        // first.
        if (equalsIgnoreCase(family, "SimHei")) list += std::string(ChineseFamily) + ", ";
        list += quoteForCSS(replaceAll(family, "'", " "));
    }
    return list.empty() ? ChineseFamily : list;
}

std::string sideToCSS(const char* name, int width, const BorderSide& side) {
    constexpr const char* styles[] = {"none", "dotted", "dashed", "solid", "double"};
    const char* style = side.style >= 0 && side.style <= 4 ? styles[side.style] : "";
    // A colour of -1 stands for black.
    const auto colour = static_cast<uint32_t>(side.color == -1 ? 0 : side.color);
    unsigned r = colour >> 16 & 0xFF, g = colour >> 8 & 0xFF, b = colour & 0xFF;
    // The property is written twice: a browser that doesn't know rgba drops the second and keeps
    // the first. A colour with an empty top byte counts as opaque, so 0xFF0000 gets 1.0 and
    // 0x80FF0000 gets 0.5.
    return formatString("%s: %dpx %s rgb(%u,%u,%u) ; %s: %dpx %s rgba(%u,%u,%u,%.1f) ; ", name, width, style,
                        r, g, b, name, width, style, r, g, b, colour < 0x1000000 ? 1.0 : alpha(colour));
}

}

void CHtmlSnippetOutputSystem::beginPage(const Rect& newScreen) {
    screen = newScreen;
    layers = {};
    textIndexes.clear();
    slideIndexes.clear();
    classOfStyle.clear();
    // Must be forgotten together with classOfStyle, or classFor would hand out a class whose rule
    // is no longer written.
    lastStyle = {};
    lastClass.clear();
}

std::string CHtmlSnippetOutputSystem::placeOf(const Rect& box) const {
    // The box is cut before the subtraction and the difference once more: a left of 10.9 on a
    // screen that starts at 2.5 gives 10 - 2.5 = 7.5, so 7px.
    return formatString("left: %dpx; top: %dpx; width: %dpx; height: %dpx; ",
                        whole(std::trunc(box.left) - screen.left), whole(std::trunc(box.top) - screen.top),
                        widthOf(box), heightOf(box));
}

std::string CHtmlSnippetOutputSystem::wrapperStyle() const {
    return formatString("width: %dpx; height: %dpx; position: absolute; left:%dpx; top:%dpx;",
                        widthOf(screen), heightOf(screen), whole(screen.left), whole(screen.top));
}

// Lies at the corner of the wrapper, since places within a layer are already relative to the
// screen.
std::string CHtmlSnippetOutputSystem::layerStyle() const {
    return formatString("width: %dpx; height: %dpx; position: absolute; left:0px; top:0px;", widthOf(screen),
                        heightOf(screen));
}

std::string CHtmlSnippetOutputSystem::getHtml() const {
    return "<div class=\"wraper\" style=\"" + wrapperStyle() + " overflow: hidden; \">\n" + contentHtml() +
           "</div>\n";
}

std::string CHtmlSnippetOutputSystem::contentHtml() const {
    std::string paths = layers.paths;
    if (!paths.empty())
        paths = formatString("%s width=\"%dpx\" height=\"%dpx\"   style=\"overflow: hidden; \">\n", SvgStart,
                             widthOf(screen), heightOf(screen)) +
                paths + "</svg>\n";
    std::string classes;
    for (const auto& [style, name] : classOfStyle)
        classes += "." + name + " {\n" + style + "} \n";
    if (!classes.empty()) classes = "<style type=\"text/css\">\n" + classes + "</style>";
    std::string text;
    // The rules for the classes travel with the text, as only its spans use them.
    if (!layers.text.empty() || !layers.links.empty())
        text = layers.links + "<div>" + classes + layers.text + "</div>\n";

    std::string style = layerStyle();
    // The order sets what covers what, since the layers have no z-index in their style. The
    // embedded snippet brings its own wrapper and needs no layer around it.
    return layer("border", style, layers.borders) + layer("path", style, paths) +
           layer("image", style, layers.images) + layers.embedded + layer("text", style, text);
}

// The lists of the slides come first; the last one is the page's own, even when it is empty.
std::vector<std::vector<int>> CHtmlSnippetOutputSystem::getElementIndexLists() const {
    auto lists = slideIndexes;
    lists.push_back(textIndexes);
    return lists;
}

void CHtmlSnippetOutputSystem::embedSnippet(const CHtmlSnippetOutputSystem& other) {
    // Replaces a snippet embedded earlier, along with its slide lists.
    layers.embedded = other.getHtml();
    slideIndexes = other.slideIndexes;
}

// The text of the rule is the key, so styles that differ only in what the rule leaves out, such as
// the top byte of the colour, share a class. The name comes from the file and the first index that
// used the rule: path "ab" hashes to 97 * 33 + 98 = 3299, so index 26 gives "fs-ce3-1a".
std::string CHtmlSnippetOutputSystem::classFor(const HtmlTextStyle& style, int index) {
    if (style == lastStyle && !lastClass.empty()) return lastClass;
    std::string extras;
    if (style.isItalic) extras += "font-style: italic;\n";
    if (style.weight != 400) extras += formatString("font-weight: %d;\n", style.weight);
    std::string text =
        formatString("font-size:%dpx;\n font-family:%s;\n %s color:#%06x;\n position:absolute;\n", style.size,
                     familiesToCSS(style).c_str(), extras.c_str(), rgb(style.colour));
    std::string& name = classOfStyle[text];
    // The map has just made the entry, with an empty name.
    if (name.empty()) {
        uint32_t hash = 0; // so that pages of several chapters can stand side by side
        for (char byte : filePath)
            hash = hash * 33 + static_cast<uint32_t>(static_cast<signed char>(byte));
        name = formatString("fs-%x-%x", hash, static_cast<unsigned>(index));
    }
    lastStyle = style;
    lastClass = name;
    return name;
}

void CHtmlSnippetOutputSystem::addText(const BaseElement& element, const Rect& box, int index,
                                       const HtmlTextStyle& style) {
    std::string character;
    appendUtf8(getCharacter(element), character);
    std::string name = classFor(style, index);
    std::string place =
        formatString("left:%dpx; bottom:%dpx;", whole(box.left - screen.left),
                     whole(screen.bottom - box.bottom - 0.3f * static_cast<float>(style.size)));
    if (const BaseLabel* answerBox = element.findAnswerBox(index)) {
        // The quote in the middle ends the class attribute and opens an id, which the quote added
        // after the name below closes. A tag at 120 and a character at 125 give
        // "answer-show-120-125". Such a character starts out hidden.
        name += " zq-answer-clickable-show\" id=\"answer-show-" + std::to_string(answerBox->getStartIndex()) +
                "-" + std::to_string(index);
        place += "display:none;z-index: 999;cursor: pointer;";
    }
    layers.text +=
        "<span class=\"" + name + "\" style=\"" + place + " \">" + escapeXmlEntities(character) + "</span>\n";
    // Exactly one entry for each span and in the same order; whoever counts spans relies on it.
    textIndexes.push_back(index);
}

// The image rectangle is relative to the box, not to the screen, and whatever sticks out of the
// box is cut off.
std::string CHtmlSnippetOutputSystem::imageBox(const std::string& source, const Rect& box, const Rect& image,
                                               const std::string& note) const {
    std::string start = "<div style=\"position: absolute; overflow: hidden; " + placeOf(box) + "\">";
    if (!note.empty())
        start = "<div class=\"note\" style=\"position: absolute; overflow: hidden; " + placeOf(box) +
                "z-index: 100;\" data=\"" + escapeHtmlAttribute(note) + "\">";
    return start + "\n<img src=\"" + escapeHtmlAttribute(source) +
           formatString("\" style=\"position: absolute; left: %dpx; top: %dpx; width: %dpx; height: %dpx; \" "
                        "/>\n</div>",
                        whole(image.left), whole(image.top), widthOf(image), heightOf(image));
}

void CHtmlSnippetOutputSystem::addImage(const std::string& source, const std::string& note, const Rect& box,
                                        bool fillsPage) {
    // A picture shaped like a page is stretched over the whole screen instead of its box.
    const Rect& shown =
        fillsPage && isPageShaped(std::abs(box.width()), std::abs(box.height())) ? screen : box;
    layers.images += imageBox(source, shown, {0, 0, shown.width(), shown.height()}, note);
}

void CHtmlSnippetOutputSystem::addImagePart(const std::string& source, const Rect& box, const Rect& part,
                                            float width, float height, bool fillsPage) {
    float partWidth = std::abs(part.width()), partHeight = std::abs(part.height());
    // The scales below divide by these.
    if (partWidth <= 0 || partHeight <= 0) return;
    const Rect& shown = fillsPage && isPageShaped(partWidth, partHeight) ? screen : box;
    // The whole picture is scaled until the part fills the box, then shifted so that the part
    // starts at the corner. For a part of 200 by 100 at (100, 50) in a box of 100 by 50, the scale
    // is 0.5 and the shift is (-50, -25); a picture of 400 by 300 becomes 200 by 150.
    float scaleX = std::abs(shown.width()) / partWidth, scaleY = std::abs(shown.height()) / partHeight;
    float left = std::trunc(-part.left * scaleX), top = std::trunc(-part.top * scaleY);
    layers.images += imageBox(source, shown, {left, top, left + width * scaleX, top + height * scaleY}, {});
}

void CHtmlSnippetOutputSystem::addTopImage(const std::string& source, const Rect& box) {
    layers.images +=
        "<div style=\"position: absolute; overflow: hidden; " + placeOf(box) +
        "z-index: 1000;\">\n<img src=\"" + escapeHtmlAttribute(source) +
        formatString("\" width=\"%dpx\" height=\"%dpx\" />\n</div>", widthOf(box), heightOf(box));
}

// Leaves the style attribute and the tag open, so that callers can add declarations; each of them
// has to close both.
std::string CHtmlSnippetOutputSystem::boxStart(const CSSStyle& style, const Rect& box) const {
    std::string html = "<div style=\"position: absolute; overflow: hidden; " + placeOf(box) + "\n";
    std::array<BorderSide, 4> sides;
    style.copySideValues(sides);
    // The names must follow the order in which copySideValues fills the sides.
    constexpr const char* names[] = {"border-left", "border-top", "border-right", "border-bottom"};
    for (int i = 0; i < 4; ++i)
        if (sides[i].style != 0 && sides[i].width.value > 0.001f)
            html += sideToCSS(names[i], whole(style.resolveLength(sides[i].width, 0)), sides[i]);
    if (!style.hasBorderRadius()) return html;
    std::array<float, 4> radii;
    style.getBorderRadius(radii, box);
    // CSS reads the four radii clockwise from the top left, so getBorderRadius has to fill them
    // that way.
    return html + formatString("\nborder-radius: %dpx %dpx %dpx %dpx; ", whole(radii[0]), whole(radii[1]),
                               whole(radii[2]), whole(radii[3]));
}

void CHtmlSnippetOutputSystem::addBorder(const CSSStyle& style, const Rect& box) {
    layers.borders += boxStart(style, box) + " \">\n</div>\n";
}

void CHtmlSnippetOutputSystem::addBackground(const CSSStyle& style, const Rect& box, uint32_t colour) {
    layers.borders +=
        boxStart(style, box) + formatString(" background-color: #%06x; \">\n</div>\n", rgb(colour));
}

void CHtmlSnippetOutputSystem::addBackgroundImage(const CSSStyle& style, const Rect& box) {
    constexpr const char* repeats[] = {"no-repeat", "repeat-x", "repeat-y", "repeat"};
    int repeat = style.backgroundRepeat;
    // A value outside 1 to 3 falls back to no-repeat, which also keeps the index inside the table.
    layers.borders += boxStart(style, box) + "\n background-image: url(" +
                      quoteForCSS(style.backgroundImage) +
                      "); background-repeat: " + repeats[repeat >= 1 && repeat <= 3 ? repeat : 0] +
                      "; background-position: " + backgroundPositionToCSS(style.backgroundPosition) +
                      ";background-size: " + backgroundSizeToCSS(style.backgroundSize) + ";  \">\n</div>\n";
}

void CHtmlSnippetOutputSystem::addAnswerCover(const BaseLabel& answerBox, const Rect& box, uint32_t colour,
                                              int place, int firstOnPage) {
    const CSSStyle* style = answerBox.getComputedStyle();
    if (!style) return;
    // The cover goes into the lowest layer, and only its z-index lifts it over the text. Its id
    // starts with the same tag index as those of the hidden characters: tag 120, first element 125
    // and place 0 give "answer-hide-120-125_0".
    layers.borders +=
        boxStart(*style, box) +
        formatString(" background-color: #%06x;z-index: 999;cursor: pointer; \" "
                     "class=\"zq-answer-clickable-hide\" id=\"answer-hide-%d-%d_%d\">\n</div>\n",
                     rgb(colour), answerBox.getStartIndex(), firstOnPage, place);
}

void CHtmlSnippetOutputSystem::addPath(const IZQOutputPath& path, std::optional<uint32_t> fill,
                                       std::optional<uint32_t> stroke, int strokeWidth) {
    std::string html = "<path";
    // SVG fills a path with black unless told otherwise, so a missing fill must be written as
    // fully transparent; a missing stroke draws nothing anyway.
    html += fill ? formatString(" fill=\"#%06x\" fill-opacity=\"%.2f\"", rgb(*fill), alpha(*fill))
                 : " fill-opacity=\"0\"";
    if (stroke)
        html += formatString(" stroke=\"#%06x\" stroke-width=\"%d\" stroke-opacity=\"%.2f\"", rgb(*stroke),
                             strokeWidth, alpha(*stroke));
    html += " d=\"";
    for (const IZQOutputPath::Step& step : path.getSteps()) {
        // The step's kind picks from both tables, so their order has to match its values. A curve
        // takes three points, as in " C1, 2, 3, 4, 5, 6".
        constexpr const char* letters[] = {" M", " L", " C"};
        constexpr int pointCounts[] = {1, 1, 3};
        html += letters[step.kind];
        for (int i = 0; i < pointCounts[step.kind]; ++i)
            html += formatString(i ? ", %d, %d" : "%d, %d", whole(step.points[i].x), whole(step.points[i].y));
    }
    layers.paths += html + "\"></path>\n";
}

void CHtmlSnippetOutputSystem::addSvgImage(const std::string& source, const Rect& box) {
    // The place stays in the coordinates of the drawing, without the screen taken off; the viewBox
    // from beginSvg maps it.
    layers.paths += formatString("<image x=\"%d\" y=\"%d\" xlink:href=\"", whole(box.left), whole(box.top)) +
                    escapeHtmlAttribute(source) +
                    formatString("\" width=\"%d\" height=\"%d\"/>\n", widthOf(box), heightOf(box));
}

void CHtmlSnippetOutputSystem::beginSvg(const TransformMatrix& matrix, const Rect& shown) {
    // Sets the page's paths aside until endSvg. There is room for one set, so drawings can't be
    // nested.
    outerPaths = std::exchange(layers.paths, {});
    Point corner{shown.left, shown.top};
    matrix.mapPoint(corner);
    int width = widthOf(shown), height = heightOf(shown);
    // The viewBox is as large as the element, so one unit is one pixel before the matrix applies.
    // Since it starts at the shown corner, the shift has to be where the matrix takes that corner,
    // not the matrix's own: doubling plus a shift of 10 takes (5, 5) to (20, 20), so 20 is
    // written, less the screen's corner.
    drawingStart = formatString(
        "%s viewBox=\"%.2f %.2f %d %d\" style=\"overflow: hidden; width: %dpx; height: %dpx; "
        "transform-origin: left top; transform: matrix(%.2f, %.2f, %.2f, %.2f, %.2f, %.2f); \" >\n",
        SvgStart, shown.left, shown.top, width, height, width, height, matrix.a, matrix.b, matrix.c, matrix.d,
        corner.x - screen.left, corner.y - screen.top);
}

void CHtmlSnippetOutputSystem::endSvg() {
    // Going to the images keeps the drawing in order with the pictures added before and after it.
    layers.images += drawingStart + layers.paths + "</svg>\n";
    layers.paths = std::move(outerPaths);
}

}
