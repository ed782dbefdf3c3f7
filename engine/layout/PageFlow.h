#pragma once

#include "engine/layout/BlockEdges.h"
#include "engine/layout/BoxStack.h"
#include "engine/layout/CBaseLayout.h"
#include "engine/layout/PageBuilder.h"
#include "engine/model/ListMarker.h"

#include <memory>
#include <utility>
#include <vector>

namespace engine {

// Where the next line or block goes.
struct FlowPlace {
    int page = 0;
    Rect area;
    bool isFullWidth = true;
    float lineTop = 0;
    float pendingMargin = 0; // the bottom margin of the block before, which is part of the area's top
    float lineGap = 0;
    Rect previousLine;
    MarginStatus margin = MarginStatus::PageTop;
};

// The last line so far; the text behind a float in its paragraph goes on in it.
struct OpenLine {
    std::vector<ElementRange> parts; // between floats; a PageLine each
    LineRequest request;
    int page = -1;
    float baseline = 0;
    float gap = 0;
};

// Where a layout is on its way down the pages. A copy of it is a place to go back to.
struct FlowState {
    explicit FlowState(BoxStack free) : boxes(std::move(free)) {}

    // The block whose lines come next.
    struct Block {
        BlockEdges edges;
        bool starts = false;
        bool ends = false;
        bool indents = false;
        bool followsDropCap = false;        // its text isn't indented
        std::shared_ptr<ListMarker> marker; // for the next line to begin with
    };
    // What blocks leave below them.
    struct Spacing {
        bool hasGap = true;       // of the last line
        bool passesMargin = true; // on to the next block, so that the two may collapse
    };

    BoxStack boxes;
    FlowPlace at;
    Block block;
    Spacing below;
    OpenLine lastLine;
    bool overflow = false;
    float dropCapBottom = 0;
    float bottomReserve = 0; // for the borders and paddings of open blocks
    float besideFloat = 0;   // how far the area was lengthened beside a float
    float shareAbove = 0;    // of the next picture, on pages before
};

// Fills pages from the top down. Whatever lays a block out asks it for room, has it set lines there and tells
// it where the block ends.
class PageFlow : public CBaseLayout, private FlowState {
public:
    using FlowState::Block;
    using FlowState::boxes;
    using FlowState::Spacing;

    PageFlow(BoxStack boxes, LayoutJob& job, const BaseLabel& root, PageList& pages,
             std::shared_ptr<LabelBoxes> labelBoxes, bool isPaged);

    // Room.
    const FlowPlace& place() const { return at; }
    bool isAtPageTop() const;
    void takeNextArea();
    void takeFullWidth(); // below floats
    void extendBesideFloat();
    void breakPage();
    void forceBreak();  // also when nothing was placed on this page
    void occupyStrip(); // a page that begins with a forced break doesn't count as empty for the next one
    void occupy(const Rect& rect);
    bool isBehindBreak(); // a box and the first one in it may both ask for a new page
    float findNextTop();  // of what the block that begins will hold
    void moveTo(float y) { at.lineTop = y; }
    void returnTo(int page) { at.page = page; }
    void takeArea(const FreeArea& area);

    // The block whose lines come next.
    void updateEdges(const BaseLabel& label);
    void goOnBehind(const BaseLabel& child) { block.edges.goOnBehind(child); }
    const Block& currentBlock() const { return block; }
    void goOn(const Block& interrupted) { block = interrupted; }
    void setBlock(bool starts, bool ends) { block.starts = starts, block.ends = ends; }
    void beginBlock(bool ends = true) { setBlock(true, ends); }
    void beginBlock(const BlockEdges& own);
    void endBlock() { setBlock(false, false); }
    void addBottomEdge(const BaseLabel& label);
    void endBelowFloats(const BaseLabel& label); // that came up in it
    void setPendingMargin(float margin) { at.pendingMargin = margin; }
    void indent(bool next) { block.indents = next; }
    void noteDropCap() { block.followsDropCap = true; }
    bool takeDropCap() { return std::exchange(block.followsDropCap, false); }
    void beginWith(std::shared_ptr<ListMarker> marker) { block.marker = std::move(marker); }
    // These answer what held before.
    Spacing spaceBlocks(Spacing spacing) { return std::exchange(below, spacing); }

    // Lines.
    void beginLines();
    // Answers the next element, which is the same while a picture goes on over pages.
    int setLines(int first, int last, bool partsPictures = false);
    bool isInsidePicture() const { return shareAbove > 0; }
    bool hasMore() const { return overflow; } // for the next area
    void endLinesAt(float y);
    void addLine(int first, const LaidLine& line, std::shared_ptr<ListMarker> marker = nullptr);
    // Lines have moved here, and the next ones follow below.
    void goOnBelow(const PageLine& line, float baseline);
    // The text beside a drop cap ends no higher.
    void keepTextBeside(float bottom) { dropCapBottom = bottom; }
    // The text behind a float goes on in its paragraph's line.
    const OpenLine& openLine() const { return lastLine; }
    int continueLine(OpenLine open, int first, int last);
    // For a float beside a line: the line's room is free until the line is set again in what the float
    // leaves. False when that is too little.
    void releaseLine(const OpenLine& line);
    bool setBesideFloat(OpenLine& line, const FlowPlace& before);

    // For what is laid out again where it fits better. Going back takes away all that was laid out since.
    struct Snapshot : FlowState {
        PageBuilder::Snapshot pages;
    };
    Snapshot snapshot() const { return {*this, pages.snapshot(at.page)}; }
    void goBack(const Snapshot& to);
    // What is laid out while it lives can be taken back, however many pages it takes.
    class Trial {
    public:
        explicit Trial(PageFlow& flow)
            : start(flow.snapshot()), flow(flow), outerKeeps(flow.pages.keepOpen(true)) {}
        ~Trial() { flow.pages.keepOpen(outerKeeps); }
        Trial(const Trial&) = delete;
        Trial& operator=(const Trial&) = delete;

        void takeBack() { flow.goBack(start); }

        const Snapshot start;

    private:
        PageFlow& flow;
        const bool outerKeeps;
    };
    // For what shares its place with something else.
    const FlowState& state() const { return *this; }
    void goOnFrom(const FlowState& place) { static_cast<FlowState&>(*this) = place; }
    // Nothing stood on the page then: the next one has no more room.
    bool beginsPage(const Snapshot& then) const;

    const BaseLabel& root; // the edges of what is around it are no concern of this layout
    const Rect content;
    PageBuilder pages;

private:
    float findEndOfCoveredWords();
    float lowestStart() const;
    void closeLines();
    bool isPulledUp() const { return block.edges.top.collapsedMargin < 0 || at.pendingMargin < 0; }
    const BaseElement* findShown(int first, int last) const;
    bool runsIntoWordsAbove(const LaidLine& line, int first) const;
    bool isEmptyBeginning(int first, int last, const LaidLine& line) const;
    Rect findLineAbove() const;
    LaidLine setLine(int first, int last, LineRequest& request);
    const CSSStyle* findBreakStyle(int elementIndex) const;
    void clearFloats(int sides, bool goesOn);
    void addCodeBlock(int elementIndex);
    // With an open line: OpenLine.cpp.
    PageLine* findPart(const ElementRange& part);
    bool lowerLine(OpenLine& open, const LaidLine& line);
    LaidLine joinParts(const OpenLine& open, int first, int last);
    void shareLine(const OpenLine& open, LaidLine& line);
    Rect stripOf(const OpenLine& line) const;

    // The line that found no room, as long as no other one did. That is known also after going back.
    struct Refusal {
        int element = -1;
        int firstPage = 0;
        int times = 0;
    };
    Refusal refusal;
};
}
