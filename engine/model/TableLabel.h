#pragma once

#include "engine/css/CSSValues.h"
#include "engine/model/BaseLabel.h"

#include <algorithm>
#include <array>
#include <vector>

namespace engine {

class TdLabel;

// A table. Once its rows are read it places the cells in a grid; the layout asks it for widths and offsets,
// each for the width that the page offers.
class TableLabel : public BaseLabel {
public:
    TableLabel(int startIndex, SharedAttributes attributes)
        : BaseLabel(TagKind::Table, startIndex, std::move(attributes)) {}
    std::unique_ptr<BaseLabel> clone() const override;

    void setTableAttributes(CSSLength border, CSSLength cellPadding, CSSLength cellSpacing, CSSLength width,
                            int align);
    // Of a document whose type size is the given one.
    void buildGrid(const ElementList& elements, float fontSize);

    int getAlign() const { return align; }
    BaseLabel* getCaption() const { return caption; }
    // In the order head, body, foot.
    const std::vector<BaseLabel*>& getRows() const { return rows; }
    int getColumnCount() const { return static_cast<int>(columns.size()); }
    int getMaxCellsPerRow() const { return maxCellsPerRow; }
    // The n-th cell of a row; null when it has fewer.
    static TdLabel* getCellOfRow(const BaseLabel& row, int n);

    float getWidth(float base) const;
    float getBorderWidth(float base) const;
    float getCellPadding(float base) const;
    float getCellSpacing(float base) const;
    float getCellBorderWidth() const { return border.value != 0 ? 1.0f : 0.0f; }
    // The room for the contents of all cells; the overflow is what a table of many columns needs beyond it.
    float getCellAreaWidth(float base, float& overflow) const;
    float getOverflow(float base) const;

    // What the widest word of each column takes, with its cell's edges. It stays whole unless that is more
    // than an equal share of the room.
    void setWordWidths(const std::vector<float>& widths);
    // To be called for each width and type size that the page offers, before the widths and offsets are asked
    // for.
    void computeColumnWidths(const ElementList& elements, float fontSize, float base);
    CSSLength getColumnWidth(int column) const { return columns[column].width; }
    float getCellContentWidth(int column, int row, float base) const;
    float getCellOffset(int column, int row, float base) const;

private:
    struct Column {
        CSSLength requested; // by its cells
        CSSLength width;
        int textMeasure = 0; // the most characters that a cell holds
        int imageIndex = -1; // the element that a cell consists of
        float widestWord = 0;
        std::array<float, 4> padding{};

        bool hasImage() const { return imageIndex >= 0; }
        float sidePadding() const { return padding[0] + padding[2]; }
    };

    void collectRows();
    void placeCells();
    void measureColumns(const ElementList& elements);
    void shareRoom(const ElementList& elements, float room);
    void fitToRoom(float room);
    void shareBetweenTwo(const ElementList& elements, float room);
    void shareAmongMany(const ElementList& elements, float room);
    void applyMinimumShare(float room);
    float getLeastWidth(const Column& column) const { return std::max(column.widestWord, getEm()); }
    float getNaturalWidth(const ElementList& elements, const Column& column) const;
    float getContentWidth(const TdLabel& cell, float room, float base) const;
    float getCellEdges(float base) const;
    float getEm() const;

    CSSLength border;
    CSSLength cellPadding;
    CSSLength cellSpacing;
    CSSLength width;
    int align = 0;
    float pageFontSize = 0; // the em of attributes
    BaseLabel* caption = nullptr;
    std::vector<BaseLabel*> rows;
    int maxCellsPerRow = 0;
    std::vector<Column> columns;
};

}
