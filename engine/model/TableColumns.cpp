// How wide a table's columns are: what their cells ask for, and how they share the room that a page offers.
#include "engine/css/CSSStyle.h"
#include "engine/css/PageStyle.h"
#include "engine/model/ImageElement.h"
#include "engine/model/TableLabel.h"
#include "engine/model/TdLabel.h"
#include "engine/model/TrLabel.h"
#include "engine/text/Characters.h"

#include <algorithm>
#include <cmath>
#include <numeric>

namespace engine {

namespace {

// Widths and requests up to this size count as none given.
constexpr float columnEpsilon = 0.001f;

// The length of a cell's text in Chinese characters, of which a Western one takes a third.
int measureText(const ElementList& elements, int first, int last) {
    // Pictures, missing elements and ideographs each count as a full character. The epsilon
    // absorbs rounding: 100 narrow ones make 33 and not 34, while 10 make 4.
    int full = 0;
    int narrow = 0;
    last = std::min(last, static_cast<int>(elements.size()) - 1);
    for (int i = std::max(first, 0); i <= last; ++i) {
        const BaseElement* element = elements[i];
        bool isNarrow = element && element->isText() && !isCJKIdeograph(getCharacter(*element));
        ++(isNarrow ? narrow : full);
    }
    return full + static_cast<int>(std::ceil(narrow * 0.33f - columnEpsilon));
}

bool isImageCell(const TdLabel& cell) {
    return cell.getChildCount() == 1 && cell.getChildren().front()->getKind() == TagKind::Img;
}

// The columns' shares of the width in percent, as far as cells ask for such.
struct Shares {
    float left = 100;
    int count = 0;

    // A percentage replaces a length, but a length replaces nothing that was asked before it. Of
    // two percentages the larger stays, and only the difference is taken from what is left: 20 and
    // then 30 percent leave 70, with the column counted once.
    void add(CSSLength& requested, CSSLength share) {
        bool isPercent = share.unit == CSSLength::Percent;
        if (requested.value > columnEpsilon && !isPercent) return;
        if (requested.value > columnEpsilon && requested.unit == CSSLength::Percent) {
            float more = std::max(share.value - requested.value, 0.0f);
            requested.value += more;
            left -= more;
            return;
        }
        requested = share;
        if (!isPercent) return;
        left -= share.value;
        ++count;
    }
};

}

void TableLabel::measureColumns(const ElementList& elements) {
    Shares shares;
    for (BaseLabel* row : rows) {
        const TrLabel* tr = row->getKind() == TagKind::Tr ? static_cast<const TrLabel*>(row) : nullptr;
        int next = 0;
        for (BaseLabel* child : row->getChildren()) {
            // Steps over the columns that cells from rows above still fill, so that next is the
            // column where this cell begins.
            if (tr) next = tr->skipSpannedColumns(next);
            if (next >= getColumnCount()) break;
            const TdLabel* cell = TdLabel::of(child);
            if (!cell) continue;

            CSSLength request = cell->getCellWidth(0);
            // A cell over three columns that asks for 30 percent asks for 10 in each of them.
            CSSLength share{request.unit, request.value / cell->getColspan()};
            // Even an empty cell counts as one character, so that its column isn't taken for one
            // without text.
            int measure = std::max(measureText(elements, cell->getStartIndex(), cell->getEndIndex()), 1);
            const CSSStyle* style = cell->getComputedStyle();
            int end = std::min(next + cell->getColspan(), getColumnCount());
            for (; next < end; ++next) {
                Column& column = columns[next];
                if (request.value > columnEpsilon) shares.add(column.requested, share);
                // Once a picture fills a column, later cells change neither its measure nor its
                // padding; only their requested widths still count.
                if (column.hasImage()) continue;
                for (int side = SideLeft; style && side <= SideBottom; ++side)
                    column.padding[side] = std::max(column.padding[side], style->getPadding(side, 0));
                if (isImageCell(*cell)) {
                    column.imageIndex = cell->getStartIndex();
                    column.textMeasure = measure;
                } else {
                    column.textMeasure = std::max(column.textMeasure, measure / cell->getColspan());
                }
            }
        }
    }

    // As soon as one column asks in percent and some of the hundred is left, all columns get
    // percentages. Where each has one, they grow in proportion: 30 and 50 leave 20, and become
    // 37.5 and 62.5. Otherwise the columns without one split the rest evenly, and lengths that
    // they asked for are given up.
    int others = getColumnCount() - shares.count;
    for (Column& column : columns) {
        if (shares.count > 0 && shares.left > 0) {
            if (others == 0)
                column.requested.value += shares.left * column.requested.value / (100 - shares.left);
            else if (column.requested.unit != CSSLength::Percent)
                column.requested = {CSSLength::Percent, shares.left / others};
        }
        column.width = column.requested;
    }
}

float TableLabel::getEm() const {
    const CSSStyle* style = getComputedStyle();
    return style ? style->fontSize : 0;
}

// A width from the style goes before the one from the tag, which counts only where the style gives
// none.
float TableLabel::getWidth(float base) const {
    const CSSStyle* style = getComputedStyle();
    float styled = style ? style->getWidth(base) : 0;
    return styled > columnEpsilon ? styled : width.resolve(0, base);
}

// The left side stands for both; getCellAreaWidth takes it off twice. The tag's border is asked
// only when there is no style.
float TableLabel::getBorderWidth(float base) const {
    const CSSStyle* style = getComputedStyle();
    return style ? style->getBorderWidth(SideLeft) : border.resolve(0, base);
}

// Relative lengths need the page's font size, which computeColumnWidths stores; until it has run,
// this and getCellSpacing have no current size to go by.
float TableLabel::getCellPadding(float base) const { return cellPadding.resolve(pageFontSize, base); }

float TableLabel::getCellSpacing(float base) const { return cellSpacing.resolve(pageFontSize, base); }

// What stands between the contents of two neighbouring cells.
float TableLabel::getCellEdges(float base) const {
    // With a spacing of 2, a padding of 1 and a border of 1 this is 6: one gap, and the padding
    // and border of both cells beside it.
    return getCellSpacing(base) + 2 * (getCellPadding(base) + getCellBorderWidth());
}

// The width that is left for the contents of all columns together, after the table's own edges and
// those of its cells. Where that is too little for a character in each cell of the fullest row, it
// answers one character for each column instead, and puts what is missing into overflow.
float TableLabel::getCellAreaWidth(float base, float& overflow) const {
    overflow = 0;
    const CSSStyle* style = getComputedStyle();
    if (!style) return 0;
    float room = base - 2 * getBorderWidth(base);
    for (int side : {SideLeft, SideRight})
        room -= style->getMargin(side, base) + style->getPadding(side, base);
    float styled = style->getWidth(base);
    // A styled width that isn't below the base counts only while the table is active; otherwise
    // the page's room stays the limit.
    if (styled > 0 && (isTableActive() || styled < base)) room = styled;

    auto count = static_cast<float>(columns.size());
    // Each column brings one spacing with its edges, and the last term adds the one more that
    // closes the row: three columns with edges of 6 and a spacing of 2 take 20.
    room -= count * getCellEdges(base) + getCellSpacing(base);
    float least = count * style->fontSize;
    // The column count stands on both sides, so this compares the room for each cell of the
    // fullest row with one character. Ten columns at a font size of 20 with a room of 150 are too
    // tight for ten cells in a row, and overflow by 50; with at most five cells in a row the 150
    // stays.
    if (maxCellsPerRow == 0 || count * room / maxCellsPerRow > least) return room;
    overflow = least - room;
    return least;
}

float TableLabel::getOverflow(float base) const {
    float overflow = 0;
    getCellAreaWidth(base, overflow);
    return overflow;
}

// Starts again from the requested widths each time, so it can be repeated for another page or font
// size. The font size must be stored first, because getCellAreaWidth resolves padding and spacing
// by it.
void TableLabel::computeColumnWidths(const ElementList& elements, float fontSize, float base) {
    pageFontSize = fontSize;
    for (Column& column : columns)
        column.width = column.requested;
    float overflow = 0;
    float room = getCellAreaWidth(base, overflow);
    if (columns.empty() || room <= 0) return;
    // measureColumns gives percentages to all columns or to none while some of the hundred is
    // left, so the first column is enough to ask.
    if (columns[0].requested.unit != CSSLength::Percent) shareRoom(elements, room);
    fitToRoom(room);
}

void TableLabel::shareRoom(const ElementList& elements, float room) {
    if (columns.size() > 2) return shareAmongMany(elements, room);
    if (columns.size() == 2) return shareBetweenTwo(elements, room);
    // A single column takes the whole room, unless it asked for a width.
    if (std::abs(columns[0].width.value) <= columnEpsilon) columns[0].width = {CSSLength::Px, room};
}

// Widths made for a larger screen give way alike, and none takes all: no text may lie beside the page.
void TableLabel::fitToRoom(float room) {
    // Columns of 300 and 600 in a room of 600 become 33.3 and 66.7 percent. When the sum is
    // smaller but a column is empty, the shares are taken of the room: 300 and 0 become 50 and 0,
    // and applyMinimumShare then lifts the empty one at the other's cost. If all are empty, they
    // share evenly.
    float sum = 0;
    bool isAnyEmpty = false;
    for (const Column& column : columns) {
        float width = column.width.resolve(getEm(), room);
        sum += width;
        isAnyEmpty = isAnyEmpty || width <= columnEpsilon;
    }
    if (sum <= room * 1.001f && !isAnyEmpty) return;
    float whole = std::max(sum, room);
    for (Column& column : columns) {
        float part =
            sum > columnEpsilon ? column.width.resolve(getEm(), room) / whole : 1.0f / getColumnCount();
        column.width = {CSSLength::Percent, part * 100};
    }
    applyMinimumShare(room);
}

// In the units of the room: a picture's own width, or the text set in one line. An index that
// leads to no picture falls back to the text.
float TableLabel::getNaturalWidth(const ElementList& elements, const Column& column) const {
    const BaseElement* element = column.hasImage() ? getElementAt(elements, column.imageIndex) : nullptr;
    if (!element || element->getType() != ElementType::Image) return getEm() * column.textMeasure;
    return static_cast<float>(static_cast<const ImageElement*>(element)->getSize().width);
}

void TableLabel::shareBetweenTwo(const ElementList& elements, float room) {
    Column& one = columns[0];
    Column& other = columns[1];
    float em = getEm();
    bool oneGiven = one.requested.value > columnEpsilon;
    bool otherGiven = other.requested.value > columnEpsilon;
    // Both widths are kept as they are; fitToRoom shrinks them if they are too wide together.
    if (oneGiven && otherGiven) return;
    if (oneGiven || otherGiven) {
        float rest = room - (oneGiven ? one : other).requested.resolve(em, room);
        // A width that leaves the other column nothing can't be kept.
        if (rest >= em) {
            (oneGiven ? other : one).width = {CSSLength::Px, rest};
            return;
        }
    }

    constexpr float largestImageShare = 0.66f;
    constexpr float smallestShare = 0.2f;
    float natural = getNaturalWidth(elements, one);
    float otherNatural = getNaturalWidth(elements, other);
    float first = 0;
    // When both fit, the first gets half of what is free, but at most one character, and the
    // second all the rest. A room of 400 with natural widths of 100 and 200 at 16 a character
    // gives 116 and 284.
    if (room > natural + otherNatural) {
        first = natural + std::min((room - natural - otherNatural) / 2, em);
    } else if (one.hasImage() && other.hasImage()) {
        first = room * natural / (natural + otherNatural);
    } else if (one.hasImage()) {
        first = std::min(natural, room * largestImageShare);
    } else if (other.hasImage()) {
        first = room - std::min(otherNatural, room * largestImageShare);
    } else {
        // Whole characters on both sides; what is left over goes to both.
        int characters = static_cast<int>(std::clamp(room / std::max(em, 1.0f), 2.0f, CSSLength::longest));
        float text = static_cast<float>(std::max(one.textMeasure, 1));
        float otherText = static_cast<float>(std::max(other.textMeasure, 1));
        // A room of 330 at 16 a character holds 20. Texts of 30 and 50 get 7 and 12 of them, which
        // leaves 26, so the first column is 112 + 13 = 125 wide.
        int mine = std::clamp(static_cast<int>(characters * text / (text + otherText)), 1, characters - 1);
        int others =
            std::clamp(static_cast<int>(characters * otherText / (text + otherText)), 1, characters - 1);
        first = em * mine + (room - em * (mine + others)) / 2;
    }
    auto leastOf = [&](const Column& column) {
        // Between a fifth and half of the room. As neither column can claim more than half, the
        // bounds of the next clamp can't cross.
        return std::clamp(getLeastWidth(column), room * smallestShare, room / 2);
    };
    first = std::clamp(first, leastOf(one), room - leastOf(other));
    one.width = {CSSLength::Px, first};
    other.width = {CSSLength::Px, room - first};
}

// Lengths that the cells asked for don't count here, as each column's width is written anew. Side
// padding is set apart first, the rest is shared by text and pictures, and then each column gets
// its own padding back.
void TableLabel::shareAmongMany(const ElementList& elements, float room) {
    int longestText = 0;
    float text = 0;
    float images = 0;
    float imageWidth = 0;
    float padding = 0;
    for (const Column& column : columns) {
        padding += column.sidePadding();
        if (column.hasImage()) {
            ++images;
            imageWidth += getNaturalWidth(elements, column);
        } else {
            longestText = std::max(longestText, column.textMeasure);
            text += column.textMeasure;
        }
    }

    float paddingShare = padding / room * 100;
    float share = 100 - paddingShare;
    // Pictures count as the longest text; where there is none, they share by their widths.
    bool hasText = longestText >= 1;
    // Texts of 10 and 20 beside one picture make 50 parts, the picture counting as 20. With a
    // tenth of the room for padding, the columns get 18, 36 and 36 percent before their padding is
    // added.
    float parts = text + images * longestText;
    for (Column& column : columns) {
        float part = 0;
        if (hasText)
            part = (column.hasImage() ? longestText : column.textMeasure) / parts;
        else if (column.hasImage() && imageWidth > 0)
            part = getNaturalWidth(elements, column) / imageWidth;
        column.width = {CSSLength::Percent, share * part};
    }
    for (Column& column : columns)
        if (padding > 0) column.width.value += paddingShare * column.sidePadding() / padding;
    if (hasText) applyMinimumShare(room);
}

// Needs a width for each column, in the columns' order.
void TableLabel::setWordWidths(const std::vector<float>& widths) {
    for (size_t column = 0; column < columns.size(); ++column)
        columns[column].widestWord = widths[column];
}

// Columns that are too narrow for their words, or for one character, get what the others can spare.
void TableLabel::applyMinimumShare(float room) {
    float sum = 0;
    for (const Column& column : columns)
        sum += column.width.value;
    // No column may claim more than an equal share as its least. The leasts together therefore
    // never exceed the sum, and the others can spare all that is missing.
    const float equalShare = sum / getColumnCount();
    auto leastOf = [&](const Column& column) {
        return std::min(getLeastWidth(column) / room * 100, equalShare);
    };
    float missing = 0;
    float spare = 0;
    for (const Column& column : columns) {
        float more = column.width.value - leastOf(column);
        (more < 0 ? missing : spare) += std::abs(more);
    }
    if (missing <= 0 || spare <= 0) return;
    for (Column& column : columns) {
        float& share = column.width.value;
        float least = leastOf(column);
        // Each gives in proportion to what it has above its least, so the sum stays the same.
        // Shares of 10 and 90 with leasts of 20 miss 10 and can spare 70, and become 20 and 80.
        share = share < least ? least : share - missing * (share - least) / spare;
    }
}

// Without the cell's edges, but with those that it spans.
float TableLabel::getContentWidth(const TdLabel& cell, float room, float base) const {
    int first = cell.getColumn();
    int end = std::min(first + cell.getColspan(), getColumnCount());
    float sum = 0;
    for (int column = first; column < end; ++column)
        sum += columns[column].width.resolve(getEm(), room);
    // A cell over columns of 100 and 150 with edges of 6 gets 256, as its content also covers the
    // gap between them. A cell that begins behind the last column gets 0.
    return end > first ? sum + (end - first - 1) * getCellEdges(base) : 0;
}

float TableLabel::getCellContentWidth(int column, int row, float base) const {
    if (column < 0 || column >= getColumnCount() || row < 0 || row >= static_cast<int>(rows.size())) return 0;
    float overflow = 0;
    float room = getCellAreaWidth(base, overflow);
    if (room < 0) return 0;
    for (BaseLabel* child : rows[row]->getChildren()) {
        const TdLabel* cell = TdLabel::of(child);
        // Only the column where a cell begins finds it; the others that it spans answer 0.
        if (cell && cell->getColumn() == column) return getContentWidth(*cell, room, base);
    }
    return 0;
}

float TableLabel::getCellOffset(int column, int row, float base) const {
    if (row < 0 || row >= static_cast<int>(rows.size()) || !getComputedStyle()) return 0;
    float overflow = 0;
    float room = getCellAreaWidth(base, overflow);
    if (room < 0) return 0;
    // Where the first cell's content begins. Each cell passed on the way adds its content and one
    // set of edges: with a start of 4, a cell of 100 and edges of 6, the next content begins at
    // 110.
    float offset = getCellSpacing(base) + getCellPadding(base) + getCellBorderWidth();
    if (rows[row]->getKind() != TagKind::Tr) return offset;
    const auto& tr = static_cast<const TrLabel&>(*rows[row]);
    for (int next = 0, child = 0; next < std::min(column, getColumnCount());) {
        const TdLabel* cell = tr.findCellAtColumn(next, child);
        if (cell) offset += getContentWidth(*cell, room, base) + getCellEdges(base);
        // A column without a cell is passed alone and adds nothing. Spans of at least one, as
        // leaveOutEmptyColumns leaves them, keep the loop moving.
        next += cell ? cell->getColspan() : 1;
    }
    return offset;
}

}
