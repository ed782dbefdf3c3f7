#pragma once

#include "engine/layout/BlockPart.h"

namespace engine {

// A float or a picture that needs the full width: it moves as a whole, once, when it begins too far down.
class FloatLayout : public LabelLayout, public RunLayout {
public:
    using LabelLayout::LabelLayout;
    void layout();
    // A table in a float without a width takes no more room than it needs, and a narrow float has room for
    // its longest word. Before anything is laid out.
    void fitToContents();
    // Words beside a number or a picture would touch it, where the book says nothing of their distance.
    void keepTextOff();

private:
    void place();
    void layoutRun(int first, int last) override;
    bool isLongerThanPage() const;
    void noteTop();
    void moveFloat();
    void shrinkFloat();
    Rect measureFramed(const PageLine& line) const;
    void narrowLabelBoxes(const BaseLabel& box, float left, float right, float dx);

    Rect start;
    int page = 0; // where its first line is
    int firstLine = 0;
    float top = 0;
    float topFrames = 0; // of the blocks that begin there
    bool hasLines = false;
    bool moved = false;
};

}
