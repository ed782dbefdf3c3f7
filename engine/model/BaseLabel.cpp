/*
 * Labels form a tree, and each spans the elements from startIndex to endIndex; an end before the
 * start means that it is empty. Class names are searched for as text, handed down from parent to
 * child and kept as bits in knownClasses. getBlockType combines these bits with the kind, the
 * computed style and blockFlag, which starts from the tag and is changed by joinLine and
 * markBlockUpwards. The walks among siblings rely on the childIndex that addChild sets.
 */
#include "engine/model/BaseLabel.h"

#include "engine/book/Settings.h"
#include "engine/css/CSSStyle.h"
#include "engine/text/Characters.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace engine {

namespace {

constexpr float epsilon = 0.001f;

// The place of a name is its LabelClass value and its bit in the results, so both lists must keep
// the same order. The assertion below checks just their length.
constexpr std::array<std::string_view, 25> classNames = {
    "zq-bleedLeft",   "zq-bleedTop",    "zq-bleedRight",     "zq-bleedBottom",   "zq-bodyPic",
    "zq-gallery",     "zq-screenBlock", "zq-subscreenBlock", "zq-singlePara",    "zq-dropCaps",
    "zq-tableActive", "zq-codeActive",  "zq-fullScreen",     "zq-acrossPage",    "zq-footnote",
    "frontCover",     "rareFont",       "zq-fixedColor",     "zq-fixedFontsize", "zq-noShadow",
    "zq-smallImage",  "signImg",        "zq-click",          "zq-noClick",       "conLink",
};
static_assert(classNames.size() == static_cast<size_t>(LabelClass::ConLink) + 1);

// The names take bits 0 to 24, so the top bit is free. It tells a stored result without any class
// from one not found yet, which is 0.
constexpr uint32_t areKnown = 1u << 31;

uint32_t findClasses(std::string_view text) {
    constexpr size_t longestList = 1024; // one declaration may hold for any number of labels
    if (text.empty()) return 0;
    text = text.substr(0, longestList);
    // One search for the prefix spares those for all the names that begin with it.
    bool hasPrefixed = text.find("zq-") != std::string_view::npos;
    uint32_t found = 0;
    for (size_t i = 0; i < classNames.size(); ++i) {
        if (!hasPrefixed && classNames[i].starts_with("zq-")) continue;
        if (text.find(classNames[i]) != std::string_view::npos) found |= 1u << i;
    }
    return found;
}

// The class attributes from the root on are read as one text, so a name may begin in those of the ancestors.
std::string getEndOfClassChain(const BaseLabel* label) {
    // The longest name has 17 characters, so the last 24 are enough to hold the beginning of any.
    constexpr size_t longestName = 24;
    std::string end;
    for (; label && end.size() < longestName; label = label->getParent()) {
        const std::string_view text = label->getClass();
        // Texts are joined without a space: "zq-" on the parent and "click" on the label make
        // "zq-click".
        end.insert(0, text.substr(text.size() - std::min(text.size(), longestName)));
    }
    return end;
}

const SharedAttributes& noAttributes() {
    // One empty object serves all labels without attributes, so lookups after construction need no
    // null check.
    static const SharedAttributes none = std::make_shared<TagAttributes>();
    return none;
}

}

BaseLabel::BaseLabel(TagKind kind, int startIndex, SharedAttributes attributes)
    : kind(kind),
      blockFlag(isBlockTag(kind)),
      startIndex(startIndex),
      attributes(attributes ? std::move(attributes) : noAttributes()) {}

BaseLabel::BaseLabel(TagKind kind, int startIndex, int endIndex) : BaseLabel(kind, startIndex, nullptr) {
    this->endIndex = endIndex;
}

void BaseLabel::changeTag(TagKind newKind, SharedAttributes newAttributes) {
    kind = newKind;
    attributes = std::move(newAttributes);
    // The classes depend on the attributes and must be found anew.
    knownClasses = 0;
}

void BaseLabel::addChild(BaseLabel* child) {
    child->parent = this;
    // Must come before push_back, while the count is still the index of the new child.
    child->childIndex = getChildCount();
    children.push_back(child);
}

std::string_view BaseLabel::findLanguage() const {
    // The nearest label wins, whatever the name: "lang" on a paragraph goes before "xml:lang" on
    // the body.
    for (const BaseLabel* label = this; label; label = label->parent)
        for (const std::string_view name :
             {std::string_view("xml:lang"), std::string_view("lang"), DocumentLanguage})
            if (const std::string* language = label->attributes->find(name)) return *language;
    return {};
}

BaseLabel* BaseLabel::getNextSibling() const {
    if (!parent || childIndex + 1 >= parent->getChildCount()) return nullptr;
    return parent->children[childIndex + 1];
}

const BaseLabel* BaseLabel::getNextShownSibling() const {
    const BaseLabel* next = getNextSibling();
    // Passes over hidden siblings and those without any element.
    while (next && (next->isHidden() || next->endIndex < next->startIndex))
        next = next->getNextSibling();
    return next;
}

BaseLabel* BaseLabel::getPreviousSibling() const {
    if (!parent || childIndex < 1 || childIndex > parent->getChildCount()) return nullptr;
    return parent->children[childIndex - 1];
}

int BaseLabel::getChildNumber() const {
    if (childNumber > 0) return childNumber;
    int number = 1;
    const BaseLabel* sibling = getPreviousSibling();
    // Stops at a sibling whose number is known and counts on from there. Text runs don't count:
    // behind a paragraph with number 1 and a run, the label gets 2. Asking the children in order
    // therefore takes few steps.
    for (; sibling && !sibling->childNumber; sibling = sibling->getPreviousSibling())
        if (sibling->kind != TagKind::LabelText) ++number;
    return childNumber = number + (sibling ? sibling->childNumber : 0);
}

bool BaseLabel::isFirstOfItsTag() const {
    const BaseLabel* sibling = getPreviousSibling();
    while (sibling && sibling->getTagName() != getTagName())
        sibling = sibling->getPreviousSibling();
    return !sibling;
}

std::string_view BaseLabel::getParentTagName() const {
    return parent ? parent->getTagName() : std::string_view();
}

const BaseLabel* BaseLabel::getPreviousSiblingTag() const {
    const BaseLabel* sibling = getPreviousSibling();
    while (sibling && sibling->kind == TagKind::LabelText)
        sibling = sibling->getPreviousSibling();
    return sibling;
}

CSSStyle* BaseLabel::chooseStyle() const {
    return Settings::getInstance().isAlternateStyleMode() ? alternateStyle : computedStyle;
}

// Those of the labels around it, of its class attribute and of its zq-style declaration.
uint32_t BaseLabel::findKnownClasses() const {
    // Relaxed order is enough, since the bits stand for themselves and no other data is read on
    // their strength. Threads that come at the same time may both do the search.
    const uint32_t known = knownClasses.load(std::memory_order_relaxed);
    if (known) return known;
    const uint32_t inherited = parent ? parent->findKnownClasses() : 0;
    // A text run has nothing of its own to add, so its parent's answer is passed on and not
    // stored.
    if (kind == TagKind::LabelText && parent) return inherited;

    const CSSStyle* style = getComputedStyle();
    uint32_t found = inherited | (style ? findClasses(style->styleText) : 0);
    if (!getClass().empty()) found |= findClasses(getEndOfClassChain(parent) += getClass());
    // Kept only once the label and its parent have their computed styles. Earlier the classes from
    // zq-style would be missing, and a stored result would never be completed.
    if (computedStyle && (!parent || parent->computedStyle)) {
        found |= areKnown;
        knownClasses.store(found, std::memory_order_relaxed);
    }
    return found;
}

bool BaseLabel::hasClass(LabelClass known) const { return findKnownClasses() >> static_cast<int>(known) & 1; }

// The order of the checks decides: a drop cap comes first, then block tags that joinLine has put
// into a line, then the kind, and last what style and classes say of the remaining tags.
BlockType BaseLabel::getBlockType() const {
    if (dropCap) return BlockType::DropCaps;
    if (isBlockTag(kind) && !blockFlag) return BlockType::Inline;
    switch (kind) {
    case TagKind::Ul:
    case TagKind::Ol:
        return BlockType::List;
    case TagKind::Svg:
        return inText ? BlockType::Inline : BlockType::Svg;
    case TagKind::Table:
        return BlockType::Table;
    case TagKind::H1:
    case TagKind::H2:
    case TagKind::H3:
        return BlockType::Heading;
    case TagKind::Div:
        if (hasClass(LabelClass::BodyPic)) return BlockType::BodyPicture;
        // With fewer than two children it is no gallery, and the checks below go on.
        if (hasClass(LabelClass::Gallery) && children.size() >= 2) return BlockType::Gallery;
        if (hasClass(LabelClass::ScreenBlock)) return BlockType::ScreenBlock;
        if (hasClass(LabelClass::SubscreenBlock)) return BlockType::SubscreenBlock;
        break;
    case TagKind::Span:
        if (hasClass(LabelClass::DropCaps)) return BlockType::DropCaps;
        break;
    default:
        break;
    }
    BlockType plain = blockFlag ? BlockType::Block : BlockType::Inline;
    if (kind == TagKind::LabelText) return plain;
    const CSSStyle* style = getComputedStyle();
    // Comes before SinglePara, so a floating paragraph with that class is a BodyPicture.
    if (style && style->getFloat() != CSSFloat::None) return BlockType::BodyPicture;
    if (isBlockTag(kind) && hasClass(LabelClass::SinglePara)) return BlockType::SinglePara;
    return plain;
}

int BaseLabel::getBleedFlags() const {
    return (hasClass(LabelClass::BleedLeft) ? BleedsLeft : 0) |
           (hasClass(LabelClass::BleedTop) ? BleedsTop : 0) |
           (hasClass(LabelClass::BleedRight) ? BleedsRight : 0) |
           (hasClass(LabelClass::BleedBottom) ? BleedsBottom : 0);
}

bool BaseLabel::isOutOfFlow() const {
    const CSSStyle* style = getComputedStyle();
    // A mark in the text stays in the flow even if its position is absolute or fixed.
    if (!style || isMarkInText(*style)) return false;
    return style->position == CSSPosition::Absolute || style->position == CSSPosition::Fixed;
}

bool BaseLabel::isHidden() const {
    const CSSStyle* style = getComputedStyle();
    return style && style->display == CSSDisplay::None;
}

bool BaseLabel::isInsideHidden() const {
    const BaseLabel* label = this;
    while (label && !label->isHidden())
        label = label->getParent();
    return label;
}

bool BaseLabel::isInvisible() const {
    const CSSStyle* style = getComputedStyle();
    return style && style->visibility == CSSVisibility::Hidden;
}

int BaseLabel::getShownStartIndex() const {
    const auto shown = std::find_if(children.begin(), children.end(),
                                    [](const BaseLabel* child) { return !child->isHidden(); });
    // Hidden children at the front are skipped: if the label starts at 10 and its hidden first
    // child ends at 14, the answer is 15. Without children, begin equals end and startIndex stays.
    return shown == children.begin() ? startIndex : (*std::prev(shown))->endIndex + 1;
}

bool BaseLabel::isMarkInText(const CSSStyle& style) const {
    // Without top, bottom or float, nothing says that it should stand elsewhere, unless the style
    // keeps pixel units.
    const bool isPlaced = style.topSet || style.bottomSet || style.cssFloat != CSSFloat::None;
    return !isPlaced && !style.keepsPixelUnits();
}

bool BaseLabel::isLastChildEmpty() const {
    return !children.empty() && children.back()->startIndex > children.back()->endIndex;
}

bool BaseLabel::hasBackgroundOrBorder() const {
    if (kind == TagKind::LabelText || kind == TagKind::Hr) return false;
    const CSSStyle* style = getComputedStyle();
    return style && (style->backgroundFlags != 0 || style->hasBorder() || !style->boxShadows.empty());
}

bool BaseLabel::standsOnPicture() const {
    for (const BaseLabel* tag = this; tag; tag = tag->parent) {
        const CSSStyle* style = tag->getComputedStyle();
        if (style && style->isCoveredByPicture()) return true;
    }
    return false;
}

int BaseLabel::getWesternClasses() const {
    // latinLetters matters only together with westernQuotes.
    if (!westernQuotes) return WesternClass;
    return WesternClass | CurlyQuoteClass | (latinLetters ? DashOrEllipsisClass : 0);
}

bool BaseLabel::isShownAsBlock() const {
    // For a block tag blockFlag decides, for a text tag its display value. Other kinds have no
    // style here and are no blocks.
    if (isBlockTag(kind)) return !inText && blockFlag;
    const CSSStyle* style = isTextTag(kind) ? getComputedStyle() : nullptr;
    return style && style->display == CSSDisplay::Block && !style->isOutOfFlow();
}

bool BaseLabel::isInlineBox() const {
    const CSSStyle* style = isTextTag(kind) ? getComputedStyle() : nullptr;
    return style && style->display == CSSDisplay::InlineBlock && !isSpecialBlock();
}

void BaseLabel::joinLine() {
    // Tables and their parts, the body and rules stay blocks whatever the caller wants.
    if (!isTableTag(kind) && kind != TagKind::Body && kind != TagKind::Hr) blockFlag = false;
}

void BaseLabel::markBlockUpwards(bool block) {
    if (!block) return;
    blockFlag = true;
    // A block can't lie in an inline label, so the ancestors become blocks too. The climb ends at
    // the first that is one already.
    for (BaseLabel* tag = parent; tag && !tag->blockFlag; tag = tag->parent)
        tag->blockFlag = true;
}

float collapseMargins(float a, float b) {
    // Margins of 20 and 12 give 20, of -5 and -8 give -8, of 20 and -5 give 15. Where one is
    // nearly zero, the sum is as good as the other.
    if (a > epsilon && b > epsilon) return std::max(a, b);
    if (a < -epsilon && b < -epsilon) return std::min(a, b);
    return a + b;
}

bool BaseLabel::isEdgeCollapsible(int side) const {
    const CSSStyle* style = getComputedStyle();
    // The base of 1 merely serves to see whether there is any padding, also when it is a
    // percentage.
    return !style || (std::abs(style->getBorderWidth(side)) <= epsilon &&
                      std::abs(style->getPadding(side, 1)) <= epsilon);
}

bool BaseLabel::collapseMargin(int side, float& edgeOffset, float& margin, bool collapse, float base) const {
    const CSSStyle* style = getComputedStyle();
    float own = style ? style->getMargin(side, base) : 0;
    // A border or padding keeps the margins apart: the whole edge is added, and margin starts
    // again with the label's own. False tells the caller that this edge ends the collapsing.
    if (!collapse || !isEdgeCollapsible(side)) {
        margin = own;
        edgeOffset += style ? style->getBoxEdge(side, base) : 0;
        return false;
    }
    const float collapsed = collapseMargins(own, margin);
    // margin is already part of the offset, so just the difference is added: 12 so far and 20 of
    // its own make 20, and the offset grows by 8.
    edgeOffset += collapsed - margin;
    margin = collapsed;
    return true;
}

// Nothing where an attribute is longer than a name or a number: no line ends in it.
std::string BaseLabel::getWrittenText(bool isEnd) const {
    constexpr size_t longest = 24;
    const std::string& text = isEnd ? getComputedStyle()->textAfter : getComputedStyle()->textBefore;
    std::string written;
    for (size_t at = 0; at < text.size(); ++at) {
        if (text[at] != CSSStyle::attributeMark) {
            written += text[at];
            continue;
        }
        // The name of an attribute lies between two marks; one that the tag lacks adds nothing.
        const size_t end = text.find(CSSStyle::attributeMark, at + 1);
        const std::string* value = attributes->find(text.substr(at + 1, end - at - 1));
        // Gives up all of the text, also what was written so far.
        if (value && value->size() > longest) return {};
        if (value) written += *value;
        // Goes to the closing mark, which the loop's step then passes.
        at = end;
    }
    return written;
}

}
