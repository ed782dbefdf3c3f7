#pragma once

#include "engine/layout/BlockPart.h"
#include "engine/layout/TableColumns.h"

#include <optional>
#include <vector>

namespace engine {

// Lays a table out row by row for the block layout. Each cell is laid out by itself; a row is as high as its
// tallest cell, and stays on one page unless it is taller than a page.
class TableLayout : public BlockPart {
public:
    TableLayout(CBlockLayout& block, TableLabel& table) : BlockPart(block), table(table) {}
    // Without a width of its own a table at a side, in the middle or without lines is as wide as its text.
    // One whose own width is too small for its words has what they need.
    void fitToContents();
    void layout();

private:
    struct Cell {
        TdLabel* label = nullptr;
        PageList pages; // of the cell alone
        Rect rect;      // its box in the row, with padding and border
        float height = 0;
        float start = 0; // how far below the page's first lines its own begin
        int lastRow = 0;
        bool placed = false; // on an earlier page; only its box goes on
    };

    bool isAsWideAsText() const;
    void widenToWords();
    void narrowToText();
    int rowCount() const;
    const CellEdges& edges() const { return columns->getEdges(); }
    void measureEdges();
    void findRoom();
    void beginTable(float shift);
    std::vector<std::vector<Cell>> measureOpeningRows();
    bool wantsNextPage(const PageFlow::Snapshot& start, const std::vector<std::vector<Cell>>& rows) const;
    static float heightOf(const std::vector<Cell>& cells);
    static bool isOverlong(const std::vector<Cell>& cells);
    bool mayBeParted(const std::vector<Cell>& cells) const;
    bool beginOverlongRow(int row, std::vector<Cell>& cells);
    void layoutRow(int row, std::vector<Cell> cells);
    std::vector<Cell> measureRow(int row, float start = 0);
    void measureCell(Cell& cell, int column, int row);
    void placeRow(int row, std::vector<Cell> cells, float height);
    void placeCell(Cell& cell);
    void placeOverlongCells(int row, std::vector<Cell>& cells);
    void placeSpanningCells(int row);
    float findOffset(const Cell& cell) const;
    void addCellBox(const Cell& cell);
    void addRowBoxes(int row, const std::vector<Cell>& cells);
    void addTableBox();
    void continueOnNextPage();
    void beginAtPageTop();

    TableLabel& table;
    std::optional<TableColumns> columns;
    float topEdge = 0; // border and padding of the table
    float bottomEdge = 0;
    float pageTop = 0;    // the room for its box on a page,
    float pageBottom = 0; // inside the frames around it
    float cellTop = 0;    // where a cell's content starts at the top of a page
    float left = 0;
    Rect rect;
    bool hasRowsOnPage = false;
    std::vector<Cell> spanning; // cells that reach into the next row
};

}
