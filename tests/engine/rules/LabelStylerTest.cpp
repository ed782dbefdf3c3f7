/*
 * Checks which style a label ends up with when sheet rules, style attributes, HTML attributes and
 * inheritance meet. Most tests parse a sheet with useSheet, then grow a tree from the root down
 * with add, which links a label to its parent and has it styled at once. Parents and earlier
 * siblings must therefore be added first, since selectors and inheritance look back at them. The
 * results are compared by single values of the computed style, or by its address where sharing
 * matters.
 */
#include "engine/rules/LabelStyler.h"
#include "engine/css/PageStyle.h"
#include "engine/model/BaseLabel.h"

#include <cmath>

#include <gtest/gtest.h>

using namespace engine;

namespace {

// Builds a document label by label, styled in its order.
class LabelStylerTest : public testing::Test {
protected:
    void useSheet(const std::string& text) {
        auto sheet = std::make_shared<CSSStyleSheet>();
        sheet->parseText(text, "/b/s.css");
        styler.setStyleSheet(std::move(sheet));
    }

    // A null parent makes a root. The fixture owns the label, so the returned pointer holds until
    // the test ends; a growing vector moves only the unique_ptrs.
    BaseLabel* add(BaseLabel* parent, TagKind kind, const std::string& className = {},
                   const std::string& style = {}, const std::string& id = {}, bool privateCopy = false) {
        auto attributes = std::make_shared<TagAttributes>();
        const std::pair<const char*, const std::string*> given[] = {
            {"class", &className}, {"id", &id}, {"style", &style}};
        // Empty strings stay out of the list, so that a label added without an id has no such
        // attribute at all, rather than an empty one that [id] would match.
        for (const auto& [name, value] : given)
            if (!value->empty()) attributes->all.emplace_back(name, *value);
        attributes->className = className;
        attributes->style = style;
        attributes->id = id;
        BaseLabel* label = labels.emplace_back(std::make_unique<BaseLabel>(kind, 0, attributes)).get();
        if (parent) parent->addChild(label);
        styler.computeLabelStyles(*label, page, false, privateCopy);
        return label;
    }

    PageStyle page;
    LabelStyler styler;
    std::vector<std::unique_ptr<BaseLabel>> labels;
};

constexpr int32_t pureRed = 0xFF0000, lime = 0x00FF00, pureBlue = 0x0000FF;

}

TEST_F(LabelStylerTest, LetsTheStrongerSelectorWinAndOfEqualOnesTheLater) {
    struct Case {
        const char* weaker;
        const char* stronger;
        bool areEqual = false;
    };
    // Ids count first, then classes and attributes, then tags: body p > span has 0-0-3 and loses
    // to .note with 0-1-0, while .x .note[id] with 0-3-0 loses to #n with 1-0-0. Rows marked true
    // tie, such as p > .note and .x > span, both 0-1-1.
    const Case cases[] = {{"*", "span"},
                          {"span", "p > span"},
                          {"p > span", "body span", true},
                          {"b + span", "p > span", true},
                          {"body p > span", ".note"},
                          {".note", "[class]", true},
                          {".note", "span[id]"},
                          {"p > .note", ".x > span", true},
                          {"body .note", ".x .note"},
                          {"span.note", ".note[id]"},
                          {".x .note[id]", "#n"},
                          {"#n", "span#n"},
                          {"span#n", "#n[class]"}};
    for (const Case& c : cases) {
        const std::string weaker = std::string(c.weaker) + "{color: blue}";
        const std::string stronger = std::string(c.stronger) + "{color: red}";
        // Of unequal rules the stronger is written first, so that it can't win by its place. In a
        // tie it comes last, where the place has to decide.
        useSheet(c.areEqual ? weaker + stronger : stronger + weaker);
        BaseLabel* body = add(nullptr, TagKind::Body);
        BaseLabel* p = add(body, TagKind::P, "x");
        add(p, TagKind::B);
        BaseLabel* span = add(p, TagKind::Span, "note", "", "n");
        EXPECT_EQ(span->getComputedStyle()->color, pureRed) << c.stronger << " over " << c.weaker;
    }
}

TEST_F(LabelStylerTest, MatchesLongSelectorsPartByPart) {
    // The tested rule stands before .a with its weight of 0-1-0, so red needs both a match and
    // more weight than one class. The bare * does match the paragraph and still leaves it blue.
    const auto colorWith = [&](const std::string& selector) {
        useSheet(selector + "{color: red} .a {color: blue}");
        BaseLabel* div = add(add(nullptr, TagKind::Body), TagKind::Div, "note", "", "main");
        add(div, TagKind::H1, "title big");
        return add(div, TagKind::P, "a b")->getComputedStyle()->color;
    };
    // The paragraph is child number 2 of the div, so 2n + 2 and -n+2 fit with n = 0, and
    // :not(:nth-child(2n + 1)) fits because 2 is not odd. In a list one fitting selector is
    // enough: [class|=a] fails on the value 'a b', but .b.a counts.
    for (const char* fitting : {"div.note p",
                                "#main p",
                                "#main > p",
                                ".a.b",
                                "p.b.a",
                                "body div\n.a.b",
                                "div#main.note > .a",
                                "#main h1 + p",
                                ".note h1 + .a",
                                ".title + .a",
                                "#main > h1.title.big + p",
                                "body > div h1 + p.a",
                                "div:first-child > .a",
                                "#main *",
                                "*.a.b",
                                "p[class='a b'].a",
                                "p[class~=b].a",
                                "[id^='ma'] > .a",
                                "div[id] p.a",
                                "body *[id$=in] > p",
                                "[class|=a], .b.a",
                                "p:nth-child(2)",
                                "#main > :nth-child(2n + 2)",
                                ".a:nth-child(even)",
                                "p:nth-child(-n+2)",
                                "div:nth-child(odd) p.a",
                                "p:first-of-type",
                                "p::nth-child(n), p.a:nth-child(n)",
                                "h1 ~ p.a",
                                "#main > .title.big ~ .a",
                                "p:not([lang]).a",
                                "p:not( .c ).a",
                                "div:not(.a) > .a:not(#main)",
                                ".a:not([class='a'])",
                                "p:not(:first-child)",
                                ".a:not(:nth-child(2n + 1))"})
        EXPECT_EQ(colorWith(fitting), pureRed) << fitting;
    // 2n+4 starts at 4, since n is never negative, and -n+1 reaches only 1, so both miss position
    // 2. p:last-child has no effect here although the paragraph is the last child when it is
    // styled, and neither has a :not() with a list in it.
    for (const char* other : {"div.a p",
                              "#main.a p",
                              ".a.c",
                              "body div div p",
                              "body > p.a",
                              ".note h2 + p",
                              ".note + .a",
                              ".title.a + .a",
                              "div.note p:hover",
                              "p.a + h1",
                              "p.a:first-child",
                              "*",
                              "p[class=a].a",
                              "[class~='a b']",
                              "[id*=o] .a",
                              "p[lang].a",
                              "p:nth-child(odd)",
                              "p:nth-child(-n+1)",
                              "p:nth-child(2n+4)",
                              "p:nth-child(x)",
                              "p:last-child",
                              "h2 ~ p.a",
                              "p ~ p.a",
                              "div ~ p.a",
                              "p:not(.b)",
                              "p:not([class])",
                              "div:not(#main) > .a",
                              "p:not(:nth-child(2))",
                              "p:not([lang],[id])",
                              "p:not(p)"})
        EXPECT_EQ(colorWith(other), pureBlue) << other;
}

TEST_F(LabelStylerTest, KeepsAllRulesOfALargeSheet) {
    std::string sheet;
    for (int i = 0; i < 30'000; ++i)
        sheet.append(".a.b").append(std::to_string(i)).append(" .c, ");
    // Each piece ends in a comma, so h1 completes the long list. No label has a class such as b0,
    // which leaves only the last rule to make the paragraph red.
    useSheet(sheet + "h1 {color: blue} .a div.b .c {color: red}");
    BaseLabel* div = add(add(nullptr, TagKind::Body, "a"), TagKind::Div, "b");
    EXPECT_EQ(add(div, TagKind::P, "c")->getComputedStyle()->color, pureRed);
}

TEST_F(LabelStylerTest, KnowsClassesThatOnlyLongSelectorsName) {
    // No rule is for .x or .y alone. The last paragraph has no class itself and turns blue through
    // the h1 added just before it.
    useSheet("p.x:first-child {color: red} .y ~ p {color: blue}");
    BaseLabel* body = add(nullptr, TagKind::Body);
    EXPECT_EQ(add(body, TagKind::P, "x")->getComputedStyle()->color, pureRed);
    add(body, TagKind::H1, "y");
    EXPECT_EQ(add(body, TagKind::P)->getComputedStyle()->color, pureBlue);
}

TEST_F(LabelStylerTest, LetsWhatIsImportantWin) {
    // Importance goes before weight: p with 0-0-1 wins over #n with 1-0-0 and over a normal style
    // attribute. Between two important declarations the style attribute wins.
    useSheet("p {color: red !important; text-indent: 1em} #n {color: blue} .note {color: blue}");
    BaseLabel* body = add(nullptr, TagKind::Body);
    EXPECT_EQ(add(body, TagKind::P, "note", "color: blue", "n")->getComputedStyle()->color, pureRed);
    EXPECT_EQ(add(body, TagKind::P, "", "color: blue !important")->getComputedStyle()->color, pureBlue);
    EXPECT_EQ(add(body, TagKind::Div, "note")->getComputedStyle()->color, pureBlue);
}

TEST_F(LabelStylerTest, RanksLongSelectorsByTheirParts) {
    // The weights are 0-0-3, 0-1-0, 0-1-2 and 1-0-0 in the order of writing. Each paragraph below
    // fits one more rule than the one before, and that rule outweighs the others.
    useSheet("body div p {color: red} .note {color: blue} div.main p {color: lime} #n {color: red}");
    BaseLabel* body = add(nullptr, TagKind::Body);
    BaseLabel* div = add(body, TagKind::Div);
    BaseLabel* main = add(body, TagKind::Div, "main");
    EXPECT_EQ(add(div, TagKind::P)->getComputedStyle()->color, pureRed);
    EXPECT_EQ(add(div, TagKind::P, "note")->getComputedStyle()->color, pureBlue);
    EXPECT_EQ(add(main, TagKind::P, "note")->getComputedStyle()->color, lime);
    EXPECT_EQ(add(main, TagKind::P, "note", "", "n")->getComputedStyle()->color, pureRed);
}

TEST_F(LabelStylerTest, TellsLongSelectorsApartThatBeginAlike) {
    // The i in the paragraph has a p as its parent, so #m div > i fails and #m div p i gives lime.
    // The i right in the div has no p above it and turns blue.
    useSheet("#m div {color: lime} #m div p {color: red} #m div > i {color: blue} #m div p i {color: lime}");
    BaseLabel* main = add(add(nullptr, TagKind::Body), TagKind::Div, "", "", "m");
    BaseLabel* div = add(main, TagKind::Div);
    BaseLabel* paragraph = add(div, TagKind::P);
    EXPECT_EQ(div->getComputedStyle()->color, lime);
    EXPECT_EQ(paragraph->getComputedStyle()->color, pureRed);
    EXPECT_EQ(add(paragraph, TagKind::I)->getComputedStyle()->color, lime);
    EXPECT_EQ(add(div, TagKind::I)->getComputedStyle()->color, pureBlue);
}

TEST_F(LabelStylerTest, SharesOneStyleBetweenLabelsThatDeclareAndInheritTheSame) {
    useSheet("p {text-indent: 0} .red {color: red} #known {color: blue}");
    BaseLabel* body = add(nullptr, TagKind::Body);
    BaseLabel* plain = add(body, TagKind::Div);
    BaseLabel* colored = add(body, TagKind::Div, "red");
    // Styles are compared by address. No rule names p1, p2 or unknown, so they must not keep
    // paragraphs from sharing; a different inherited colour, as under the red div, must.
    CSSStyle* first = add(plain, TagKind::P, "", "", "p1")->getComputedStyle();
    EXPECT_EQ(add(plain, TagKind::P, "unknown", "", "p2")->getComputedStyle(), first);
    CSSStyle* below = add(colored, TagKind::P, "", "", "p3")->getComputedStyle();
    EXPECT_NE(below, first);
    EXPECT_EQ(below->color, pureRed);
    EXPECT_EQ(first->color, -1);
    EXPECT_EQ(add(plain, TagKind::P, "", "", "known")->getComputedStyle()->color, pureBlue);
}

TEST_F(LabelStylerTest, LaysStyleAttributesOverRules) {
    useSheet("p {color: red; text-align: center} body {color: lime}");
    BaseLabel* body = add(nullptr, TagKind::Body);
    CSSStyle* style = add(body, TagKind::P, "", "color: blue")->getComputedStyle();
    EXPECT_EQ(style->color, pureBlue);
    EXPECT_EQ(style->textAlign, TextAlign::Center);
    EXPECT_EQ(add(body, TagKind::P, "", "color: blue")->getComputedStyle(), style);
    EXPECT_EQ(add(body, TagKind::Div, "", "margin: 0")->getComputedStyle()->color, lime);
}

TEST_F(LabelStylerTest, GivesPrivateCopies) {
    // No sheet is set, so the two tables differ in nothing but their request for a copy. Spans of
    // the class zq-dropCaps get their own style although privateCopy is false.
    BaseLabel* body = add(nullptr, TagKind::Body);
    BaseLabel* table = add(body, TagKind::Table, "", "", "", true);
    BaseLabel* other = add(body, TagKind::Table, "", "", "", true);
    BaseLabel* drop = add(body, TagKind::Span, "zq-dropCaps");
    EXPECT_NE(table->getComputedStyle(), other->getComputedStyle());
    EXPECT_NE(add(body, TagKind::Span, "zq-dropCaps")->getComputedStyle(), drop->getComputedStyle());
}

TEST_F(LabelStylerTest, PrefersTheSpecialRuleForBareHeadings) {
    // An h1 without a class is expected to take the rule for h1._yuanchuang_, even against the
    // later body > h1. With a class of its own it falls back to the ordinary rules.
    useSheet("h1 {color: red} h1._yuanchuang_ {color: blue} body > h1 {color: red}");
    BaseLabel* body = add(nullptr, TagKind::Body);
    EXPECT_EQ(add(body, TagKind::H1)->getComputedStyle()->color, pureBlue);
    EXPECT_EQ(add(body, TagKind::H1, "own")->getComputedStyle()->color, pureRed);
}

TEST_F(LabelStylerTest, InheritsWhatARuleSaysIsInherited) {
    // The class outweighs the tag a, so inherit replaces blue and bold. The parent sets no weight,
    // hence 400, the number for normal.
    useSheet("a {color: blue; font-weight: bold} .plain {color: inherit; font-weight: inherit; text-align: "
             "inherit}"
             "p {color: red; text-align: right}");
    const BaseLabel* link = add(add(nullptr, TagKind::P), TagKind::A, "plain");
    EXPECT_EQ(link->getComputedStyle()->color, pureRed);
    EXPECT_EQ(link->getComputedStyle()->fontWeight, 400);
    EXPECT_EQ(link->getComputedStyle()->textAlign, TextAlign::Right);
}

TEST_F(LabelStylerTest, TakesRootSizesFromTheHtmlTag) {
    // The tree has no html label, yet the rule for it sets the root size: 62.5% is 0.625 of the
    // page's size, and 1.6 × 0.625 = 1. The p gets there through rem, the h1 through em on the
    // size that body inherits.
    useSheet("html {font-size: 62.5%} p {font-size: 1.6rem} h1 {font-size: 1.6em}");
    const BaseLabel* body = add(nullptr, TagKind::Body);
    const float size = page.getFontSize();
    EXPECT_FLOAT_EQ(add(labels.front().get(), TagKind::P)->getComputedStyle()->fontSize, size);
    EXPECT_FLOAT_EQ(add(labels.front().get(), TagKind::H1)->getComputedStyle()->fontSize, size);
    EXPECT_FLOAT_EQ(body->getComputedStyle()->fontSize, 0.625f * size);
}

TEST_F(LabelStylerTest, KnowsTheHeightOfTheRootsLines) {
    // With 1.5 or 150%, 2rlh make 2 × 1.5 = 3 font sizes. Without a rule a line counts as 1.2,
    // which makes 2.4.
    for (const auto& [rule, lines] :
         {std::pair{"html {line-height: 1.5}", 1.5f}, {"html {line-height: 150%}", 1.5f}, {"", 1.2f}}) {
        useSheet(std::string(rule) + " p {margin-top: 2rlh}");
        add(nullptr, TagKind::Body);
        const CSSStyle* style = add(labels.back().get(), TagKind::P)->getComputedStyle();
        EXPECT_FLOAT_EQ(style->getMargin(SideTop, 0), 2 * lines * style->fontSize) << rule;
    }
}

TEST_F(LabelStylerTest, TurnsBoxesOfVerticalTextWithTheirLines) {
    const std::string box = "div, img, hr {margin: 1px 2px 3px 4px; padding-left: 5px; border-top: 6px solid;"
                            "width: 7px; height: 8px} p {margin-block: 1px; margin-top: 2px}";
    // Only a writing mode on html or body turns the boxes, also in its prefixed form or as tb-rl.
    // One on the div leaves even the div as written.
    const struct {
        const char* rule;
        bool turns;
    } cases[] = {{"html {-epub-writing-mode: vertical-rl}", true},
                 {"body {writing-mode: tb-rl}", true},
                 {"body {writing-mode: horizontal-tb}", false},
                 {"div {writing-mode: vertical-rl}", false}};
    for (const auto& [rule, turns] : cases) {
        useSheet(rule + box);
        BaseLabel* body = add(nullptr, TagKind::Body);
        // Undoes the scaling with the font size, where 16px make one em: at a font size of 20, 3px
        // become 3.75, and 16 × 3.75 / 20 = 3.
        const auto pixels = [](float length, const CSSStyle& style) {
            return static_cast<int>(std::lround(16 * length / style.fontSize));
        };
        const auto sidesOf =
            [&](TagKind kind) { // the margins, the padding's and the border's side, the sizes
                const CSSStyle& style = *add(body, kind)->getComputedStyle();
                std::vector<int> all;
                for (const int side : {SideTop, SideRight, SideBottom, SideLeft})
                    all.push_back(pixels(style.getMargin(side, 0), style));
                for (const int side : {SideTop, SideRight, SideBottom, SideLeft}) {
                    if (style.getPadding(side, 0) > 0) all.push_back(side);
                    if (style.getBorderWidth(side) > 0) all.push_back(side);
                }
                all.push_back(pixels(style.getWidth(0), style));
                all.push_back(pixels(style.getHeight(0), style));
                return all;
            };
        const std::vector<int> written{1, 2, 3, 4, SideTop, SideLeft, 7, 8};
        EXPECT_EQ(sidesOf(TagKind::Hr), written);
        // Turned, each side takes the margin of the next one clockwise: top gets 2 from the right,
        // right 3, bottom 4 and left 1. The left padding moves to the bottom, the top border to
        // the left. Width and height change places too, except for the picture below.
        EXPECT_EQ(sidesOf(TagKind::Div),
                  turns ? (std::vector<int>{2, 3, 4, 1, SideBottom, SideLeft, 8, 7}) : written)
            << rule;
        EXPECT_EQ(sidesOf(TagKind::Img),
                  turns ? (std::vector<int>{2, 3, 4, 1, SideBottom, SideLeft, 7, 8}) : written)
            << rule;
        // margin-block already follows the lines, so its 1 stays on top while margin-top moves to
        // the left with its 2. Unturned, margin-top overwrites the 1.
        const CSSStyle& text = *add(body, TagKind::P)->getComputedStyle();
        EXPECT_EQ(pixels(text.getMargin(SideTop, 0), text), turns ? 1 : 2);
        EXPECT_EQ(pixels(text.getMargin(SideLeft, 0), text), turns ? 2 : 0);
    }
}

TEST_F(LabelStylerTest, KeepsFixedFontSizes) {
    useSheet(".fixed {zq-style: zq-fixedFontsize}");
    page.setNumberOfCharsOneLine(30);
    BaseLabel* body = add(nullptr, TagKind::Body);
    EXPECT_EQ(add(body, TagKind::P)->getComputedStyle()->fontSize, page.getFontSize());
    BaseLabel* byClass = add(body, TagKind::P, "zq-fixedFontsize");
    BaseLabel* byStyle = add(body, TagKind::P, "fixed");
    EXPECT_EQ(byClass->getComputedStyle()->fontSize, page.getDefaultFontSize());
    EXPECT_EQ(byStyle->getComputedStyle()->fontSize, page.getDefaultFontSize());

    // The page has to change before restyle, which takes its sizes from there. Labels already
    // added then follow the page, while the fixed one keeps the default size.
    page.setNumberOfCharsOneLine(20);
    styler.restyle(page);
    EXPECT_EQ(body->getComputedStyle()->fontSize, page.getFontSize());
    EXPECT_EQ(byClass->getComputedStyle()->fontSize, page.getDefaultFontSize());
}

TEST_F(LabelStylerTest, MarksFloatsAndTheirAncestorsAsBlocks) {
    BaseLabel* body = add(nullptr, TagKind::Body);
    BaseLabel* outer = add(body, TagKind::Span);
    // A plain child changes nothing. A float must mark the span around it, although that one was
    // styled before the float existed.
    add(outer, TagKind::Span);
    EXPECT_FALSE(outer->isBlockContainer());
    add(outer, TagKind::Span, "", "float: left");
    EXPECT_TRUE(outer->isBlockContainer());
}

TEST_F(LabelStylerTest, SurvivesDeepNesting) {
    useSheet(".a span {color: red}");
    BaseLabel* label = add(nullptr, TagKind::Body, "a");
    // The .a that the selector asks for lies up to 2000 levels above, and each span has a class of
    // its own.
    for (int depth = 0; depth < 2000; ++depth)
        label = add(label, TagKind::Span, "c" + std::to_string(depth));
    EXPECT_EQ(label->getComputedStyle()->color, pureRed);
}

TEST_F(LabelStylerTest, OldPagesHaveTheirPaperOnlyWhereItIsDark) {
    const auto styleOf = [this](const char* paper) {
        auto attributes = std::make_shared<TagAttributes>();
        attributes->all = {{"bgcolor", paper}, {"text", "white"}};
        BaseLabel* body =
            labels.emplace_back(std::make_unique<BaseLabel>(TagKind::Body, 0, attributes)).get();
        styler.computeLabelStyles(*body, page, false, false);
        return body->getComputedStyle();
    };
    // The digits are read as hexadecimal even without a #. This paper is dark, so it stays,
    // together with its white text.
    EXPECT_EQ(styleOf("000080")->getBackgroundColorValue(), 0x80);
    EXPECT_EQ(styleOf("000080")->color, 0xFFFFFF);
    // Light paper gives way to white, and the white text goes with it, since it would vanish
    // there.
    EXPECT_EQ(styleOf("#FFFFCC")->getBackgroundColorValue(), 0xFFFFFF);
    EXPECT_NE(styleOf("#FFFFCC")->color, 0xFFFFFF);
}
