#pragma once

#include "engine/model/LabelRoles.h"
#include "engine/model/TagAttributes.h"
#include "engine/model/TagKind.h"

#include <atomic>
#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class CSSStyle;

// The class names that the system gives a meaning to. A label has them from its own class attribute, from
// those of its ancestors, and from the zq-style declarations of any of them.
enum class LabelClass : uint8_t {
    BleedLeft,      // zq-bleedLeft
    BleedTop,       // zq-bleedTop
    BleedRight,     // zq-bleedRight
    BleedBottom,    // zq-bleedBottom
    BodyPic,        // zq-bodyPic
    Gallery,        // zq-gallery
    ScreenBlock,    // zq-screenBlock
    SubscreenBlock, // zq-subscreenBlock
    SinglePara,     // zq-singlePara
    DropCaps,       // zq-dropCaps
    TableActive,    // zq-tableActive
    CodeActive,     // zq-codeActive
    FullScreen,     // zq-fullScreen
    AcrossPage,     // zq-acrossPage
    Footnote,       // zq-footnote
    FrontCover,     // frontCover
    RareFont,       // rareFont
    FixedColor,     // zq-fixedColor
    FixedFontsize,  // zq-fixedFontsize
    NoShadow,       // zq-noShadow
    SmallImage,     // zq-smallImage
    SignImg,        // signImg
    Click,          // zq-click
    NoClick,        // zq-noClick
    ConLink,        // conLink
};

// How the layout treats a label.
enum class BlockType : uint8_t {
    Inline = 0,
    Block = 1,
    Heading = 2,     // h1 to h3
    BodyPicture = 3, // or any floated box
    DropCaps = 4,
    SinglePara = 5,
    Gallery = 6,
    List = 7,
    Table = 8,
    ScreenBlock = 9,
    Svg = 10,
    SubscreenBlock = 11,
};

enum BleedFlag : int { BleedsLeft = 1, BleedsTop = 2, BleedsRight = 4, BleedsBottom = 8 };

// One tag of a document: its attributes, its styles and the run of elements that it covers.
// The reader that made it owns it, its children and its styles.
class BaseLabel {
public:
    BaseLabel(TagKind kind, int startIndex, SharedAttributes attributes);
    BaseLabel(TagKind kind, int startIndex, int endIndex);
    virtual ~BaseLabel() = default;
    BaseLabel(const BaseLabel&) = delete;
    BaseLabel& operator=(const BaseLabel&) = delete;

    TagKind getKind() const { return kind; }
    // While its document is read: to another kind of block.
    void changeTag(TagKind newKind, SharedAttributes newAttributes);
    std::string_view getTagName() const {
        return attributes->tagName.empty() ? engine::getTagName(kind) : attributes->tagName;
    }

    // Both inclusive; a label without elements starts behind its end.
    int getStartIndex() const { return startIndex; }
    void setStartIndex(int index) { startIndex = index; }
    int getEndIndex() const { return endIndex; }
    void setEndIndex(int index) { endIndex = index; }

    const std::string& getClass() const { return attributes->className; }
    const std::string& getStyleAttribute() const { return attributes->style; }
    const std::string& getId() const { return attributes->id; }
    const SharedAttributes& getAttributes() const { return attributes; }
    // Of its words, as tags name one: "fr-CA". Empty when neither the tags around them nor the book say it.
    std::string_view findLanguage() const;
    static constexpr std::string_view DocumentLanguage = "zq-language"; // an attribute of the root

    BaseLabel* getParent() const { return parent; }
    const std::vector<BaseLabel*>& getChildren() const { return children; }
    int getChildCount() const { return static_cast<int>(children.size()); }
    // Tells the child its parent and its place.
    void addChild(BaseLabel* child);
    void removeChildren() { children.clear(); }
    void removeLastChild() { children.pop_back(); }
    int getChildIndex() const { return childIndex; }
    BaseLabel* getNextSibling() const;
    BaseLabel* getPreviousSibling() const;
    // The next one that shows something.
    const BaseLabel* getNextShownSibling() const;
    // Empty without a parent.
    std::string_view getParentTagName() const;
    // From 1; text runs don't count.
    int getChildNumber() const;
    bool isFirstOfItsTag() const; // among its siblings
    // Known once the parent has ended and somebody has asked.
    bool isLastChild() const { return lastChild; }
    void markLastChild() { lastChild = true; }
    bool isLastOfItsTag() const { return lastOfItsTag; }
    void markLastOfItsTag() { lastOfItsTag = true; }
    // Text runs are passed over; empty when there is none.
    const BaseLabel* getPreviousSiblingTag() const; // no text

    // What a style sheet writes before it, or behind it.
    std::string getWrittenText(bool isEnd) const;

    bool is(LabelRole role) const { return roles & static_cast<uint8_t>(role); }
    void addRole(LabelRole role) { roles |= static_cast<uint8_t>(role); }

    void setStyle(CSSStyle* style) { computedStyle = style; }
    void setAlternateStyle(CSSStyle* style) { alternateStyle = style; }
    // A text run answers its parent's style. Null only while its document is read.
    CSSStyle* getComputedStyle() const {
        const BaseLabel* tag = this;
        while (tag->kind == TagKind::LabelText && tag->parent)
            tag = tag->parent;
        return tag->computedStyle == tag->alternateStyle ? tag->computedStyle : tag->chooseStyle();
    }

    // Whether the name occurs anywhere in the class texts of the label and its ancestors. One bit test.
    bool hasClass(LabelClass known) const;

    BlockType getBlockType() const;
    bool isSpecialBlock() const { return getBlockType() != BlockType::Inline; }
    // A letter beside the first lines of its text, as high as they are together.
    bool isDropCap() const { return dropCap || (kind == TagKind::Span && hasClass(LabelClass::DropCaps)); }
    void markDropCap() { dropCap = true; }
    // A drawing among words, such as a sign or a formula. Others are blocks.
    bool standsInText() const { return inText; }
    // Then it may be a sign with words of its own.
    bool isSignInText() const { return inText && hasOwnWords; }
    void markInText(bool withWords) {
        inText = true;
        hasOwnWords = withWords;
    }
    int getBleedFlags() const;
    bool isTableActive() const { return hasClass(LabelClass::TableActive); }
    bool isOutOfFlow() const;
    // Takes no part in the layout. Its elements stay, for the sake of stored places and of notes.
    bool isHidden() const;
    bool isInsideHidden() const; // or hidden itself
    // Its place stays empty, but for what in it is visible again.
    bool isInvisible() const;
    // The start behind hidden children.
    int getShownStartIndex() const;
    // A printed page's number or another mark, of which the style gives only the side. It stays in its line:
    // no margin is wide enough for it. So does a block whose style gives no place at all.
    bool isMarkInText(const CSSStyle& style) const;
    bool isLastChildEmpty() const;
    bool hasBackgroundOrBorder() const;
    bool standsOnPicture() const;

    // Whether curly quotes count as Western here: until the text holds a Chinese character.
    bool hasWesternQuotes() const { return westernQuotes; }
    void clearWesternQuotes() { westernQuotes = false; }
    // Dashes and ellipses count too where there are Latin letters; a line of nothing else is Chinese.
    void noteLatinLetters() { latinLetters = true; }
    int getWesternClasses() const; // the CharacterClasses that take the Western font here

    // A block whose style puts it among the words around it, unless it will hold other blocks.
    void joinLine();
    // By its tag, or by its style: many verses are spans.
    bool isShownAsBlock() const;
    // Words that stand in their line like one large letter, such as a button.
    bool isInlineBox() const;
    bool isBlockContainer() const { return blockFlag; }
    // The label and its ancestors become block containers.
    void markBlockUpwards(bool block);

    // Sides: 0 left, 1 top, 2 right, 3 bottom.
    bool isEdgeCollapsible(int side) const;
    // Adds the side to the running edge offset; true when its margin merged with the running one.
    bool collapseMargin(int side, float& edgeOffset, float& margin, bool collapse, float base) const;

private:
    CSSStyle* chooseStyle() const;
    uint32_t findKnownClasses() const;

    TagKind kind;
    bool westernQuotes = true;
    bool latinLetters = false;
    bool blockFlag;
    uint8_t roles = 0; // the bits of each LabelRole
    // One bit for each LabelClass and the highest one, once they are known. Any thread may find them out.
    mutable std::atomic<uint32_t> knownClasses = 0;
    int startIndex;
    int endIndex = -1;
    int childIndex = -1;
    mutable int childNumber : 30 = 0; // once it is known
    bool lastChild : 1 = false;
    bool lastOfItsTag : 1 = false;
    bool dropCap : 1 = false;
    bool inText : 1 = false;
    bool hasOwnWords : 1 = false;
    SharedAttributes attributes; // never null
    BaseLabel* parent = nullptr;
    std::vector<BaseLabel*> children;
    CSSStyle* computedStyle = nullptr;
    CSSStyle* alternateStyle = nullptr;
};

// Two margins that meet.
float collapseMargins(float a, float b);

// Or pictures, or anything else.
inline bool holdsText(const BaseLabel& label) { return label.getEndIndex() >= label.getStartIndex(); }

// The label itself or the nearest one around it of which that holds; null when there is none.
template <class Label, class Test>
Label* findOutwards(Label* label, Test holds) {
    while (label && !std::invoke(holds, *label))
        label = label->getParent();
    return label;
}

// How many of the labels around it are such ones.
template <class Test>
int countAround(const BaseLabel& label, Test holds) {
    int count = 0;
    for (const BaseLabel* outer = label.getParent(); outer; outer = outer->getParent())
        count += std::invoke(holds, *outer);
    return count;
}

}
