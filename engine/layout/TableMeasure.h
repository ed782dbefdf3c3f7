#pragma once

#include "engine/layout/BoxStack.h"
#include "engine/layout/LayoutJob.h"
#include "engine/layout/TableColumns.h"
#include "engine/model/TdLabel.h"

#include <vector>

namespace engine {

// What a cell's border and padding take beyond those of its table.
struct CellInsets {
    CellInsets(const BaseLabel& cell, float width, const CellEdges& table);

    float sides() const {
        return border[SideLeft] + padding[SideLeft] + border[SideRight] + padding[SideRight];
    }

    float border[4] = {};
    float padding[4] = {};
};

// Measures what the columns of a table need for their contents.
class TableMeasure {
public:
    // Tables in tables count as far as the given levels.
    TableMeasure(LayoutJob& job, float roomWidth, int innerLevels = 2)
        : job(job), roomWidth(roomWidth), innerLevels(innerLevels), text(job.fonts) {}

    std::vector<ColumnNeed> measure(const TableLabel& table);
    // Of a cell or another block, without its own edges.
    ColumnNeed measureContents(const BaseLabel& block);

private:
    float airBehind(const BaseLabel& cell, float edges) const;
    ColumnNeed measurePicture(const BaseElement& element, const InlineRun& run);
    ColumnNeed measureInnerTable(const TableLabel& table) const;
    float measureEdgesInside(const BaseLabel& block, const BaseLabel* label) const;

    LayoutJob& job;
    float roomWidth;
    int innerLevels;
    float usualPicture = 0; // the width that any picture should have
    InlineText text;
};

}
