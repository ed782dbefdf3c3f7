#pragma once

#include "engine/layout/BasePage.h"
#include "engine/layout/BlockEdges.h"
#include "engine/layout/BoxStack.h"
#include "engine/layout/CBaseLayout.h"
#include "engine/layout/LabelBox.h"
#include "engine/model/BaseLabel.h"
#include "engine/readers/BaseReader.h"

#include <atomic>
#include <memory>
#include <optional>
#include <vector>

namespace engine {

inline bool holdsText(const BaseLabel& label) { return label.getEndIndex() >= label.getStartIndex(); }

class CGalleryPage;
class CSVGLabel;
class PageDecorator;
class TableLabel;
class TableLayout;

// Turns a reader's tree of labels into pages.
// It walks the labels in document order. Blocks take their room from the box stack; runs of inline elements
// go line by line through the line layout. Whatever does not fit moves on to the next page.
class CBlockLayout : public CBaseLayout {
public:
    // Appends to the reader's pages. A quick layout tells where pages end, but isn't fit for drawing.
    // Without fonts of its own it measures with the renderer's.
    CBlockLayout(BoxStack& boxes, BaseReader& reader, bool quick,
                 std::shared_ptr<FontSource> fonts = nullptr);
    ~CBlockLayout() override;

    void layoutLabel(BaseLabel* label);
    // Closes the pages that are still open.
    void finishLayout();

    // From any thread; the layout ends at the next label.
    void cancel() { canceled->store(true, std::memory_order_relaxed); }
    bool isCanceled() const { return canceled->load(std::memory_order_relaxed); }

private:
    friend class TableLayout;

    enum class Flow { Plain, Float, DropCap, Gallery };
    enum class Keep { Off = -2, Done = -1, Idle = 0, Active = 1, Armed = 2 };

    // A layout inside this one, into the given pages: a cell, a screen block, a positioned box.
    CBlockLayout(BoxStack& boxes, CBlockLayout& outer, PageList& pages);

    // The walk.
    BlockType getBlockType(const BaseLabel& label) const;
    void layoutByType(BaseLabel& label);
    void layoutChildren(BaseLabel& label, bool closing);
    void layoutBlockChild(BaseLabel& label, BaseLabel& child);
    void closeBlock(BaseLabel& label);
    void flushRun(BaseLabel& label);
    void decideIndent(const BaseLabel& label);
    bool startsWithBlanks(int first, int last) const;
    void updateEdges(const BaseLabel& label);
    void writeLabelBox(const BaseLabel& label);

    // Lines.
    void takeArea(const FreeArea& area);
    void takeNextArea();
    void breakToNewPage();
    void occupyStrip();
    void layoutInlineRange(int first, int last);
    void extendBesideFloat();
    void beginBlockLine();
    int layoutLines(int first, int last);
    LaidLine layoutLine(int first, int last, LineRequest& request);
    void addLine(int first, const LaidLine& line);
    void notePageContents(int first, const LaidLine& line);
    bool endsWithPageBreak(int elementIndex) const;
    void addCodeBlock(int elementIndex);
    void closeLineRun();
    void layoutPositioned(BaseLabel& label);

    // Pages.
    BasePage& getPage();
    BasePage& getLinePage();
    void closePages(int end);
    void closePage(BasePage& page);
    int getLineCount() const;
    bool findLine(int elementIndex, int& pageIndex, int& lineIndex) const;
    void removeLinesFrom(int pageIndex, int lineIndex);

    // Page breaks.
    void startBreakRules(BaseLabel& label);
    void endBreakRules(BaseLabel& label);
    void keepWithNext();
    bool mayKeep() const;
    int avoidBreakInside(int first, int last, int next, bool indent);
    void alignInPage(BaseLabel& label, int firstPage);
    void layoutHeading(BaseLabel& label);
    bool headingBreaksPage(const BaseLabel& label) const;
    void layoutSinglePara(BaseLabel& label);
    void layoutWholeRange(BaseLabel& label);

    // Floats, drop caps and lists.
    void layoutFloat(BaseLabel& label);
    bool placeBesideLastLine(BaseLabel& label);
    int continueLineAfterFloat(int first, int last);
    void closeContinuedLine();
    void layoutFloatRange(int first, int last);
    void moveFloat();
    void shrinkFloat(BaseLabel& label);
    void narrowLabelBoxes(const BaseLabel& label, float left, float right);
    void layoutDropCap(BaseLabel& label);
    void setDropCapStyle(BaseLabel& label, const CSSStyle& text);
    float measureDropCap(const BaseLabel& label);
    void layoutList(BaseLabel& label);
    void layoutListItems(BaseLabel& label);
    void layoutListItem(BaseLabel& item, const BaseLabel& list, int number);
    void placeOutsideMarker(const BaseLabel& item, std::unique_ptr<ListMarker> marker);
    std::unique_ptr<ListMarker> makeListMarker(BaseLabel& item, const BaseLabel& list, int number) const;

    // Drawings.
    struct DrawnPen {
        Point place;
        std::vector<float> lefts; // that the drawing names for the next characters; the first one last
    };
    void layoutSvg(BaseLabel& label);
    void layoutDrawnPage(const CSVGLabel& drawing);
    void placeDrawnWords(const BaseLabel& label, Point origin, DrawnPen& pen);
    void placeDrawnRun(const BaseLabel& words, DrawnPen& pen);

    // Galleries and blocks with a page of their own.
    void layoutGallery(BaseLabel& label);
    bool layoutGalleryChildren(BaseLabel& label, float indicatorHeight, Rect& rect);
    void addGalleryPicture(int elementIndex, const Rect& rect);
    float fitGalleryPictures(BasePage& page);
    void layoutScreenBlock(BaseLabel& label);
    void layoutSubscreenBlock(BaseLabel& label);
    void attachPage(BasePage& source, float dy);

    BoxStack& boxes;
    PageList& pages;
    const Rect content;
    const bool quick;
    std::shared_ptr<std::atomic<bool>> canceled;
    std::unique_ptr<LabelBoxes> ownLabelBoxes;
    LabelBoxes& labelBoxes;
    std::unique_ptr<PageDecorator> decorator;

    // Where the next line or block goes.
    int pageIndex = 0;
    Rect area;
    bool isFullWidth = true;
    float lineTop = 0;
    float pendingMargin = 0; // the bottom margin of the block before, which is part of the area's top
    float lineGap = 0;
    float bottomReserve = 0; // for the borders and paddings of open blocks
    float besideFloat = 0;   // how far the area was lengthened beside a float
    float dropCapBottom = 0;
    Rect previousLine;
    float previousBaseline = 0;
    MarginStatus margin = MarginStatus::PageTop;

    BlockEdges edges;
    Flow flow = Flow::Plain;
    bool overflow = false;
    bool startsBlock = false;
    bool endsBlock = false;
    bool indentNext = false;
    int dropCapLines = 0;
    ElementRange run;                          // inline elements that wait to be laid out
    std::unique_ptr<ListMarker> pendingMarker; // for the next line to begin with
    std::unique_ptr<ListMarker> attachToLine;  // laid out with the line that is being added
    CGalleryPage* gallerySlide = nullptr;      // of the gallery child being laid out
    // The line that found no room, as long as no other one did.
    struct Refusal {
        int element = -1;
        int firstPage = 0;
        int times = 0;
    };
    Refusal refusal;

    int listDepth = -1;

    bool avoidsBreak = false;
    bool listAvoidsBreak = false;
    Keep keep = Keep::Idle;
    BaseLabel* keptLabel = nullptr;
    BaseLabel* keptPartner = nullptr;

    // The last line so far; the text behind a float in its paragraph goes on in it.
    struct OpenLine {
        ElementList elements; // of the parts before the last one
        LineRequest request;
        int page = -1;
        int first = 0; // of its last part
        int next = 0;
        float baseline = 0;
        float gap = 0;
    };
    OpenLine lastLine;
    std::optional<OpenLine> interruptedLine;

    // The innermost float.
    struct FloatState {
        Rect start;
        int page = 0; // where its first line is
        int firstLine = 0;
        float firstLineOffset = 0;
        bool hasLines = false;
        bool moved = false;
    };
    FloatState floating;
    bool isFloating = false; // the label being laid out
    bool isInScreenBlock = false;
    bool isPositionedBox = false;
};

}
