#pragma once

#include "engine/base/Geometry.h"

#include <cstdint>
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

// The smallest thing that the layout places: one character, picture, rule, line break or control.
// A document is a flat list of elements in reading order; stored reading positions, page ranges and anchors
// are indexes into that list.
class BaseElement {
public:
    virtual ~BaseElement() = default;
    BaseElement& operator=(const BaseElement&) = delete;

    ElementType getType() const { return type; }
    bool isText() const { return type == ElementType::Text; }

    float getX() const { return x; }
    void setX(float value) { x = value; }
    float getY() const { return y; }
    void setY(float value) { y = value; }
    float getEndX() const { return endX; }
    void setEndX(float value) { endX = value; }
    // The bottom edge; y itself for what has no box of its own (text and line breaks).
    virtual float getEndY() const { return y; }
    virtual void setEndY(float) {}
    void offset(float dx, float dy);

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

    // Western characters are broken by word, all others one by one.
    bool isWestern() const;
    virtual bool isSame(const BaseElement& other) const { return type == other.type; }
    bool isInRubyText() const;

    // Moves the element by the offsets of a relatively positioned label around it; false when there is none.
    virtual bool applyRelativePosition(const Rect& container, bool horizontal, bool vertical);
    // How much the element counts as text; pictures count by their area times the factor.
    virtual int getWeight(float imageFactor);

    // The enclosing boxes of a quiz: a label of class "TagBoxP" whose span of class "AnsTag" is the answer.
    BaseLabel* findTagBoxLabel() const;
    bool isInAnswerBox() const;
    // The box, when its answer ends before the given element.
    BaseLabel* findAnswerBox(int limit) const;

protected:
    explicit BaseElement(ElementType type, char32_t character = 0) : type(type), character(character) {}
    // A copy stands at the same place and belongs to no label yet.
    BaseElement(const BaseElement& other)
        : x(other.x),
          y(other.y),
          endX(other.endX),
          type(other.type),
          character(other.character),
          spaceBefore(other.spaceBefore) {}

    // The bottom edge of a box stays.
    void moveBy(const CSSStyle& style, const Rect& container, bool horizontal, bool vertical);

private:
    friend class TextElement;

    BaseLabel* label = nullptr;
    float x = 0;
    float y = 0;
    float endX = 0;
    // Packed with the type, so that a text element takes 32 bytes.
    ElementType type : 8;
    uint32_t character : 23;
    uint32_t spaceBefore : 1 = false;
};

using ElementList = std::vector<BaseElement*>;

// Null when there is no such element.
inline BaseElement* getElementAt(const ElementList& elements, int index) {
    return index >= 0 && index < std::ssize(elements) ? elements[index] : nullptr;
}

// An element with a bottom edge of its own.
class BoxElement : public BaseElement {
public:
    float getEndY() const override { return endY; }
    void setEndY(float value) override { endY = value; }

protected:
    using BaseElement::BaseElement;
    BoxElement(const BoxElement&) = default;

    // For pictures and videos: the offsets of their own label, however it is positioned.
    bool applyStyledPosition(const Rect& container, bool horizontal, bool vertical);

private:
    float endY = 0;
};

// A horizontal rule.
class HrElement : public BoxElement {
public:
    HrElement() : BoxElement(ElementType::Hr) {}
};

// A line break.
class BrElement : public BaseElement {
public:
    explicit BrElement(bool blankLine = false) : BaseElement(ElementType::Br), blankLine(blankLine) {}

    // Whether it stands for two line ends, and so for an empty line as well.
    bool hasBlankLine() const { return blankLine; }

private:
    bool blankLine;
};

}
