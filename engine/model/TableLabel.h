#pragma once

#include "engine/css/CSSValues.h"
#include "engine/model/BaseElement.h"
#include "engine/model/BaseLabel.h"

#include <vector>

namespace engine {

class BaseReader;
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
    // The reader, which may be null, gives the page's colours for the cells' borders.
    void buildGrid(const ElementList& elements, const BaseReader* reader);

    int getAlign() const { return align; }
    BaseLabel* getCaption() const { return caption; }
    // In the order head, body, foot.
    const std::vector<BaseLabel*>& getRows() const { return rows; }
    int getRowCount() const { return static_cast<int>(rows.size()); }
    int getColumnCount() const { return columnCount; }
    int getMaxCellsPerRow() const { return maxCellsPerRow; }
    const std::vector<CSSLength>& getColumnWidths() const { return columnWidths; }
    // The n-th cell of a row; null when it has fewer.
    static TdLabel* getCellOfRow(const BaseLabel& row, int n);

    float getWidth(float base) const;
    float getBorderWidth(float base) const;
    float getCellPadding(float base) const;
    float getCellSpacing(float base) const;
    float getCellBorderWidth() const;
    // The room for the contents of all cells; the overflow is what a table of many columns needs beyond it.
    float getCellAreaWidth(float base, float& overflow) const;
    float getOverflow(float base) const;

    void computeColumnWidths(const ElementList& elements, float base);
    float getCellContentWidth(int column, int row, float base) const;
    float getCellOffset(int column, int row, float base) const;

private:
    struct Column {
        bool hasImage = false;
        int textMeasure = 0;
        int imageIndex = -1;
        float padding[4] = {};
    };

    void placeCells(const BaseReader* reader);
    void measureColumns(const ElementList& elements);
    void completePercentages(float left, int count);
    void shareTwoColumns(const ElementList& elements, float room, float em);
    void shareManyColumns(const ElementList& elements, float room, float em);
    void applyMinimumColumnShare(float room, float em);
    float getColumnNaturalWidth(const ElementList& elements, const Column& column, float em) const;
    float addCellWidth(const TdLabel& cell, float room, float base) const;

    CSSLength border;
    CSSLength cellPadding;
    CSSLength cellSpacing;
    CSSLength width;
    int align = 0;
    BaseLabel* caption = nullptr;
    std::vector<BaseLabel*> rows;
    int columnCount = 0;
    int maxCellsPerRow = 0;
    std::vector<CSSLength> columnSpecs;
    std::vector<CSSLength> columnWidths;
    std::vector<Column> columns;
};

}
