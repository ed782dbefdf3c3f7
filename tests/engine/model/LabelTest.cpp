/*
 * Checks what labels, the nodes of the document tree, answer about their tags, classes, styles,
 * neighbours, margins and links. Trees are built from labels on the stack with addChild, and many
 * answers come from walking up them: a run of text takes its paragraph's style, and an inner label
 * its ancestors' classes. The case on alternate styles switches a mode of the one shared
 * Application and has to put it back.
 */
#include "engine/css/CSSStyle.h"
#include "engine/css/PageStyle.h"
#include "engine/entry/Application.h"
#include "engine/model/ALabel.h"
#include "engine/model/MediaLabel.h"

#include <gtest/gtest.h>

namespace engine::test {
namespace {

BaseLabel makeLabel(TagKind kind, const std::string& className) {
    return {kind, 0, TagAttributes::withClass(className)};
}

// Sets both styles, so that the answer does not depend on the mode. The label keeps the pointer,
// so the style must live as long as the label is asked, and later changes to it take effect.
void setStyle(BaseLabel& label, CSSStyle& style) {
    label.setStyle(&style);
    label.setAlternateStyle(&style);
}

TEST(TagKind, NamesGoBothWays) {
    // Goes through the kinds by number up to Q, so the round trip covers each kind in that range.
    for (int i = 0; i <= static_cast<int>(TagKind::Q); ++i) {
        TagKind kind = static_cast<TagKind>(i);
        EXPECT_EQ(getTagKind(getTagName(kind)), kind);
    }
    EXPECT_EQ(static_cast<int>(getTagKind("svg:image")), 67);
    EXPECT_EQ(static_cast<int>(getTagKind("audio")), 52);
    // Names are matched by case, and an unknown one falls back to LabelText.
    EXPECT_EQ(getTagKind("H1"), TagKind::LabelText);
    EXPECT_EQ(getTagKind("fieldset"), TagKind::LabelText);
    EXPECT_TRUE(isInlineStyleTagName("audio"));
    EXPECT_FALSE(isInlineStyleTagName("rt"));
    EXPECT_FALSE(isInlineStyleTagName("a"));
}

TEST(Label, HasTheClassesOfItsAncestors) {
    // The outer attribute ends in a bare zq- and the inner one begins with bleedTop. Joined with
    // the outer first they form zq-bleedTop, which neither holds alone, so the outer label has
    // just the left flag.
    BaseLabel outer = makeLabel(TagKind::Div, "a zq-bleedLeft zq-"),
              inner = makeLabel(TagKind::P, "bleedTop");
    outer.addChild(&inner);
    EXPECT_EQ(inner.getBleedFlags(), BleedsLeft | BleedsTop) << "names match across two attributes";
    EXPECT_EQ(outer.getBleedFlags(), BleedsLeft);
}

TEST(Label, TakesClassesFromStylesToo) {
    CSSStyle named, plain;
    named.styleText = "zq-singlePara";
    BaseLabel outer = makeLabel(TagKind::Div, ""), inner = makeLabel(TagKind::P, "");
    outer.addChild(&inner);
    EXPECT_FALSE(inner.hasClass(LabelClass::SinglePara));
    setStyle(outer, named);
    setStyle(inner, plain);
    EXPECT_TRUE(inner.hasClass(LabelClass::SinglePara));
    EXPECT_EQ(inner.getBlockType(), BlockType::SinglePara);
}

TEST(Label, BlockTypes) {
    CSSStyle floating;
    floating.cssFloat = CSSFloat::Left;
    EXPECT_EQ(makeLabel(TagKind::H3, "").getBlockType(), BlockType::Heading);
    EXPECT_EQ(makeLabel(TagKind::H4, "").getBlockType(), BlockType::Block);
    EXPECT_EQ(makeLabel(TagKind::Span, "zq-dropCaps").getBlockType(), BlockType::DropCaps);
    BaseLabel span = makeLabel(TagKind::Span, "");
    EXPECT_EQ(span.getBlockType(), BlockType::Inline);
    span.markBlockUpwards(true);
    EXPECT_EQ(span.getBlockType(), BlockType::Block);
    // Floating outranks the block mark set before, so the same span now counts as a picture in the
    // text.
    setStyle(span, floating);
    EXPECT_EQ(span.getBlockType(), BlockType::BodyPicture);

    BaseLabel gallery = makeLabel(TagKind::Div, "zq-gallery");
    BaseLabel one(TagKind::Img, 0, nullptr), two(TagKind::Img, 0, nullptr);
    gallery.addChild(&one);
    EXPECT_EQ(gallery.getBlockType(), BlockType::Block);
    // A gallery needs more than one picture; with a single one the class is not enough.
    gallery.addChild(&two);
    EXPECT_EQ(gallery.getBlockType(), BlockType::Gallery);
}

TEST(Label, AnswersTheAlternateStyleWhenAsked) {
    CSSStyle normal, alternate;
    BaseLabel paragraph(TagKind::P, 0, nullptr), run(TagKind::LabelText, 0, 0);
    paragraph.addChild(&run);
    paragraph.setStyle(&normal);
    paragraph.setAlternateStyle(&alternate);
    EXPECT_EQ(run.getComputedStyle(), &normal);
    Application& application = Application::getInstance();
    application.getPageStyle().setAlternateStyleMode(true);
    // The layout is reset after each switch of the mode. The checks between are EXPECT and not
    // ASSERT, so the mode is put back even when one fails, and later cases find it unchanged.
    application.resetLayout();
    EXPECT_EQ(run.getComputedStyle(), &alternate);
    application.getPageStyle().setAlternateStyleMode(false);
    application.resetLayout();
}

TEST(Label, SiblingsByTag) {
    BaseLabel parent(TagKind::Div, 0, nullptr), image(TagKind::Img, 0, nullptr),
        run(TagKind::LabelText, 0, 0), last(TagKind::P, 0, nullptr);
    for (BaseLabel* child : {&image, &run, &last})
        parent.addChild(child);
    // The first call passes over the run of text, which has no tag of its own; the second one does
    // not.
    EXPECT_EQ(last.getPreviousSiblingTag(), &image);
    EXPECT_EQ(last.getPreviousSibling(), &run);
    EXPECT_EQ(last.getNextSibling(), nullptr);
    EXPECT_EQ(image.getPreviousSiblingTag(), nullptr);
    EXPECT_EQ(image.getNextSibling(), &run);
}

// A label's own margin, the margin gathered before it and what the two become.
struct MarginCase {
    float own, running, merged;
};

TEST(Label, MergesMargins) {
    // Two positive margins give the larger, two negative ones the lower, and mixed signs are
    // added: -4 + 10 = 6. The edge moves by the difference, so in the first case from 100 to 108.
    for (auto [own, running, merged] : {MarginCase{20, 12, 20}, {-9, -5, -9}, {-4, 10, 6}}) {
        CSSStyle style;
        style.margin[SideTop] = {CSSLength::Px, own};
        BaseLabel label(TagKind::P, 0, nullptr);
        setStyle(label, style);
        float margin = running;
        float edge = 100;
        EXPECT_TRUE(label.collapseMargin(SideTop, edge, margin, true, 300));
        EXPECT_EQ(margin, merged);
        EXPECT_EQ(edge, 100 + merged - running);

        // Padding of a single pixel keeps the margins apart: the answer is false and the label's
        // own margin starts afresh.
        style.padding[SideTop] = {CSSLength::Px, 1};
        EXPECT_FALSE(label.collapseMargin(SideTop, edge, margin, true, 300));
        EXPECT_EQ(margin, own);
    }
}

struct LinkCase {
    const char* href;
    LinkType type;
    const char* path;
    const char* anchor;
};

TEST(ALabel, SplitsLinks) {
    // File links are resolved against the folder of the current document inside the book, and
    // without a # the link itself serves as anchor. Anchors are percent-decoded, so %E6%B3%A8
    // becomes 注. A web address keeps its # part in the path.
    for (auto [href, type, path, anchor] : {LinkCase{"two.html#n", LinkType::File, "/b.epub:t/two.html", "n"},
                                            {"#n", LinkType::Anchor, "", "n"},
                                            {"#%E6%B3%A81", LinkType::Anchor, "", "注1"},
                                            {"two.html", LinkType::File, "/b.epub:t/two.html", "two.html"},
                                            {"https://a/b#c", LinkType::Web, "https://a/b#c", ""},
                                            {"mailto:a@b", LinkType::Mail, "mailto:a@b", ""},
                                            {"", LinkType::None, "", ""}}) {
        ALabel label(0, nullptr);
        const std::string text = href;
        label.setHref(&text, "/b.epub:t/one.html");
        EXPECT_EQ(label.getLinkType(), type) << href;
        EXPECT_EQ(label.getHrefPath(), path) << href;
        EXPECT_EQ(label.getHrefAnchor(), anchor) << href;
    }
}

}
}
