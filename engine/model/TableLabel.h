#pragma once

#include "engine/css/CSSValues.h"
#include "engine/model/BaseElement.h"
#include "engine/model/BaseLabel.h"

#include <array>
#include <vector>

namespace engine {

class TdLabel;

// By an old tag or attribute around it. That means the table as a whole, and not the words in it.
bool isCentredByTag(const BaseLabel& table);

// Of a table or a cell: whether columns and rows give it its place.
bool standsInGrid(const BaseLabel& label);

// A table. Once its rows are read it places the cells in a grid.
class TableLabel : public BaseLabel {
public:
    TableLabel(int startIndex, SharedAttributes attributes)
        : BaseLabel(TagKind::Table, startIndex, std::move(attributes)) {}

    void setTableAttributes(CSSLength border, CSSLength cellPadding, CSSLength cellSpacing, CSSLength width,
                            int align);
    void buildGrid(const ElementList& elements);

    int getAlign() const { return align; }
    BaseLabel* getCaption() const { return caption; }
    // In the order head, body, foot.
    const std::vector<BaseLabel*>& getRows() const { return rows; }
    int getColumnCount() const { return static_cast<int>(columns.size()); }
    int getMaxCellsPerRow() const { return maxCellsPerRow; }
    // The n-th cell of a row; null when it has fewer.
    static TdLabel* getCellOfRow(const BaseLabel& row, int n);

    // What the cells of a column ask for.
    struct Column {
        CSSLength requested;
        int textMeasure = 0; // the most characters that a cell holds
        int imageIndex = -1; // the element that a cell consists of
        std::array<float, 4> padding{};

        bool hasImage() const { return imageIndex >= 0; }
        float sidePadding() const { return padding[0] + padding[2]; }
    };
    const std::vector<Column>& getColumns() const { return columns; }

    // Its style shows all cells as blocks, one below the other: it has no grid.
    bool isStacked() const { return areCellsBlocks; }

    // As the tag says; 0 when it doesn't.
    CSSLength getBorder() const { return border; }
    CSSLength getCellPadding() const { return cellPadding; }
    CSSLength getCellSpacing() const { return cellSpacing; }

private:
    void collectRows();
    void placeCells();
    int leaveOutEmptyColumns();
    void measureColumns(const ElementList& elements);

    CSSLength border;
    CSSLength cellPadding;
    CSSLength cellSpacing;
    int align = 0;
    bool areCellsBlocks = false;
    BaseLabel* caption = nullptr;
    std::vector<BaseLabel*> rows;
    int maxCellsPerRow = 0;
    std::vector<Column> columns;
};

}
