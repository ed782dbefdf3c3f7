#pragma once

#include "engine/model/BaseElement.h"
#include "engine/model/TableLabel.h"

#include <algorithm>
#include <vector>

namespace engine {

class CSSStyle;
class TdLabel;

// What the contents of a column take at most.
struct ColumnNeed {
    float word = 0;    // the widest piece that isn't parted
    float line = 0;    // the longest line, were none broken
    float padding = 0; // of the cells' own
};

// How wide a table's columns are: what their cells ask for, and how they share the room that a page offers.
class TableColumns {
public:
    // The base is the width of the box around the table. Lengths of its tag may count in the page's type
    // size. Words stay whole as long as there is room, and so do short lines.
    TableColumns(const TableLabel& table, const ElementList& elements, float base, float pageEm,
                 std::vector<ColumnNeed> needs = {}, float pictureScale = 1);

    static float getCellBorder(const TableLabel& table) { return table.getBorder().value != 0 ? 1.0f : 0.0f; }

    int count() const { return static_cast<int>(columns.size()); }
    float getBorder() const { return border; }
    float getCellBorder() const { return cellBorder; }
    float getPadding() const { return padding; }
    float getSpacing() const { return spacing; }
    // For the contents of all cells.
    float getRoom() const { return room; }
    // What a table of many columns needs beyond it.
    float getOverflow() const { return overflow; }
    // What stands between the contents of two neighbouring cells, but for their own padding.
    float getCellEdges() const { return spacing + 2 * (padding + cellBorder); }
    // How much of their own padding at the sides the cells of a crowded table keep.
    float getPaddingShare() const { return paddingShare; }
    // Where the words have no room even so, all that the cells hold is that much smaller.
    float getContentScale() const { return contentScale; }

    CSSLength getWidth(int column) const { return columns[column].width; }
    // Without the cell's edges, but with those that it spans.
    float getContentWidth(const TdLabel& cell) const;
    // Of the contents of a row's cell that begins in the column.
    float getOffset(int column, const BaseLabel& row) const;

private:
    struct Column : TableLabel::Column {
        explicit Column(const TableLabel::Column& column) : TableLabel::Column(column) {}

        CSSLength width;
    };

    void findRoom(const TableLabel& table, const CSSStyle& style, float base);
    void shareRoom();
    void fitToRoom();
    void shareBetweenTwo();
    void shareAmongMany();
    void applyMinimumShare();
    float getNaturalWidth(const Column& column) const;
    std::vector<float> findLeastWidths();
    void widenTo(const std::vector<float>& least);
    void narrowPictures();

    const ElementList& elements;
    std::vector<Column> columns;
    std::vector<ColumnNeed> needs; // one for each column, or none
    float pictureScale;
    float em = 0;
    float border = 0;
    float cellBorder;
    float padding;
    float spacing;
    float room = 0;
    float overflow = 0;
    float paddingShare = 1;
    float contentScale = 1;
};

}
