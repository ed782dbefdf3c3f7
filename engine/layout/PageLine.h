#pragma once

#include "engine/base/Geometry.h"
#include "engine/layout/PicturePart.h"

#include <cstddef>
#include <cstdint>
#include <memory>
#include <utility>
#include <vector>

namespace engine {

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

// One line of a page: a run of elements, where each of them stands, and the list marker drawn beside it.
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

    // Characters stand on their baseline, which is both top and bottom of their place. All else fills its
    // place.
    Rect getPlace(int element) const;
    void setPlaces(const std::vector<Rect>& places);
    void forgetPlaces();

    const Rect& getRect() const { return rect; }
    void setRect(const Rect& value) { rect = value; }
    // The rectangle for decorations and selections, with the hyphen, but not with the frames of boxes.
    Rect getTextRect() const;
    void setBoxRoom(BoxRoom room) { boxRoom = room; }

    ListMarker* getListMarker() const { return listMarker.get(); }
    void setListMarker(std::shared_ptr<ListMarker> marker);

    bool isHyphenated() const { return hyphenated; }
    void setHyphenated(bool value) { hyphenated = value; }
    void setHyphenWidth(float width) { hyphenWidth = width; }

    LineKind getKind() const { return kind; }
    void setKind(LineKind value) { kind = value; }
    LineEnd getEndReason() const { return endReason; }
    void setEndReason(LineEnd reason) { endReason = reason; }

    // Of a picture that goes on over pages; its place is that of the part.
    const PicturePart& getPicturePart() const { return picturePart; }
    void setPicturePart(const PicturePart& part) { picturePart = part; }

    // How much larger its letters are than their style has them.
    float getScale() const { return scale; }
    void setScale(float value) { scale = value; }
    // As words that stand in a drawing; they have its colours.
    bool isInDrawing() const { return inDrawing; }
    void setInDrawing(bool value) { inDrawing = value; }
    // Null for upright letters. It doesn't move them.
    const TransformMatrix* getTurn() const { return turn.get(); }
    void setTurn(const TransformMatrix& matrix) { turn = std::make_unique<TransformMatrix>(matrix); }

    // The page tree's node of the nearest block label of the last element; set when the page is closed.
    PageNode* getBlockNode() const { return blockNode; }
    void setBlockNode(PageNode* node) { blockNode = node; }

    // Moves the line with its elements and its marker.
    void offset(float dx, float dy);
    // Scales it with all that it holds. The matrix turns nothing.
    void zoom(const TransformMatrix& matrix);

private:
    int startElementIndex = 0;
    int endElementIndex = 0;
    Rect rect;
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
    PicturePart picturePart;
    std::unique_ptr<TransformMatrix> turn;
    LineKind kind = LineKind::Plain;
    bool hyphenated = false;
    bool inDrawing = false;
    LineEnd endReason = LineEnd::LastOfRun;
    PageNode* blockNode = nullptr;
    float hyphenWidth = 0;
    float scale = 1;
    BoxRoom boxRoom;
};

}
