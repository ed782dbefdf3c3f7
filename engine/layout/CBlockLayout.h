#pragma once

#include "engine/layout/PageFlow.h"
#include "engine/model/BaseLabel.h"

#include <memory>
#include <optional>
#include <utility>
#include <vector>

namespace engine {

class KeepWithNext;
class PageBreaks;

// Sets a run of inline elements inside a float or a gallery.
class RunLayout {
public:
    virtual void layoutRun(int first, int last) = 0;

protected:
    ~RunLayout() = default;
};

// Turns a document's tree of labels into pages.
// It walks the labels in document order, and leaves each kind of block to a class of its own.
class CBlockLayout {
public:
    // Appends to the pages.
    static CBlockLayout ofDocument(BoxStack boxes, LayoutJob& job, PageList& pages);
    // A layout inside another, into pages of its own: a cell, a screen block.
    static CBlockLayout inside(CBlockLayout& outer, BoxStack boxes, PageList& pages);
    // The same of a box that shares its line with others.
    static CBlockLayout ofBoxInLine(const BaseLabel& box, CBlockLayout& outer, BoxStack boxes,
                                    PageList& pages);
    // A positioned box on the other's page, which has no end.
    static CBlockLayout onPageOf(CBlockLayout& outer, BoxStack boxes);
    ~CBlockLayout();

    void layoutLabel(BaseLabel* label);
    // Closes the pages that are still open.
    void finishLayout() { flow.pages.finish(); }

    // The layout ends at the next label.
    bool isCanceled() const { return flow.job.isCanceled.load(std::memory_order_relaxed); }

    // For the classes that lay out one kind of block.
    PageFlow& getFlow() { return flow; }
    const PageFlow& getFlow() const { return flow; }
    PageBreaks& getBreaks() { return *breaks; }
    KeepWithNext& getHeadings() { return *headings; }
    BlockType getBlockType(const BaseLabel& label) const;
    // A page shows one gallery. A cell has no page of its own: its pictures stand below each other.
    void allowGalleries() { mayHoldGallery = true; }
    void layoutLabelAs(BaseLabel& label, BlockType type);
    void openBox(BaseLabel& label);
    void layoutChildren(BaseLabel& label, bool closing);
    void closeBlock(BaseLabel& label);
    // Inline text waits until the run is flushed: then it is set in lines.
    void layoutChild(BaseLabel& label, BaseLabel& child);
    void addToRun(int first, int last);
    void flushRun(BaseLabel& label);
    void layoutInlineRange(int first, int last);
    int findPictureBehindWords(int first, int last) const;
    // Who sets the runs from now on; null for the walk itself. Answers who did before.
    RunLayout* setRuns(RunLayout* layout) { return std::exchange(runs, layout); }
    bool isInFloatOrGallery() const { return runs; }

private:
    // Without an outer layout, that of a whole document.
    CBlockLayout(BoxStack boxes, LayoutJob& job, const BaseLabel& root, PageList& pages,
                 const CBlockLayout* outer, bool isOnItsPage);
    void layoutByType(BaseLabel& label, BlockType type);
    void layoutBlockChild(BaseLabel& label, BaseLabel& child);
    bool leavesLineOpen(const BaseLabel& child) const;
    bool isBlankBesideBlock(const BaseLabel& child) const;
    BaseLabel* findNumberBefore(const BaseLabel& child) const;
    bool layoutBesideLine(BaseLabel& child, OpenLine& line);
    void interruptRun(BaseLabel& label);
    void flushRow(BaseLabel& label);
    void layoutDrawingInText(BaseLabel& label, BaseLabel& drawing);
    void moveWordsToSigns();
    bool startsWithBlanks(int first, int last) const;
    void keepPictureHeight(const BaseLabel& label);
    void keepOnPicture(const BaseLabel& label);
    void writeLabelBox(const BaseLabel& label);

    PageFlow flow;
    const BaseReader& reader;
    bool mayHoldGallery = false;
    std::unique_ptr<PageBreaks> breaks;
    std::unique_ptr<KeepWithNext> headings;
    RunLayout* runs = nullptr;
    ElementRange run;            // inline elements that wait to be laid out
    std::vector<BaseLabel*> row; // boxes that may stand beside each other, and wait as the run does
    int lastBeforeHidden = -1;   // the run's last element, when something hidden stands behind it
    std::optional<OpenLine> interruptedLine;
    struct WordsOnSign {
        int sign, first; // elements
        Point place;     // from the sign's left lower corner
    };
    std::vector<WordsOnSign> wordsOnSigns; // of the paragraph, whose lines may yet be spread
};

}
