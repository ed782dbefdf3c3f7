#pragma once

#include "engine/model/QuoteMarks.h"

#include <cstddef>
#include <cstdint>
#include <iterator>
#include <vector>

namespace engine {

class BaseLabel;
class CSSStyle;

// The codes reach callers outside the engine and stay as they are.
enum class ElementType : uint8_t {
    None = 0,
    Text = 1,
    Image = 2,
    Hr = 3,
    Br = 4,
    Video = 5,
    TextInput = 6,
    RadioInput = 7,
    CheckBoxInput = 8,
    ButtonInput = 9,
    SubmitInput = 10,
    SVG = 11,
};

// The smallest thing that a layout places: one character, picture, rule, line break or control.
// A document is a flat list of elements in reading order; stored reading positions, page ranges and anchors
// are indexes into that list. Where an element stands is told by the line that holds it.
class BaseElement {
public:
    BaseElement& operator=(const BaseElement&) = delete;

    ElementType getType() const { return type; }
    bool isText() const { return type == ElementType::Text; }

    // The label as stored; for text it is mostly the run's own label (TagKind::LabelText).
    BaseLabel* getLabel() const { return label; }
    void setLabel(BaseLabel* owner) { label = owner; }
    // The label of the tag that the element stands in; null without a label.
    BaseLabel* getTagLabel() const;
    // The innermost block around it. Drop caps and what floats beside a text belong to the text's.
    const BaseLabel* getBlock() const;

    // White space stood before it that has no element: stored places count on that. It shows, breaks and
    // reads as a space all the same.
    bool followsSpace() const { return spaceBefore; }
    void setFollowsSpace(bool follows) { spaceBefore = follows; }
    // The book allows a line to end before it, as "<wbr>" does in long words and addresses.
    bool mayStartLine() const { return breakBefore; }
    void allowBreakBefore() { breakBefore = true; }
    // Of the spaces that stand for a tab, each but the first, which has all its room.
    bool isRestOfTab() const { return restOfTab; }
    void markRestOfTab() { restOfTab = true; }

    // Whether any of these hold, or quotation marks stand beside it: it does for few.
    bool isMarked() const { return spaceBefore || breakBefore || restOfTab || !quotes.isEmpty(); }

    const QuoteMarks& getQuotes() const { return quotes; }
    QuoteMarks& getQuotes() { return quotes; }
    // Such marks, what a style sheet writes there, and the signs of a formula, from left to right. They look
    // as the text of their label does.
    struct Mark {
        char32_t character;
        BaseLabel* label;
        bool isWestern() const;
    };
    std::vector<Mark> getMarksBefore() const;
    std::vector<Mark> getMarksAfter() const;

    // Western characters are broken by word, all others one by one.
    bool isWestern() const;
    bool isSame(const BaseElement& other) const;
    bool isInRubyText() const;
    // How much the element counts as text; pictures count by their area times the factor.
    int getWeight(float imageFactor) const;

    // The enclosing boxes of a quiz: a label of class "TagBoxP" whose span of class "AnsTag" is the answer.
    BaseLabel* findTagBoxLabel() const;
    bool isInAnswerBox() const;
    // The box, when its answer ends before the given element.
    BaseLabel* findAnswerBox(int limit) const;

protected:
    explicit BaseElement(ElementType type, char32_t character = 0) : type(type), character(character) {}
    // A copy belongs to no label yet.
    BaseElement(const BaseElement& other)
        : type(other.type),
          character(other.character),
          spaceBefore(other.spaceBefore),
          breakBefore(other.breakBefore),
          restOfTab(other.restOfTab),
          quotes(other.quotes) {}
    ~BaseElement() = default;

private:
    std::u32string findWritten(bool isEnd) const;

    friend class TextElement;

    BaseLabel* label = nullptr;
    // Packed, and without any virtual function: documents have hundreds of thousands of characters.
    ElementType type : 8;
    uint32_t character : 21;
    uint32_t spaceBefore : 1 = false;
    uint32_t breakBefore : 1 = false;
    uint32_t restOfTab : 1 = false;
    QuoteMarks quotes; // beside it
};

using ElementList = std::vector<BaseElement*>;

// Null when there is no such element.
inline BaseElement* getElementAt(const ElementList& elements, int index) {
    return index >= 0 && index < std::ssize(elements) ? elements[static_cast<size_t>(index)] : nullptr;
}

// Any element but a character.
class ObjectElement : public BaseElement {
public:
    virtual ~ObjectElement() = default;

protected:
    friend class BaseElement;

    using BaseElement::BaseElement;
    ObjectElement(const ObjectElement&) = default;

    // For one of the same type.
    virtual bool isSameObject(const ObjectElement&) const { return true; }
    virtual int weigh(float) const { return 1; }
};

// A horizontal rule.
class HrElement : public ObjectElement {
public:
    HrElement() : ObjectElement(ElementType::Hr) {}
};

// A line break.
class BrElement : public ObjectElement {
public:
    explicit BrElement(bool blankLine = false) : ObjectElement(ElementType::Br), blankLine(blankLine) {}

    // Whether it stands for two line ends, and so for an empty line as well.
    bool hasBlankLine() const { return blankLine; }

private:
    bool blankLine;
};

}
