#pragma once

#include "engine/model/BaseElement.h"
#include "engine/model/TableLabel.h"

#include <algorithm>
#include <vector>

namespace engine {

class CSSStyle;
class TdLabel;

// How wide a table's columns are: what their cells ask for, and how they share the room that a page offers.
class TableColumns {
public:
    // The base is the width of the box around the table. Lengths of its tag may count in the page's type
    // size. What the widest word of a column takes, with its cell's edges, stays whole unless that is more
    // than an equal share of the room.
    TableColumns(const TableLabel& table, const ElementList& elements, float base, float pageEm,
                 const std::vector<float>& wordWidths = {});

    int count() const { return static_cast<int>(columns.size()); }
    float getBorder() const { return border; }
    float getCellBorder() const { return cellBorder; }
    float getPadding() const { return padding; }
    float getSpacing() const { return spacing; }
    // For the contents of all cells.
    float getRoom() const { return room; }
    // What a table of many columns needs beyond it.
    float getOverflow() const { return overflow; }

    CSSLength getWidth(int column) const { return columns[column].width; }
    // Without the cell's edges, but with those that it spans.
    float getContentWidth(const TdLabel& cell) const;
    // Of the contents of a row's cell that begins in the column.
    float getOffset(int column, const BaseLabel& row) const;

private:
    struct Column : TableLabel::Column {
        explicit Column(const TableLabel::Column& column) : TableLabel::Column(column) {}

        CSSLength width;
        float widestWord = 0;
    };

    void findRoom(const TableLabel& table, const CSSStyle& style, float base);
    void shareRoom();
    void fitToRoom();
    void shareBetweenTwo();
    void shareAmongMany();
    void applyMinimumShare();
    float getLeastWidth(const Column& column) const { return std::max(column.widestWord, em); }
    float getNaturalWidth(const Column& column) const;
    float getCellEdges() const;

    const ElementList& elements;
    std::vector<Column> columns;
    float em = 0;
    float border = 0;
    float cellBorder;
    float padding;
    float spacing;
    float room = 0;
    float overflow = 0;
};

}
