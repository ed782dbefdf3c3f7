#pragma once

#include "engine/layout/PageFlow.h"
#include "engine/model/BaseLabel.h"

#include <atomic>
#include <memory>
#include <optional>

namespace engine {

inline bool holdsText(const BaseLabel& label) { return label.getEndIndex() >= label.getStartIndex(); }

class BreakRules;

// Sets a run of inline elements inside a float or a gallery.
class RunLayout {
public:
    virtual void layoutRun(int first, int last) = 0;

protected:
    ~RunLayout() = default;
};

// Turns a reader's tree of labels into pages.
// It walks the labels in document order, and leaves each kind of block to a class of its own.
class CBlockLayout {
public:
    // Appends to the reader's pages. A quick layout tells where pages end, but isn't fit for drawing.
    // Without fonts of its own it measures with the renderer's.
    CBlockLayout(BoxStack& boxes, BaseReader& reader, bool quick,
                 std::shared_ptr<FontSource> fonts = nullptr);
    // A layout inside another, into the given pages: a cell, a screen block, a positioned box.
    CBlockLayout(BoxStack& boxes, CBlockLayout& outer, PageList& pages);
    ~CBlockLayout();

    void layoutLabel(BaseLabel* label);
    // Closes the pages that are still open.
    void finishLayout() { flow.pages.finish(); }

    // From any thread; the layout ends at the next label.
    void cancel() { canceled->store(true, std::memory_order_relaxed); }
    bool isCanceled() const { return canceled->load(std::memory_order_relaxed); }

    // For the classes that lay out one kind of block.
    void layoutChildren(BaseLabel& label, bool closing);
    // Inline text waits until the run is flushed.
    void layoutChild(BaseLabel& label, BaseLabel& child);
    void closeBlock(BaseLabel& label);
    void flushRun(BaseLabel& label);
    void interruptRun(BaseLabel& label);
    void layoutInlineRange(int first, int last);
    void writeLabelBox(const BaseLabel& label);
    BlockType getBlockType(const BaseLabel& label) const;

    PageFlow flow;
    std::unique_ptr<BreakRules> breaks;
    RunLayout* runs = nullptr; // of the float or the gallery around
    ElementRange run;          // inline elements that wait to be laid out
    int lastBeforeHidden = -1; // the run's last element, when something hidden stands behind it
    int dropCapLines = 0;
    int listDepth = -1;
    bool isInScreenBlock = false;
    bool isPositionedBox = false;

private:
    void layoutByType(BaseLabel& label);
    void layoutBlockChild(BaseLabel& label, BaseLabel& child);
    void decideIndent(const BaseLabel& label);
    bool startsWithBlanks(int first, int last) const;

    BaseReader& reader;
    std::shared_ptr<std::atomic<bool>> canceled;
    std::optional<OpenLine> interruptedLine;
};

}
