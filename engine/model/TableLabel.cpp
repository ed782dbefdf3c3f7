#include "engine/model/TableLabel.h"

#include "engine/css/CSSStyle.h"
#include "engine/model/TdLabel.h"
#include "engine/model/TrLabel.h"

#include <algorithm>

namespace engine {

namespace {

// Whatever the book asks for: there is no room for more, and each takes memory.
constexpr int maximumColumns = 1000;
constexpr size_t mostSpanningCells = 100; // side by side

void appendChildren(const BaseLabel* group, std::vector<BaseLabel*>& rows) {
    if (group) rows.insert(rows.end(), group->getChildren().begin(), group->getChildren().end());
}

BaseLabel* findChild(const BaseLabel& label, TagKind kind) {
    auto child = std::ranges::find(label.getChildren(), kind, &BaseLabel::getKind);
    return child == label.getChildren().end() ? nullptr : *child;
}

}

std::unique_ptr<BaseLabel> TableLabel::clone() const {
    auto copy = std::unique_ptr<TableLabel>(new TableLabel(*this));
    copy->caption = nullptr;
    copy->rows.clear();
    copy->columns.clear();
    return copy;
}

void TableLabel::setTableAttributes(CSSLength newBorder, CSSLength newCellPadding, CSSLength newCellSpacing,
                                    CSSLength newWidth, int newAlign) {
    border = newBorder;
    cellPadding = newCellPadding;
    cellSpacing = newCellSpacing;
    width = newWidth;
    align = newAlign;
    if (CSSStyle* style = getComputedStyle()) {
        style->setDefaultBorder(0, 0, 0, 0, style->resolveLength(border, 0));
        style->setWidthIfUnset(width);
    }
}

void TableLabel::buildGrid(const ElementList& elements, float fontSize) {
    pageFontSize = fontSize;
    caption = findChild(*this, TagKind::Caption);
    if (caption && caption->isHidden()) caption = nullptr;
    collectRows();
    placeCells();
    measureColumns(elements);
}

void TableLabel::collectRows() {
    rows.clear();
    appendChildren(findChild(*this, TagKind::Thead), rows);
    for (BaseLabel* child : getChildren()) {
        if (child->getKind() == TagKind::Tr) rows.push_back(child);
        if (child->getKind() == TagKind::Tbody) appendChildren(child, rows);
    }
    appendChildren(findChild(*this, TagKind::Tfoot), rows);
    std::erase_if(rows, [](const BaseLabel* row) { return row->isHidden() || row->getParent()->isHidden(); });
}

void TableLabel::placeCells() {
    int32_t colors[4] = {};
    const CSSStyle* style = getComputedStyle();
    for (int side = SideLeft; style && side <= SideBottom; ++side)
        colors[side] = style->getBorderColor(side, -1, false);

    int columnCount = 0;
    maxCellsPerRow = 0;
    auto spanning = std::make_shared<const TrLabel::CellList>();
    for (size_t row = 0; row < rows.size(); ++row) {
        if (rows[row]->getKind() == TagKind::Tr) static_cast<TrLabel*>(rows[row])->setSpanningCells(spanning);

        int column = 0;
        int cells = 0;
        TrLabel::CellList reachingDown;
        for (BaseLabel* child : rows[row]->getChildren()) {
            TdLabel* cell = TdLabel::of(child);
            if (!cell) continue;
            column = TrLabel::skipColumns(*spanning, column);
            cell->setPlace(static_cast<int>(row), column);
            if (CSSStyle* cellStyle = border.value > 0 ? cell->getComputedStyle() : nullptr)
                cellStyle->setDefaultBorder(colors[0], colors[1], colors[2], colors[3], 1);
            const bool hasRoom =
                column < maximumColumns && spanning->size() + reachingDown.size() < mostSpanningCells;
            if (cell->getRowspan() > 1 && hasRoom) reachingDown.push_back(cell);
            column += cell->getColspan();
            ++cells;
        }
        columnCount = std::max(columnCount, column);
        maxCellsPerRow = std::max(maxCellsPerRow, cells);

        auto endsHere = [row](const TdLabel* cell) {
            return cell->getRow() + cell->getRowspan() - 1 <= static_cast<int>(row);
        };
        if (reachingDown.empty() && std::ranges::none_of(*spanning, endsHere)) continue;
        TrLabel::CellList next = *spanning;
        std::erase_if(next, endsHere);
        next.insert(next.end(), reachingDown.begin(), reachingDown.end());
        std::ranges::inplace_merge(next, next.end() - std::ssize(reachingDown), {}, &TdLabel::getColumn);
        spanning = std::make_shared<const TrLabel::CellList>(std::move(next));
    }
    columns.assign(std::min(columnCount, maximumColumns), {});
}

TdLabel* TableLabel::getCellOfRow(const BaseLabel& row, int n) {
    for (BaseLabel* child : row.getChildren()) {
        TdLabel* cell = TdLabel::of(child);
        if (cell && n-- == 0) return cell;
    }
    return nullptr;
}

}
