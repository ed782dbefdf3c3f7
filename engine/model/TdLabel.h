#pragma once

#include "engine/css/CSSValues.h"
#include "engine/model/BaseLabel.h"

namespace engine {

// A cell of a table: td or th.
class TdLabel : public BaseLabel {
public:
    using BaseLabel::BaseLabel;
    // The label as a cell; null for any other, and for a hidden one.
    static TdLabel* of(BaseLabel* label);

    // The codes of CSS's text-align and vertical-align; spans below 1 leave the span as it was.
    void setCellAttributes(int align, int valign, CSSLength width, int colspan, int rowspan);
    int getAlign() const { return align; }
    // The attribute's, else the style's.
    int getVerticalAlign() const;
    CSSLength getCellWidth(float base) const;
    int getColspan() const { return colspan; }
    // As many columns as the table has.
    void setSpansRow() { isRowWide = true; }
    bool spansRow() const { return isRowWide; }
    void setColspan(int newColspan) { colspan = newColspan; }
    int getRowspan() const { return rowspan; }

    // The cell's place in its table's grid.
    int getColumn() const { return column; }
    int getRow() const { return row; }
    void setPlace(int gridRow, int gridColumn);

private:
    int align = 0;
    int valign = 0;
    CSSLength width;
    int colspan = 1;
    bool isRowWide = false;
    int rowspan = 1;
    int column = 0;
    int row = 0;
};

}
