#pragma once

#include "engine/base/Geometry.h"

#include <memory>
#include <optional>
#include <vector>

namespace engine {

class BaseElement;
class BaseLabel;
class ListMarker;
struct PageNode;

// Why a line ended where it did.
enum class LineEnd { LastOfRun = 0, Broken = 1, Squeezed = 2 };

// One line of a page: a run of elements, the place it takes and the list marker drawn beside it.
class PageLine {
public:
    PageLine();
    ~PageLine();
    PageLine(PageLine&&) noexcept;
    PageLine& operator=(PageLine&&) noexcept;

    int getStartElementIndex() const { return startElementIndex; }
    void setStartElementIndex(int index) { startElementIndex = index; }
    // One less than the start for a line that holds only a list marker.
    int getEndElementIndex() const { return endElementIndex; }
    void setEndElementIndex(int index) { endElementIndex = index; }

    const Rect& getRect() const { return rect; }
    void setRect(const Rect& value) { rect = value; }
    // The rectangle for decorations and selections: a hyphenated line reaches to the edge of its area.
    Rect getTextRect() const;

    ListMarker* getListMarker() const { return listMarker.get(); }
    void setListMarker(std::unique_ptr<ListMarker> marker);

    bool isHyphenated() const { return hyphenated; }
    void setHyphenated(bool value) { hyphenated = value; }
    void setHyphenRight(float right) { hyphenRight = right; }

    LineEnd getEndReason() const { return endReason; }
    void setEndReason(LineEnd reason) { endReason = reason; }

    // The page tree's node of the nearest block label of the last element; set when the page is closed.
    PageNode* getBlockNode() const { return blockNode; }
    void setBlockNode(PageNode* node) { blockNode = node; }
    // The labels of the line's elements, each once, in order; filled when the page is closed.
    const std::vector<BaseLabel*>& getLabelList() const { return labels; }
    void setLabelList(std::vector<BaseLabel*> list) { labels = std::move(list); }

    // Moves the line with its elements and its marker.
    void offset(const std::vector<BaseElement*>& elements, float dx, float dy);
    // From the line's place in the layout to where the last drawing showed it; none before the first one.
    const std::optional<TransformMatrix>& getTransform() const { return transform; }
    void setTransform(const TransformMatrix& matrix) { transform = matrix; }

private:
    int startElementIndex = 0;
    int endElementIndex = 0;
    Rect rect;
    std::unique_ptr<ListMarker> listMarker;
    LineEnd endReason = LineEnd::LastOfRun;
    bool hyphenated = false;
    PageNode* blockNode = nullptr;
    std::optional<TransformMatrix> transform;
    float hyphenRight = 0;
    std::vector<BaseLabel*> labels;
};

}
