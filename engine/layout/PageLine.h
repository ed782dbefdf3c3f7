#pragma once

#include "engine/base/Geometry.h"
#include "engine/layout/PicturePart.h"

#include <cstddef>
#include <cstdint>
#include <memory>
#include <utility>
#include <vector>

namespace engine {

struct LaidLine;
class ListMarker;
struct PageNode;

// Why a line ended where it did.
enum class LineEnd { LastOfRun = 0, Broken = 1, Squeezed = 2 };

// What a line holds besides plain text.
enum class LineKind : uint8_t {
    Plain = 0,
    Image = 1, // one image alone
    FullScreenImage = 2,
    Cover = 3,
    AcrossPageImage = 4,
    Audio = 5,
    Video = 6,
    Code = 7,
    AnimatedImage = 9,
    Answer = 10,
};

// What boxes in a line take above and below its letters.
struct BoxRoom {
    float above = 0;
    float below = 0;
};

// What the layout says of a line and its page keeps.
struct LineLooks {
    Rect rect;
    BoxRoom boxRoom;
    PicturePart picturePart;
    LineKind kind = LineKind::Plain;
    LineEnd end = LineEnd::LastOfRun;
    bool hyphenated = false;
    float hyphenWidth = 0;
    float scale = 1; // how much larger its letters are than their style has them
    bool inDrawing = false;
    bool hasTurned = false; // words that run from right to left
};

// One line of a page: a run of elements, where each of them stands, and the list marker drawn beside it.
class PageLine : private LineLooks {
public:
    // With what was laid out from its first element on.
    void fill(int first, const LaidLine& laid, std::shared_ptr<ListMarker> marker);

    int getStartElementIndex() const { return startElementIndex; }
    // One less than the start for a line that holds only a list marker.
    int getEndElementIndex() const { return endElementIndex; }

    // Characters stand on their baseline, which is both top and bottom of their place. All else fills its
    // place.
    Rect getPlace(int element) const;
    void setPlaces(const std::vector<Rect>& places);
    void forgetPlaces();

    const Rect& getRect() const { return rect; }
    void setRect(const Rect& value) { rect = value; }
    // The rectangle for decorations and selections, with the hyphen, but not with the frames of boxes.
    Rect getTextRect() const;

    ListMarker* getListMarker() const { return listMarker.get(); }
    void setListMarker(std::shared_ptr<ListMarker> marker) { listMarker = std::move(marker); }

    bool isHyphenated() const { return hyphenated; }

    LineKind getKind() const { return kind; }
    LineEnd getEndReason() const { return end; }
    void setEndReason(LineEnd reason) { end = reason; }

    // Of a picture that goes on over pages; its place is that of the part.
    const PicturePart& getPicturePart() const { return picturePart; }

    float getScale() const { return scale; }
    // As words that stand in a drawing; they have its colours.
    bool isInDrawing() const { return inDrawing; }
    bool holdsRightToLeft() const { return hasTurned; }
    // Whether the elements from one to a later one do.
    bool runsLeft(int from, int to) const { return hasTurned && getPlace(to).left < getPlace(from).left; }
    // Null for upright letters. It doesn't move them.
    const TransformMatrix* getTurn() const { return turn.get(); }

    // The page tree's node of the nearest block label of the last element; set when the page is described.
    PageNode* getBlockNode() const { return blockNode; }
    void setBlockNode(PageNode* node) { blockNode = node; }

    // Moves the line with its elements and its marker.
    void offset(float dx, float dy);
    // Scales it with all that it holds. The matrix turns nothing.
    void zoom(const TransformMatrix& matrix);

private:
    int startElementIndex = 0;
    int endElementIndex = 0;
    // The places of the elements, in their order. Most neighbours stand equally high: that is noted for the
    // first.
    struct Sides {
        float left;
        float right;
    };
    struct Height {
        size_t first;
        float top;
        float bottom;
    };
    std::vector<Sides> sides;
    std::vector<Height> heights;
    std::shared_ptr<ListMarker> listMarker;
    std::unique_ptr<TransformMatrix> turn;
    PageNode* blockNode = nullptr;
};

}
