/*
 * Lays each cell out by itself as if it stood at the top of a page, then moves its finished lines
 * down to where the row comes to stand, so a row's height is known before its page is chosen. The
 * columns must be measured first, since both the cells and the table's own edges are reckoned from
 * them. Rows are then placed from top to bottom, while cells that reach into later rows wait in a
 * shared list and grow with each row. The table's rect is shared too: its sides are set once, its
 * top anew on each page, and its bottom just before the box is recorded. Choosing a width to suit
 * the contents is a separate step that alters only the flow's content box and doesn't use the
 * columns.
 */
#include "engine/layout/TableLayout.h"

#include "engine/css/CSSStyle.h"
#include "engine/css/PageStyle.h"
#include "engine/layout/FloatLayout.h"
#include "engine/layout/KeepWithNext.h"
#include "engine/layout/TableMeasure.h"
#include "engine/layout/Tolerance.h"
#include "engine/model/TableLabel.h"
#include "engine/model/TdLabel.h"
#include "engine/model/TrLabel.h"

#include <algorithm>
#include <utility>

namespace engine {

namespace {

// Of a page: the least that a row begins with which is longer than that.
constexpr float LeastShare = 0.25f;

int countTablesAround(const BaseLabel& table) {
    return countAround(table, [](const BaseLabel& outer) { return outer.getKind() == TagKind::Table; });
}

// How many levels of tables in it are worth measuring. Deep inside of others none is.
int countInnerLevels(const BaseLabel& table) { return std::max(3 - countTablesAround(table), 0); }

// Gives the depth of nesting, not the number of tables: four side by side give 1, four each inside
// the one before give 4. The whole subtree is walked at each call.
int countTablesInside(const BaseLabel& label) {
    int most = 0;
    for (const BaseLabel* child : label.getChildren())
        most = std::max(most, countTablesInside(*child) + (child->getKind() == TagKind::Table));
    return most;
}

// One in another: to lay a row out again costs as much as all before, at each of them.
bool isAmongManyTables(const BaseLabel& table) {
    constexpr int mostAround = 1, mostInside = 3;
    return countTablesAround(table) > mostAround || countTablesInside(table) > mostInside;
}

// Nothing but the places of its words shows how wide it is.
bool isWithoutLines(const BaseLabel& label) {
    // The search ends at a cell. Lines or colours on the cell itself count, those on anything
    // inside it don't.
    return !label.hasBackgroundOrBorder() &&
           (isCellTag(label.getKind()) ||
            std::ranges::all_of(label.getChildren(),
                                [](const BaseLabel* child) { return isWithoutLines(*child); }));
}

// A row outside a thead is a head row too if no child is a td. That holds for a row without
// children as well.
bool isHeadRow(const BaseLabel& row) {
    if (row.getParent() && row.getParent()->getKind() == TagKind::Thead) return true;
    return std::ranges::none_of(row.getChildren(),
                                [](const BaseLabel* child) { return child->getKind() == TagKind::Td; });
}

}

// All its lines have room then.
bool TableLayout::isAsWideAsText() const {
    const CSSStyle* style = table.getComputedStyle();
    // A width of its own settles the matter, even for a table at a side.
    if (style->getWidth(flow.boxes.getContentWidth()) > 0) return false;
    const bool hasShares = std::ranges::any_of(table.getColumns(), [](const TableLabel::Column& column) {
        return column.requested.unit == CSSLength::Percent && column.requested.value > 0;
    });
    // Asked before the shares and the caption, so neither keeps a table at a side from being
    // narrowed.
    if (style->cssFloat != CSSFloat::None) return true;
    if (hasShares || table.getCaption() || table.isTableActive()) return false;
    // In the middle, layout() shifts the table by half of the room that its box leaves free. A box
    // that filled the whole width would leave nothing to shift by.
    return table.getAlign() == TextAlign::Center || style->isCentred() ||
           (table.getBorder().value == 0 && isWithoutLines(table));
}

void TableLayout::fitToContents() {
    const CSSStyle& style = *table.getComputedStyle();
    const float around = flow.boxes.getContentWidth(), asked = style.getWidth(around);
    // The two cases exclude each other, since a width above zero makes the first one false. A
    // width that fills the room around already stays as it is, and so does a table in a flow
    // without pages.
    if (isAsWideAsText())
        narrowToText();
    else if (asked > 0 && asked < around && style.cssFloat == CSSFloat::None && flow.isPaged)
        widenToWords();
}

void TableLayout::widenToWords() {
    const float room = flow.boxes.getRoom();
    const CellEdges edges(table, room, flow.job.pageStyle.getFontSize());
    // There is one spacing more than there are columns, and between() brings just one for each.
    // With spacing 2, padding 1 and border 1, between() is 6, so words of 50 and 30 without
    // padding of their own make 3 + 56 + 36 = 95.
    float width = edges.spacing + 1;
    for (const ColumnNeed& need : TableMeasure(flow.job, room, countInnerLevels(table)).measure(table))
        width += need.word + need.padding + edges.between();
    flow.boxes.widenContent(width);
}

void TableLayout::narrowToText() {
    const CSSStyle* style = table.getComputedStyle();
    const float room = flow.boxes.getRoom();
    const CellEdges edges(table, room, flow.job.pageStyle.getFontSize());
    float width = edges.spacing + 1;
    TableMeasure measure(flow.job, room, countInnerLevels(table));
    const std::vector<ColumnNeed> needs = measure.measure(table);
    // The index serves both lists, so there may be no more needs than the table has columns.
    for (size_t i = 0; i < needs.size(); ++i) {
        const CSSLength asked = table.getColumns()[i].requested;
        // A share can't be resolved here, as the width that it is a share of is just being sought.
        // It counts as nothing.
        const float least = asked.unit == CSSLength::Percent ? 0 : asked.resolve(style->fontSize, room);
        // The type size is the least for a column, so an empty one doesn't vanish: at size 16 it
        // takes 16 and its edges.
        width += std::max({needs[i].line + needs[i].padding, least, style->fontSize}) + edges.between();
    }
    // A cell across several columns can hold a longer line than their widths come to together. The
    // table becomes at least as wide as the widest of them needs, but their widths aren't added
    // up.
    for (const BaseLabel* row : table.getRows())
        for (BaseLabel* child : row->getChildren())
            if (const TdLabel* cell = TdLabel::of(child); cell && cell->getColspan() > 1) {
                const float sides = CellInsets(*cell, room, edges).sides() + edges.between();
                width = std::max(width, edges.spacing + 1 + measure.measureContents(*cell).line + sides);
            }
    if (style->cssFloat != CSSFloat::None)
        flow.boxes.makeFloat(width, style->cssFloat == CSSFloat::Right);
    else
        flow.boxes.narrowContent(width);
}

void TableLayout::layout() {
    const CSSStyle* style = table.getComputedStyle();
    // Has to come first: until then there are no columns, and edges() reads them.
    measureEdges();

    const LabelBox& box = (*pages.labelBoxes())[&table];
    float overflow = columns->getOverflow();
    const float around = flow.boxes.getContentWidth();
    // What remains beside the box, with its overflow counted in. Of 600 around a box of 400
    // without margins, 200 are free: a table at the right moves by 200, a centred one by 100. For
    // a table wider than its surroundings this is negative, and the shift stays zero.
    float free = around - style->getMargin(SideLeft, around) - style->getMargin(SideRight, around) -
                 std::abs(box.right + overflow - box.left);
    float shift = 0;
    const bool floats = style->cssFloat != CSSFloat::None;
    const bool isOffLeft = style->getMarginUnit(SideLeft) == CSSLength::Auto;
    // Such a table keeps the place that its box has already, and its alignment adds no shift.
    const bool hasPlace = floats || (isOffLeft && style->getWidth(around) > 0);
    if (table.getAlign() == TextAlign::Right && !hasPlace) shift = std::max(free, 0.0f);
    if ((table.getAlign() == TextAlign::Center || style->isCentred()) && !hasPlace)
        shift = std::max(free / 2, 0.0f);
    rect.left = box.left + shift;
    rect.right = box.right + overflow + shift;

    findRoom();
    // Taken before the caption is laid out, so that going back takes the caption along to the next
    // page.
    const PageFlow::Snapshot start = flow.snapshot();
    beginTable(shift);
    // Only possible after beginTable(), which sets the left edge that the cells are measured from.
    std::vector<std::vector<Cell>> opening = measureOpeningRows();
    // The measured rows are kept across the change of page, since their heights count from cellTop
    // and not from the current line.
    if (wantsNextPage(start, opening)) {
        flow.goBack(start);
        flow.forceBreak();
        findRoom();
        beginTable(shift);
    }
    for (int row = 0; row < rowCount() && !block.isCanceled(); ++row)
        layoutRow(row, row < std::ssize(opening) ? std::move(opening[row]) : measureRow(row));
    // The row after the last stands for the table's end. It lets go of cells whose rowspan reaches
    // beyond the rows there are.
    placeSpanningCells(rowCount());

    rect.bottom = flow.place().lineTop + bottomEdge;
    addTableBox();
    flow.updateEdges(table);
    flow.endLinesAt(flow.place().lineTop);
    flow.endBlock();
    if (floats) FloatLayout(block, table).keepTextOff();
}

int TableLayout::rowCount() const { return static_cast<int>(table.getRows().size()); }

void TableLayout::measureEdges() {
    const float room = flow.boxes.getRoom();
    columns.emplace(table, reader.getElements(), room, flow.job.pageStyle.getFontSize(),
                    TableMeasure(flow.job, room, countInnerLevels(table)).measure(table),
                    flow.page.pictureScale);
    const BlockEdges& around = flow.currentBlock().edges;
    topEdge = around.top.own - around.top.ownMargin;
    bottomEdge = around.bottom.own - around.bottom.ownMargin;
    // Only the frames around the table count here, not its own edge. With 10 for all frames and 4
    // for its own, its box begins 6 below the top of the content.
    pageTop = flow.content.top + std::max(around.top.allFrames - topEdge, 0.0f);
    pageBottom = flow.content.bottom - std::max(around.bottom.allFrames - bottomEdge, 0.0f);
    // All cells are laid out from this height, and findOffset() moves them from it to their row.
    // It needs the columns, so it can't be reckoned before they are set.
    cellTop = pageTop + topEdge + edges().around() + edges().spacing + columns->getBorder();
}

void TableLayout::findRoom() {
    flow.takeFullWidth();
    if (flow.isAtPageTop() && block.getHeadings().bring(table.getStartIndex())) flow.takeFullWidth();
}

void TableLayout::beginTable(float shift) {
    if (table.getCaption()) {
        flow.boxes.shiftContent(shift);
        block.layoutLabel(table.getCaption());
        // The shift is taken back because the left edge below adds it for itself.
        flow.boxes.shiftContent(-shift);
        flow.updateEdges(table);
    }
    flow.takeNextArea();
    flow.beginBlock();
    left = flow.place().area.left + shift;
    if (table.getCaption())
        flow.moveTo(flow.place().area.top + topEdge);
    else
        flow.beginLines();
    // Taken before the line moves on by the spacing, so the box holds the gap above the first row.
    rect.top = flow.place().lineTop - topEdge;
    flow.moveTo(flow.place().lineTop + edges().spacing);
}

// The head's rows and the first one below them, with those that its cells reach into. One that has room on no
// page can't stay with them.
std::vector<std::vector<TableLayout::Cell>> TableLayout::measureOpeningRows() {
    constexpr int mostRows = 4;
    std::vector<std::vector<Cell>> rows;
    bool goesOn = false;
    for (int row = 0; row < std::min(rowCount(), mostRows); ++row) {
        std::vector<Cell> cells = measureRow(row);
        // This leaves out only a row that a cell from above reaches into. An overlong first row
        // below the head is kept, and wantsNextPage() counts just a part of a page for it.
        if (goesOn && isOverlong(cells)) break;
        goesOn = std::ranges::any_of(cells, [=](const Cell& cell) { return cell.lastRow > row; });
        rows.push_back(std::move(cells));
        // With one head row and no rowspans, the loop ends after the row below it, and two rows
        // are measured.
        if (!goesOn && !isHeadRow(*table.getRows()[static_cast<size_t>(row)])) break;
    }
    return rows;
}

// Whether caption, head and first row have no room here, but on the next page.
bool TableLayout::wantsNextPage(const PageFlow::Snapshot& start,
                                const std::vector<std::vector<Cell>>& rows) const {
    // A table that begins its page already would gain nothing from another break.
    if (rows.empty() || block.isInFloatOrGallery() || !flow.isPaged || flow.beginsPage(start)) return false;
    if (flow.place().page != start.at.page) // the caption has begun here all the same
        return table.getCaption() &&
               pages.findLine(table.getCaption()->getStartIndex()).page == start.at.page;
    float needed = 0;
    const float leastOfPage = (pageBottom - pageTop) * LeastShare;
    // A row that may be parted needs only enough room to begin here. Any other counts with its
    // full height.
    for (const std::vector<Cell>& cells : rows)
        needed +=
            (mayBeParted(cells) ? leastOfPage : heightOf(cells)) + 2 * edges().around() + edges().spacing;
    needed += columns->getBorder() - 2 * edges().border;
    // Moving on must help, so both are asked: no room here, but room below the top of a page
    // together with what the caption has taken. On a page from 0 to 800, with the table begun at
    // 700, the line at 720 and 100 needed, 820 is too far down here, while 20 + 100 fits there.
    return exceeds(flow.place().lineTop + needed, pageBottom) &&
           !exceeds(flow.place().lineTop - start.at.area.top + needed, pageBottom - flow.content.top);
}

float TableLayout::heightOf(const std::vector<Cell>& cells) {
    float height = 0;
    // A cell that spans rows counts in full where it begins, so its text doesn't depend on the
    // height of the rows below.
    for (const Cell& cell : cells)
        height = std::max(height, cell.height);
    return height;
}

bool TableLayout::isOverlong(const std::vector<Cell>& cells) {
    return std::ranges::any_of(cells, [](const Cell& cell) { return cell.pages.size() > 1; });
}

// Old pages have all their text in one row, or much of it.
bool TableLayout::mayBeParted(const std::vector<Cell>& cells) const {
    // With 800 of room on a page, a row of 500 may be parted in a table without borders, but not
    // in one with them.
    const bool isForLayout = edges().border == 0 && heightOf(cells) > (pageBottom - pageTop) / 2;
    return isOverlong(cells) || isForLayout;
}

// A row that has room on no page begins where it comes up.
bool TableLayout::beginOverlongRow(int row, std::vector<Cell>& cells) {
    const float room = pageBottom - flow.place().lineTop;
    // Cells waiting from above rule this out, and so does a rest of the page below the least
    // share. The caller then goes on to the next page.
    if (!mayBeParted(cells) || !spanning.empty() || block.isInFloatOrGallery() || isAmongManyTables(table) ||
        room < (pageBottom - pageTop) * LeastShare)
        return false;
    // How far the row's contents lie below the top of a page's cells: with the line at 500, edges
    // of 2 and cellTop at 20, it is 482.
    const float start = std::max(flow.place().lineTop + edges().around() - cellTop, 0.0f);
    std::vector<Cell> begun = measureRow(row, start);
    const bool hasText = std::ranges::any_of(begun, [](const Cell& cell) {
        return !cell.pages.empty() && !cell.pages.front()->getLines().empty();
    });
    // If no cell gets a line onto this page, the first measurement stays untouched for use on the
    // next one.
    if (hasText) cells = std::move(begun);
    return hasText;
}

void TableLayout::layoutRow(int row, std::vector<Cell> cells) {
    float height = heightOf(cells);
    float needed = height + edges().spacing + 2 * edges().padding + columns->getBorder();
    // At the top of a page without rows of this table, a break would only leave the page empty.
    bool isAtTop = !hasRowsOnPage && flow.isAtPageTop();
    if (exceeds(flow.place().lineTop + needed, pageBottom)) {
        if (isAtTop)
            beginAtPageTop(); // without the margin above the table
        else if (beginOverlongRow(row, cells))
            height = heightOf(cells);
        else
            continueOnNextPage();
    }
    placeRow(row, std::move(cells), height);
}

std::vector<TableLayout::Cell> TableLayout::measureRow(int row, float start) {
    std::vector<Cell> cells;
    const BaseLabel& label = *table.getRows()[static_cast<size_t>(row)];
    int column = 0;
    for (BaseLabel* child : label.getChildren()) {
        Cell cell;
        cell.label = TdLabel::of(child);
        // Children that aren't cells take up no column.
        if (!cell.label) continue;
        // Columns that a cell from above still covers are passed over. If one reaches down in
        // column 0, this row's first cell stands in column 1.
        if (label.getKind() == TagKind::Tr)
            column = static_cast<const TrLabel&>(label).skipSpannedColumns(column);
        cell.start = start;
        // The last row counts in: a cell in row 2 with a rowspan of 3 ends in row 4. A rowspan
        // below 1 is taken as 1.
        cell.lastRow = row + std::max(cell.label->getRowspan(), 1) - 1;
        measureCell(cell, column, row);
        column += std::max(cell.label->getColspan(), 1);
        cells.push_back(std::move(cell));
    }
    return cells;
}

void TableLayout::measureCell(Cell& cell, int column, int row) {
    const int neighbours = table.getRows()[static_cast<size_t>(row)]->getChildCount();
    flow.work.spend(LayoutCost::label + LayoutCost::look * (neighbours + table.getColumnCount()));
    float x = left + columns->getOffset(column, *table.getRows()[static_cast<size_t>(row)]);
    float width = columns->getContentWidth(*cell.label);
    float reserve = bottomEdge + edges().around() + edges().spacing + columns->getBorder();
    const float scale = columns->getContentScale();
    // The contents are laid out at full size in a room enlarged by the scale, and made smaller
    // afterwards. At a scale of 0.5, a width of 200 becomes 400 here and is 200 again after the
    // zoom.
    const Rect room{x, cellTop, x + width / scale, cellTop + (pageBottom - reserve - cellTop) / scale};
    // Only the sides are known yet. placeRow() fills in top and bottom once the row has its place.
    cell.rect = {x - edges().around(), 0, x + width + edges().around(), 0};

    const CellInsets own(*cell.label, room.width(), edges());
    const auto inset = [&](int side, float share) { return own.border[side] + own.padding[side] * share; };
    // A crowded table gives up padding at the sides only; above and below it stays whole.
    const float sideShare = columns->getPaddingShare();
    const Rect insets{inset(SideLeft, sideShare), inset(SideTop, 1), inset(SideRight, sideShare),
                      inset(SideBottom, 1)};

    auto layout = CBlockLayout::inside(block, BoxStack(room, insets, 0), cell.pages);
    BoxStack& boxes = layout.getFlow().boxes;
    // Blocks the part of the page above the row, so that the first page takes only what fits below
    // it. The start is in the page's measure, hence the division.
    if (cell.start > 0)
        boxes.occupy({room.left, room.top, room.right, room.top + insets.top + cell.start / scale});
    layout.layoutChildren(*cell.label, true);
    layout.finishLayout();
    if (cell.pages.empty()) {
        cell.height = (insets.top + insets.bottom) * scale;
        return;
    }
    bool isOverlong = cell.pages.size() > 1;
    // A cell that goes on fills its first page down to the end of the room, wherever its last line
    // there stands.
    float bottom = isOverlong ? room.bottom - insets.bottom : boxes.getUsedBottom();
    const bool endsWithBreak = !isOverlong && layout.getFlow().place().page > 0; // which leads nowhere
    // The flow stands on a further page that holds nothing, so its used bottom says nothing about
    // the text. The bounds of the first page do.
    if (endsWithBreak) bottom = cell.pages.front()->getBounds().bottom;
    // The strip above a late start is no part of the height. With the bottom at 300, an inset of
    // 5, cellTop at 20 and neither scale nor start, the height is 285.
    cell.height = (bottom + insets.bottom - cellTop) * scale - cell.start;
    if (scale == 1) return;
    // The corner at x and cellTop stays fixed: x * scale + x * (1 - scale) is x again. So the
    // later offsets hold for scaled cells too.
    for (const auto& page : cell.pages)
        page->zoom({scale, 0, 0, scale, x * (1 - scale), cellTop * (1 - scale)});
}

void TableLayout::placeRow(int row, std::vector<Cell> cells, float height) {
    float top = flow.place().lineTop;
    float bottom = top + height + 2 * edges().around();
    for (Cell& cell : cells) {
        cell.rect.top = top;
        cell.rect.bottom = bottom;
    }
    // Cells from above grow down to the end of this row, whether they end here or reach further.
    for (Cell& cell : spanning)
        cell.rect.bottom = bottom;
    addRowBoxes(row, cells);
    placeSpanningCells(row);
    // Where the row goes on on the next page, so do the cells that reach below it.
    const bool goesOn = isOverlong(cells);
    for (Cell& cell : cells)
        if (cell.lastRow == row || goesOn) placeCell(cell);
    flow.moveTo(bottom + edges().spacing);
    hasRowsOnPage = true;
    placeOverlongCells(row, cells);
    // They join only now, after the cells from above were dealt with, so their first row isn't
    // counted twice. The next row stretches them.
    for (Cell& cell : cells)
        if (cell.lastRow > row) spanning.push_back(std::move(cell));
}

// From where the cell was laid out to its place.
float TableLayout::findOffset(const Cell& cell) const {
    const float offset = cell.rect.top + edges().around() - cellTop - cell.start;
    if (cell.pages.size() > 1) return offset; // it goes on on the next page, and fills all its room here
    // In a box 100 high with edges of 2 and contents of 36, 60 are free. A share of one half would
    // move the text down by 30.
    const float free = std::max(cell.rect.height() - 2 * edges().around() - cell.height, 0.0f);
    return offset + findShareAbove(cell.label->getVerticalAlign()) * free;
}

void TableLayout::placeCell(Cell& cell) {
    // A cell cut by a page break comes here again for its box on the next page. The flag keeps its
    // lines from being attached twice.
    bool hasText = !cell.placed && !cell.pages.empty() && !cell.pages.front()->getLines().empty();
    if (hasText) pages.attach(flow.place().page, *cell.pages.front(), findOffset(cell));
    cell.placed = true;
    addCellBox(cell);
}

// A row taller than a page goes on at the top of the next ones.
void TableLayout::placeOverlongCells(int row, std::vector<Cell>& cells) {
    size_t pageCount = 1;
    for (const Cell& cell : cells)
        pageCount = std::max(pageCount, cell.pages.size());
    // The first part has been placed by placeCell(), so this begins with the second.
    for (size_t part = 1; part < pageCount; ++part) {
        continueOnNextPage();
        float top = flow.place().lineTop;
        float bottom = top;
        for (Cell& cell : cells) {
            // A cell that has ended adds nothing to the height of this part, but still gets its
            // box below.
            if (part >= cell.pages.size() || cell.pages[part]->getLines().empty()) continue;
            float offset = top + edges().around() - cellTop;
            const CellInsets own(*cell.label, cell.rect.width(), edges());
            const float inset = own.padding[SideBottom] + own.border[SideBottom];
            bottom = std::max(bottom, cell.pages[part]->getBounds().bottom + offset + inset);
            pages.attach(flow.place().page, *cell.pages[part], offset);
        }
        bottom += edges().around();
        // A second pass, since the common bottom is known only after all cells have been looked
        // at.
        for (Cell& cell : cells) {
            cell.rect.top = top;
            cell.rect.bottom = bottom;
            addCellBox(cell);
        }
        addRowBoxes(row, cells);
        flow.moveTo(bottom + edges().spacing);
        hasRowsOnPage = true;
    }
}

// Cells from above end in this row, or with the table.
void TableLayout::placeSpanningCells(int row) {
    bool isEnd = row == rowCount();
    for (Cell& cell : spanning)
        if (isEnd || cell.lastRow <= row) placeCell(cell);
    // The condition must match the one above, or a cell would be dropped unplaced or placed once
    // more.
    std::erase_if(spanning, [&](const Cell& cell) { return isEnd || cell.lastRow <= row; });
}

void TableLayout::addCellBox(const Cell& cell) {
    flow.work.spend(LayoutCost::box);
    if (same(edges().border, 0) && !cell.label->hasBackgroundOrBorder()) return;
    pages.target(flow.place().page).addBoxRecord(cell.rect, cell.label, true, cell.label->isTableActive());
}

// Behind the cells lie the colours of their row and of the head or body that it is in.
void TableLayout::addRowBoxes(int row, const std::vector<Cell>& cells) {
    // The first cell below must exist, and a row without cells has no extent to colour.
    if (cells.empty()) return;
    Rect box = cells.front().rect;
    for (const Cell& cell : cells)
        box = united(box, cell.rect);
    // The climb ends only at the table itself, so each row has to lie within it.
    for (BaseLabel* label = table.getRows()[static_cast<size_t>(row)]; label != &table;
         label = label->getParent()) {
        if (!label->hasBackgroundOrBorder()) continue;
        flow.work.spend(LayoutCost::box);
        pages.target(flow.place().page).addBoxRecord(box, label, true, label->isTableActive());
    }
}

void TableLayout::addTableBox() {
    BasePage& page = pages.target(flow.place().page);
    page.addBoxRecord(rect, &table, true, table.isTableActive());
    // An active table that sticks out at the right gets a square icon in its last corner in view,
    // aligned to the content's edge rather than its own. At a type size of 16 its side is 24.
    if (!table.isTableActive() || !exceeds(rect.right, flow.content.right)) return;
    float side = 1.5f * flow.job.pageStyle.getDefaultFontSize();
    float bottom = rect.bottom - edges().spacing - 2 * columns->getBorder();
    InteractiveBlock wide;
    wide.icon = {flow.content.right - side, bottom - side, flow.content.right, bottom};
    wide.kind = InteractiveBlock::WideTable;
    wide.tableWidth = static_cast<int>(rect.width());
    wide.label = &table;
    page.addInteractiveBlock(wide);
    page.addPageFlags(PageWideTable);
}

void TableLayout::continueOnNextPage() {
    for (Cell& cell : spanning) {
        // A waiting cell leaves its text on the page where it began. On the next one its box alone
        // goes on from the top, and the next row sets its bottom.
        placeCell(cell);
        cell.rect.top = pageTop + topEdge + edges().spacing;
    }
    // Without a row on this page there is nothing to frame, so no empty box is left behind.
    if (hasRowsOnPage) {
        rect.bottom = flow.place().lineTop + bottomEdge;
        addTableBox();
    }
    flow.occupyStrip();
    flow.breakPage();
    hasRowsOnPage = false;
    beginAtPageTop();
}

void TableLayout::beginAtPageTop() {
    rect.top = pageTop;
    flow.moveTo(pageTop + topEdge + edges().spacing);
}

}
