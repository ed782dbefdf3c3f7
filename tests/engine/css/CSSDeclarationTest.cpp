/*
 * Checks how CSS text becomes typed values. Most tests pass one or more declarations through the
 * inline style parser and look up a property in the resulting map; colours, transforms and timing
 * functions are also parsed directly. The expected values show the engine's own conventions:
 * lengths reduced to a few units, colours as one number with a special alpha, and shorthands
 * spread over single properties. Unreadable input gives a fallback value or no declaration,
 * depending on the property.
 */
#include "engine/css/CSSParsing.h"
#include "engine/css/CSSStyleSheet.h"

#include <cmath>

#include <gtest/gtest.h>

using namespace engine;
using Id = CSSPropertyId;

namespace {

// Wraps the text in a rule's braces for the parser. The path is that of an imagined style sheet;
// relative addresses are resolved against its folder, /b/OEBPS/css.
CSSDeclarationMap declare(const std::string& text) {
    return CSSStyleSheet::parseInlineStyle(".{" + text + "}", "/b/OEBPS/css/s.css");
}

template <class T>
T valueOf(const std::string& text, Id id) {
    // Keeps the map alive while the pointer into it is used; the caller gets a copy.
    const CSSDeclarationMap declarations = declare(text);
    const T* value = declarations.get<T>(id);
    // Doesn't stop the test, because the fatal checks of GoogleTest only work in functions
    // returning void. A missing value is reported and a default one returned.
    EXPECT_TRUE(value) << text;
    return value ? *value : T();
}

constexpr CSSLength em(float value) { return {CSSLength::Em, value}; }
constexpr CSSLength px(float value) { return {CSSLength::Px, value}; }
constexpr CSSLength percent(float value) { return {CSSLength::Percent, value}; }
constexpr CSSLength automatic{CSSLength::Auto, 0};

}

TEST(CSSDeclaration, ReadsBothNamesOfPageBreaks) {
    // The engine knows only one kind of forced break, so a break to a right-hand page counts as an
    // ordinary one.
    for (const char* text : {"page-break-before: always", "break-before: page", "page-break-before: right"})
        EXPECT_EQ(valueOf<int32_t>(text, Id::PageBreakBefore), PageBreak::Always) << text;
    EXPECT_EQ(valueOf<int32_t>("break-inside: avoid-page", Id::PageBreakInside), PageBreak::Avoid);
}

TEST(CSSDeclaration, ReadsLengths) {
    struct Case {
        const char* text;
        Id id;
        CSSLength length;
    };
    // Absolute units become pixels at 96 to the inch: 12pt = 12 / 72 * 96 = 16, 1pc = 16 and .5in
    // = 48. An ex counts as half an em, so -3ex is -1.5 em. A percentage may carry a pixel offset:
    // 50% - 10px + 2px keeps 50 and -8. A comment between two values parts them like a space.
    const Case cases[] = {
        {"margin-top: 12px", Id::MarginTop, px(12)},
        {"margin-top: 12pt", Id::MarginTop, px(16)},
        {"margin: /* above */ 1px /* beside */ 2px", Id::MarginLeft, px(2)},
        {"margin-top: 1pc", Id::MarginTop, px(16)},
        {"margin-top: .5in", Id::MarginTop, px(48)},
        {"margin-top: inherit", Id::MarginTop, em(0)},
        {"margin-top: -1.5EM", Id::MarginTop, em(-1.5)},
        {"margin-top: -3ex", Id::MarginTop, em(-1.5)},
        {"margin-top: 50%", Id::MarginTop, percent(50)},
        {"margin-top: auto", Id::MarginTop, automatic},
        {"margin-top: 0", Id::MarginTop, em(0)},
        {"margin-top: calc(1em + 2em)", Id::MarginTop, em(3)},
        {"margin-top: calc(100% / 4)", Id::MarginTop, percent(25)},
        {"margin-top: calc(50% - 10px + 2px)", Id::MarginTop, {CSSLength::Percent, 50, -8}},
        {"margin-top: calc(50% - 1em)", Id::MarginTop, em(0)},
        {"margin-top: calc(", Id::MarginTop, em(0)},
        {"margin-top: 5vw", Id::MarginTop, {CSSLength::PageWidth, 5}},
        {"line-height: 5vw", Id::LineHeight, em(1.5)},
        {"margin-top: 1.5", Id::MarginTop, em(0)},
        {"margin-top: nanpx", Id::MarginTop, px(0)},
        {"margin-top: 1e30px", Id::MarginTop, px(1e7)},
        {"line-height: 2", Id::LineHeight, em(2)},
        {"line-height: normal", Id::LineHeight, em(1.5)},
        {"line-height: 0", Id::LineHeight, em(1)},
        {"text-indent: each-line", Id::TextIndent, em(2)},
        {"letter-spacing: .1em", Id::LetterSpacing, em(0.1f)},
        {"-webkit-text-stroke: 1px red", Id::TextStrokeWidth, px(1)},
    };
    for (const Case& c : cases)
        EXPECT_EQ(valueOf<CSSLength>(c.text, c.id), c.length) << c.text;
}

TEST(CSSDeclaration, ReadsFontSizes) {
    struct Case {
        const char* text;
        CSSFontSize size;
    };
    // Sizes are kept in em of 16 pixels, with a note of what they refer to: 24px is 24 / 16 = 1.5
    // and 12pt is 16px, so 1. The size xx-small is 0.8 * 0.8 * 0.8 = 0.512. A size of 0 would hide
    // the text and becomes 1.
    const Case cases[] = {
        {"font-size: 24px", {CSSLength::Em, 1.5, CSSFontSize::Absolute}},
        {"font-size: 12pt", {CSSLength::Em, 1, CSSFontSize::Absolute}},
        {"font-size: 1.5rem", {CSSLength::Em, 1.5, CSSFontSize::OfRoot}},
        {"font-size: 150%", {CSSLength::Em, 1.5, CSSFontSize::Length}},
        {"font-size: larger", {CSSLength::Em, 1.2f, CSSFontSize::Relative}},
        {"font-size: xx-small", {CSSLength::Em, 0.512f, CSSFontSize::Absolute}},
        {"font-size: 0", {CSSLength::Em, 1, CSSFontSize::Length}},
    };
    for (const Case& c : cases)
        EXPECT_EQ(valueOf<CSSFontSize>(c.text, Id::FontSize), c.size) << c.text;
}

TEST(CSSDeclaration, ReadsColors) {
    struct Case {
        const char* text;
        uint32_t color;
    };
    // The top byte is alpha, but 0 there means opaque, so `#222222ff` gives 0x00222222. Full
    // transparency therefore needs another value and becomes 1. CSS writes alpha last, so
    // `#10203080` turns into 0x80102030. Fractions are cut: 0.5 * 255 = 127.5 gives 0x7F. Channels
    // are held within 0 to 255, and a hue of -150 is the same as 210. What can't be read gives -1,
    // though `hsl(1)` gives black.
    const Case cases[] = {
        {"#abc", 0x00AABBCC},
        {"#10203080", 0x80102030},
        {"#222222ff", 0x00222222},
        {"#00000000", 0x01000000},
        {"#abc8", 0x88AABBCC},
        {"rgb(255,0,0)", 0x00FF0000},
        {"rgb(300, -5, 16)", 0x00FF0010},
        {"rgba(0,0,0,0.5)", 0x7F000000},
        {"rgba(0,0,0,0)", 0x01000000},
        {"rgba(0,0,0,1)", 0},
        {"hsl(120, 100%, 25%)", 0x00008000},
        {"hsl(-150,50%,50%)", 0x004080BF},
        {"hsla(0, 0%, 100%, 0.5)", 0x7FFFFFFF},
        {"hsl(1)", 0},
        {"hsl(120deg 100% 25%)", 0x00008000},
        {"rgb( 255 0 16 / 50% )", 0x7FFF0010},
        {"transparent", 0x01FFFFFF},
        {"black", 0},
        {"beige", 0x00F5F5DC},
        {"darkviolet", 0x009400D3},
        {"#xyz", uint32_t(-1)},
        {"Red", 0x00FF0000},
        {"RGB(100%, 0%, 0%)", 0x00FF0000},
        {"linear-gradient(rgb(1,2,3), red)", uint32_t(-1)},
        {"grey", 0x00808080},
        {"rgb(1,2,3", uint32_t(-1)},
    };
    for (const Case& c : cases)
        EXPECT_EQ(uint32_t(parseCSSColor(c.text)), c.color) << c.text;
    // An unreadable colour leaves no declaration at all, so a weaker rule's colour can still
    // apply.
    EXPECT_TRUE(declare("color: reddish").empty());
}

TEST(CSSDeclaration, ReadsKeywords) {
    struct Case {
        const char* text;
        Id id;
        int32_t code;
    };
    // Keywords the engine doesn't tell apart fall to a near one: "round" repeats and "pre-wrap"
    // counts as "pre". Times are in milliseconds, so 2s is 2000, and an endless count is -1. A
    // vertical shift of 0 is the plain baseline, while another length is marked as ByLength.
    const Case cases[] = {
        {"text-align: -webkit-center", Id::TextAlign, TextAlign::Center},
        {"vertical-align: text-bottom", Id::VerticalAlign, VerticalAlign::Bottom},
        {"vertical-align: -0.3ex", Id::VerticalAlign, VerticalAlign::ByLength},
        {"vertical-align: 0", Id::VerticalAlign, VerticalAlign::Baseline},
        {"display: oeb-page-head", Id::Display, CSSDisplay::None},
        {"float: none", Id::Float, CSSFloat::None},
        {"font-weight: normal", Id::FontWeight, 400},
        {"font-weight: 700", Id::FontWeight, 700},
        {"white-space: pre-wrap", Id::WhiteSpace, WhiteSpace::Pre},
        {"text-decoration: underline dotted", Id::TextDecoration, TextDecoration::Underline},
        {"background-repeat: round", Id::BackgroundRepeat, BackgroundRepeat::Repeat},
        {"zq-drop-caps-lines: 3", Id::DropCapsLines, 3},
        {"zq-image-cut-vertical: both", Id::ImageCutVertical, ImageCut::Both},
        {"animation-duration: 500ms", Id::AnimationDuration, 500},
        {"animation-delay: 2s", Id::AnimationDelay, 2000},
        {"animation-iteration-count: infinite", Id::AnimationIterationCount, -1},
        {"list-style-type: hiragana", Id::ListStyleType, ListStyleType::Hiragana},
        {"list-style-type: trad-chinese-informal", Id::ListStyleType, ListStyleType::CjkIdeographic},
    };
    for (const Case& c : cases)
        EXPECT_EQ(valueOf<int32_t>(c.text, c.id), c.code) << c.text;
    EXPECT_TRUE(declare("unknown: 1").empty());
}

TEST(CSSDeclaration, SpreadsShorthandsOverTheirSides) {
    struct Case {
        const char* text;
        CSSLength top, right, bottom, left;
    };
    // Values go to top, right, bottom and left. A missing right or bottom copies the top and a
    // missing left copies the right, so 1px 2px 3px ends with 2px on the left. A fifth value is
    // ignored. Between a shorthand and a single side, the one declared later wins.
    const Case cases[] = {
        {"margin: 1px", px(1), px(1), px(1), px(1)},
        {"margin: 1px 2px", px(1), px(2), px(1), px(2)},
        {"margin: 1px 2px 3px", px(1), px(2), px(3), px(2)},
        {"margin: 1px  2px 3px auto 9px", px(1), px(2), px(3), automatic},
        {"margin-top: 5px; margin: 0", em(0), em(0), em(0), em(0)},
        {"margin: 0; margin-top: 5px", px(5), em(0), em(0), em(0)},
    };
    for (const Case& c : cases) {
        EXPECT_EQ(valueOf<CSSLength>(c.text, Id::MarginTop), c.top) << c.text;
        EXPECT_EQ(valueOf<CSSLength>(c.text, Id::MarginRight), c.right) << c.text;
        EXPECT_EQ(valueOf<CSSLength>(c.text, Id::MarginBottom), c.bottom) << c.text;
        EXPECT_EQ(valueOf<CSSLength>(c.text, Id::MarginLeft), c.left) << c.text;
    }
    // Corners run from the top left clockwise, so the bottom left is the fourth and copies the
    // second, 2px.
    EXPECT_EQ(valueOf<CSSLength>("border-radius: 1px 2px 3px", Id::BorderBottomLeftRadius), px(2));
    // The spaces inside rgb() must not split the value. The two colours go to top and bottom, and
    // to left and right.
    EXPECT_EQ(valueOf<int32_t>("border-color: rgb(1, 2, 3) #fff", Id::BorderTopColor), 0x010203);
    EXPECT_EQ(valueOf<int32_t>("border-color: rgb(1, 2, 3) #fff", Id::BorderLeftColor), 0xFFFFFF);
}

TEST(CSSDeclaration, ReadsBorders) {
    const CSSDeclarationMap all = declare("border: 2px dashed #f00");
    // Four sides with a width, a style and a colour each.
    EXPECT_EQ(all.size(), 12u);
    EXPECT_EQ(*all.get<CSSLength>(Id::BorderLeftWidth), px(2));
    EXPECT_EQ(*all.get<int32_t>(Id::BorderBottomStyle), BorderStyle::Dashed);
    EXPECT_EQ(*all.get<int32_t>(Id::BorderRightColor), 0xFF0000);

    // A style alone also sets the side's other two values; the width becomes 3px. Keywords may be
    // in capitals.
    const CSSDeclarationMap top = declare("border-top: SOLID");
    EXPECT_EQ(top.size(), 3u);
    EXPECT_EQ(*top.get<int32_t>(Id::BorderTopStyle), BorderStyle::Solid);
    EXPECT_EQ(*top.get<CSSLength>(Id::BorderTopWidth), px(3));

    // As word processors write it.
    const CSSDeclarationMap ofSystem = declare("border: solid windowtext 1.5pt");
    EXPECT_EQ(*ofSystem.get<CSSLength>(Id::BorderTopWidth), px(2));
    EXPECT_EQ(*ofSystem.get<int32_t>(Id::BorderTopColor), -1);
    EXPECT_EQ(*declare("border: currentColor thin solid").get<CSSLength>(Id::BorderTopWidth), px(1));
}

TEST(CSSDeclaration, ReadsBackgrounds) {
    // One step up from /b/OEBPS/css leads to /b/OEBPS. The quotes go, but the space in the name
    // stays.
    EXPECT_EQ(valueOf<std::string>("background: url('../a b.png') no-repeat", Id::BackgroundImage),
              "/b/OEBPS/a b.png");
    EXPECT_EQ(valueOf<std::string>("background: no-repeat url(a.png)", Id::BackgroundImage),
              "/b/OEBPS/css/a.png");
    EXPECT_EQ(valueOf<int32_t>("background: no-repeat url(a.png)", Id::BackgroundRepeat),
              BackgroundRepeat::NoRepeat);
    EXPECT_EQ(valueOf<std::string>("background-image: url(http://a/b.png)", Id::BackgroundImage),
              "http://a/b.png");
    // A background that names no colour still declares one, the transparent 0x01FFFFFF, and so
    // overrides a weaker rule's colour.
    EXPECT_EQ(valueOf<int32_t>("background: url(a.png)", Id::BackgroundColor), 0x01FFFFFF);
    // Only one picture is kept: the first layer with an address gives the image and its repeat,
    // and the gradient before it is passed over. The colour comes from the last layer, the only
    // place where CSS allows one.
    const std::string layers = "background: linear-gradient(red, blue), url(a.png) repeat-x, url(b.png) #fff";
    EXPECT_EQ(valueOf<std::string>(layers, Id::BackgroundImage), "/b/OEBPS/css/a.png");
    EXPECT_EQ(valueOf<int32_t>(layers, Id::BackgroundRepeat), BackgroundRepeat::RepeatX);
    EXPECT_EQ(valueOf<int32_t>(layers, Id::BackgroundColor), 0xFFFFFF);
    // What isn't named takes a weaker rule's picture and gradient away.
    const CSSDeclarationMap color = declare("background: #fff");
    EXPECT_EQ(*color.get<int32_t>(Id::BackgroundColor), 0xFFFFFF);
    EXPECT_EQ(*color.get<std::string>(Id::BackgroundImage), "");
    EXPECT_TRUE(color.get<CSSGradient>(Id::BackgroundGradient)->stops.empty());

    // A single length is the width; the height then follows by itself.
    const auto size = valueOf<CSSBackgroundSize>("background-size: 50%", Id::BackgroundSize);
    EXPECT_EQ(size, (CSSBackgroundSize{CSSBackgroundSize::Lengths, percent(50), automatic}));
    // What follows the slash is the size, with or without spaces around it, and must not be taken
    // for part of the position.
    for (const char* text : {"background: url(a/b.png) center / cover no-repeat", "background: 0 0/cover"})
        EXPECT_EQ(valueOf<CSSBackgroundSize>(text, Id::BackgroundSize).type, CSSBackgroundSize::Cover)
            << text;
    const auto position =
        valueOf<CSSBackgroundPosition>("background-position: right bottom", Id::BackgroundPosition);
    // The two position words belong together even with the picture's address between them.
    EXPECT_EQ(valueOf<CSSBackgroundPosition>("background: right url(a.png) bottom", Id::BackgroundPosition),
              position);
    EXPECT_EQ(position, (CSSBackgroundPosition{CSSBackgroundPosition::Keywords,
                                               CSSBackgroundPosition::Right,
                                               CSSBackgroundPosition::Bottom,
                                               {},
                                               {}}));
}

TEST(CSSDeclaration, ReadsGradients) {
    struct Case {
        const char* text;
        float angle;
        std::vector<CSSGradient::Stop> stops;
    };
    const CSSGradient::Stop redAtStart{0xFF0000, 0}, blueAtEnd{0x0000FF, 1};
    // Stops hold a colour and a place from 0 to 1; one without a place is put midway between its
    // neighbours, here 0.5. "to right" names the side the gradient runs to, but the older prefixed
    // form names where it starts, so "left" is 90 as well. A radial gradient is reduced to its
    // first colour at both ends, and an unclosed one has no stops.
    const Case cases[] = {
        {"linear-gradient(red, blue)", 180, {redAtStart, blueAtEnd}},
        {"linear-gradient(to right, red, rgb(0, 255, 0), #00f 100%)",
         90,
         {redAtStart, {0x00FF00, 0.5f}, blueAtEnd}},
        {"linear-gradient(45deg, red 0%, lime 20%, blue)", 45, {redAtStart, {0x00FF00, 0.2f}, blueAtEnd}},
        {"-webkit-linear-gradient(left, red, blue)", 90, {redAtStart, blueAtEnd}},
        {"radial-gradient(circle, red, blue)", 180, {redAtStart, {0xFF0000, 1}}},
        {"linear-gradient(", 180, {}},
    };
    for (const Case& c : cases)
        for (const char* name : {"background: ", "background-image: "}) {
            const auto gradient = valueOf<CSSGradient>(std::string(name) + c.text, Id::BackgroundGradient);
            // The angle may be stored with whole turns added, so 450 would count as 90.
            EXPECT_FLOAT_EQ(std::fmod(gradient.angle, 360.0f), c.angle) << c.text;
            EXPECT_EQ(gradient.stops, c.stops) << c.text;
        }
}

TEST(CSSDeclaration, ReadsListStyles) {
    const CSSDeclarationMap square = declare("list-style: square inside");
    EXPECT_EQ(*square.get<int32_t>(Id::ListStyleType), ListStyleType::Square);
    EXPECT_EQ(*square.get<int32_t>(Id::ListStylePosition), ListStylePosition::Inside);
    // A lone disc declares nothing, so it overrides no other rule either.
    EXPECT_TRUE(declare("list-style: disc").empty());

    // A type that is declared last takes the image away, also one of the element's rules.
    CSSDeclarationMap rules = declare("list-style-image: url(a.png)");
    rules.override(declare("list-style-type: none"));
    // The image's entry stays in the map without a value: contains() still sees it, while find()
    // treats it as absent. Code that wants the image must therefore not rely on contains().
    EXPECT_TRUE(rules.contains(Id::ListStyleImage));
    EXPECT_EQ(rules.find(Id::ListStyleImage), nullptr);
}

TEST(CSSDeclaration, ReadsShadowsAndClips) {
    using Shadows = std::vector<CSSShadow>;
    // Unlike other colours, an opaque shadow colour keeps 0xFF as its alpha. The fourth length is
    // the spread, and "inset" may stand first or last.
    const auto box = valueOf<Shadows>("box-shadow: 1px 2px 3px 4px #000000 inset", Id::BoxShadow);
    EXPECT_EQ(box, (Shadows{{true, px(1), px(2), px(3), int32_t(0xFF000000), px(4), true}}));
    // Commas part the shadows. The spread keeps its default when it isn't given, and a bare 0 is
    // read as 0 em.
    EXPECT_EQ(valueOf<Shadows>("box-shadow: inset 1px 2px 3px #000, 0 0 9px red", Id::BoxShadow),
              (Shadows{{true, px(1), px(2), px(3), int32_t(0xFF000000), {}, true},
                       {true, em(0), em(0), px(9), int32_t(0xFFFF0000), {}, false}}));
    const auto text = valueOf<CSSShadow>("text-shadow: 1px 1px 2px rgba(0, 0, 0, 0.5)", Id::TextShadow);
    EXPECT_EQ(text, (CSSShadow{true, px(1), px(1), px(2), 0x7F000000, {}, false}));
    EXPECT_FALSE(valueOf<CSSShadow>("text-shadow: none", Id::TextShadow).present);

    // Sides are in the order top, right, bottom, left and may be parted by spaces only. Pixels are
    // turned into em of 16, so 16px and 32px become 1 and 2.
    const auto clip = valueOf<CSSClip>("clip: rect(16px 32px 0 auto)", Id::Clip);
    EXPECT_EQ(clip, (CSSClip{CSSClip::Rect, {em(1), em(2), em(0), automatic}}));
}

TEST(CSSDeclaration, ReadsFontFamilies) {
    const std::vector<std::string> names{"Times New Roman", "serif"};
    // The empty name between the two commas is skipped, and the quotes aren't part of the name.
    EXPECT_EQ(valueOf<std::vector<std::string>>("font-family: 'Times New Roman', , serif", Id::FontFamily),
              names);
}

TEST(CSSDeclaration, ReadsFonts) {
    // The number after the slash is the line height, and the rest after the size is the list of
    // families.
    const std::string font = "font: italic bold 120%/1.5 'Some Face', serif";
    EXPECT_EQ(valueOf<int32_t>(font, Id::FontStyle), 1);
    EXPECT_EQ(valueOf<int32_t>(font, Id::FontWeight), 700);
    EXPECT_FLOAT_EQ(valueOf<CSSFontSize>(font, Id::FontSize).value, 1.2f);
    EXPECT_EQ(valueOf<CSSLength>(font, Id::LineHeight), em(1.5f));
    EXPECT_EQ(valueOf<std::vector<std::string>>(font, Id::FontFamily).front(), "Some Face");
    // The shorthand sets what it doesn't name back to its start value, so the earlier bold is
    // lost.
    EXPECT_EQ(valueOf<int32_t>("font-weight: bold; font: 12px serif", Id::FontWeight), 400);
}

TEST(CSSDeclaration, ReadsTransforms) {
    const auto list =
        parseCSSTransform("translate(10px,20px) rotate(45deg) scale(2) matrix(1,0,0,1) skew(5deg,20deg)");
    // Five functions give four entries: a matrix needs six numbers, so the one with four is
    // dropped and skew moves up to index 3.
    ASSERT_EQ(list.size(), 4u);
    EXPECT_EQ(list[0].translateY, px(20));
    EXPECT_EQ(list[1].rotate, 45);
    EXPECT_EQ(list[2].scaleY, 2);
    EXPECT_EQ(list[3].skewX, 5);
    EXPECT_EQ(list[3].skewY, 20);
    for (const char* text :
         {"translate(10px, 20px)", "translate( 10px , 20px )", "translate3d(10px, 20px, 0)"})
        EXPECT_EQ(parseCSSTransform(text), parseCSSTransform("translate(10px,20px)")) << text;
    EXPECT_TRUE(declare("-webkit-transform: scale(2)").contains(Id::Transform));
    EXPECT_TRUE(parseCSSTransform("translate()").empty());
    EXPECT_EQ(parseCSSTransform("matrix(1,0,0,1,5,6)").at(0).matrix[5], 6);

    struct Case {
        const char* text;
        CSSTransformOrigin origin;
    };
    // A missing axis is 50%. A single word goes to the axis it belongs to, so "top" sets y and
    // leaves x in the middle.
    for (const Case& c : {Case{"left top", {percent(0), percent(0)}},
                          {"10px", {px(10), percent(50)}},
                          {"top", {percent(50), percent(0)}},
                          {"center 5px", {percent(50), px(5)}}})
        EXPECT_EQ(parseCSSTransformOrigin(c.text), c.origin) << c.text;
}

TEST(CSSDeclaration, ReadsAnimations) {
    // The first time is the duration and the second the delay, wherever they stand among the other
    // words. "alternate" is stored as 1.
    const CSSDeclarationMap fly = declare("animation: fly 2s ease-in 500ms infinite alternate");
    EXPECT_EQ(*fly.get<std::string>(Id::AnimationName), "fly");
    EXPECT_EQ(*fly.get<int32_t>(Id::AnimationDuration), 2000);
    EXPECT_EQ(fly.get<CSSTimingFunction>(Id::AnimationTimingFunction)->code, TimingFunction::EaseIn);
    EXPECT_EQ(*fly.get<int32_t>(Id::AnimationDelay), 500);
    EXPECT_EQ(*fly.get<int32_t>(Id::AnimationIterationCount), -1);
    EXPECT_EQ(*fly.get<int32_t>(Id::AnimationDirection), 1);

    // The name may stand before or after the time and isn't mistaken for a keyword such as "ease"
    // or "forwards". Of several animations only the first is kept, so "b 9s" changes nothing.
    for (const char* text : {"animation: 1.5s fly", "animation: ease fly 1500ms forwards",
                             "animation: fly 1.5s, b 9s", "-webkit-animation: 1.5s linear fly infinite"}) {
        EXPECT_EQ(valueOf<std::string>(text, Id::AnimationName), "fly") << text;
        EXPECT_EQ(valueOf<int32_t>(text, Id::AnimationDuration), 1500) << text;
    }
    EXPECT_EQ(valueOf<int32_t>("animation-duration: .5s", Id::AnimationDuration), 500);

    const CSSTimingFunction curve = parseCSSTimingFunction("cubic-bezier(0,1.5,1,-0.5)");
    // The curve's numbers are held within 0 to 1, so 1.5 becomes 1 and -0.5 becomes 0.
    EXPECT_EQ(curve, (CSSTimingFunction{TimingFunction::CubicBezier, {0, 1, 1, 0}}));
}
