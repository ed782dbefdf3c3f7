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

// What a table's tag puts around the contents of all its cells. Its lengths may count in the page's type
// size.
struct CellEdges {
    CellEdges(const TableLabel& table, float room, float pageEm);

    float around() const { return padding + border; }
    // Two neighbours, but for their own padding.
    float between() const { return spacing + 2 * around(); }

    float border, padding, spacing;
};

// How wide a table's columns are: what their cells ask for, and how they share the room that a page offers.
class TableColumns {
public:
    // The room is that of the table's box. Words stay whole as long as there is enough, and so do short
    // lines.
    TableColumns(const TableLabel& table, const ElementList& elements, float room, float pageEm,
                 std::vector<ColumnNeed> needs = {}, float pictureScale = 1);

    int count() const { return static_cast<int>(columns.size()); }
    float getBorder() const { return border; }
    const CellEdges& getEdges() const { return edges; }
    // For the contents of all cells.
    float getRoom() const { return room; }
    // What a table of many columns needs beyond it.
    float getOverflow() const { return overflow; }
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

    void takeEdges(const TableLabel& table);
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
    CellEdges edges;
    float room;
    float overflow = 0;
    float paddingShare = 1;
    float contentScale = 1;
};

}
