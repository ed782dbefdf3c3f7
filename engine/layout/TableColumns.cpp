/*
 * Finds the widths of a table's columns and, from them, the widths and offsets of its cells. The
 * constructor does the reckoning in a fixed order: edges are taken from the room, columns share
 * what is left, and all are fitted to it. With needs given, columns are then widened to the least
 * they ask for, and pictures give up what others lack. Each step leaves its result in columns,
 * whose widths may be in percent or px, so they are resolved before they are compared.
 */
#include "engine/layout/TableColumns.h"

#include "engine/css/CSSStyle.h"
#include "engine/layout/Tolerance.h"
#include "engine/model/ImageElement.h"
#include "engine/model/TdLabel.h"
#include "engine/model/TrLabel.h"

#include <cmath>
#include <numeric>
#include <utility>

namespace engine {

namespace {
constexpr float smallestLetters = 0.4f; // in a table of too many columns, so that none lies beside the page
}

CellEdges::CellEdges(const TableLabel& table, float room, float pageEm)
    : border(table.getBorder().value != 0 ? 1.0f : 0.0f),
      padding(table.getCellPadding().resolve(pageEm, room)),
      spacing(table.getCellSpacing().resolve(pageEm, room)) {}

TableColumns::TableColumns(const TableLabel& table, const ElementList& elements, float room, float pageEm,
                           std::vector<ColumnNeed> needs, float pictureScale)
    : elements(elements),
      columns(table.getColumns().begin(), table.getColumns().end()),
      needs(std::move(needs)),
      pictureScale(pictureScale),
      edges(table, room, pageEm),
      room(room) {
    for (Column& column : columns)
        column.width = column.requested;
    const CSSStyle* style = table.getComputedStyle();
    em = style->fontSize;
    border = style->getBorderWidth(SideLeft);
    takeEdges(table);
    // The members are meant here, not the parameters: the parameter room still includes the edges,
    // and the parameter needs has been moved from.
    if (columns.empty() || this->room <= 0) return;
    if (columns[0].requested.unit != CSSLength::Percent) shareRoom();
    fitToRoom();
    if (this->needs.empty()) return;
    widenTo(findLeastWidths());
    narrowPictures();
}

void TableColumns::takeEdges(const TableLabel& table) {
    room -= static_cast<float>(count()) * edges.between() + edges.spacing;
    const float letters = table.isTableActive() ? 1 : smallestLetters; // shown alone, it may be wide
    const float least = static_cast<float>(count()) * em * letters;
    const int cells = table.getMaxCellsPerRow();
    // Rows with fewer cells than columns count as roomier: 10 columns with at most 5 cells double
    // the room. Where it is still too little, it is raised: 30 columns at an em of 16, shown
    // alone, turn 400 into 480 with an overflow of 80.
    if (cells == 0 || static_cast<float>(count()) * room / static_cast<float>(cells) > least) return;
    overflow = least - room;
    room = least;
}

void TableColumns::shareRoom() {
    if (columns.size() > 2) return shareAmongMany();
    if (columns.size() == 2) return shareBetweenTwo();
    if (same(columns[0].width.value, 0)) columns[0].width = {CSSLength::Px, room};
}

// Widths made for a larger screen give way alike, and none takes all: no text may lie beside the page. Those
// made for a smaller one grow alike.
void TableColumns::fitToRoom() {
    float sum = 0;
    bool isAnyEmpty = false;
    for (const Column& column : columns) {
        float width = column.width.resolve(em, room);
        sum += width;
        isAnyEmpty = isAnyEmpty || !exceeds(width, 0);
    }
    if (sum <= room * 1.001f && !isAnyEmpty) {
        for (Column& column : columns)
            if (exceeds(room, sum)) column.width.value *= room / sum;
        return;
    }
    // Widths of 300 and 600 in a room of 600 become a third and two thirds. An empty column starts
    // at 0 and gets its least from applyMinimumShare; if all are empty, they share alike.
    float whole = std::max(sum, room);
    for (Column& column : columns) {
        float part = exceeds(sum, 0) ? column.width.resolve(em, room) / whole : 1.0f / count();
        column.width = {CSSLength::Percent, part * 100};
    }
    applyMinimumShare();
}

float TableColumns::getNaturalWidth(const Column& column) const {
    const BaseElement* element = column.hasImage() ? getElementAt(elements, column.imageIndex) : nullptr;
    if (!element || element->getType() != ElementType::Image) return em * column.textMeasure;
    return static_cast<float>(static_cast<const ImageElement*>(element)->getSize().width) * pictureScale;
}

void TableColumns::shareBetweenTwo() {
    Column& one = columns[0];
    Column& other = columns[1];
    bool oneGiven = exceeds(one.requested.value, 0);
    bool otherGiven = exceeds(other.requested.value, 0);
    if (oneGiven && otherGiven) return;
    if (oneGiven || otherGiven) {
        // A width of 100 in a room of 400 leaves 300 for the other column. If less than an em is
        // left, the sharing below goes on as if no width were given.
        float rest = room - (oneGiven ? one : other).requested.resolve(em, room);
        // A width that leaves the other column nothing can't be kept.
        if (rest >= em) {
            (oneGiven ? other : one).width = {CSSLength::Px, rest};
            return;
        }
    }

    constexpr float largestImageShare = 0.66f;
    constexpr float smallestShare = 0.2f;
    float natural = getNaturalWidth(one);
    float otherNatural = getNaturalWidth(other);
    float first = 0;
    if (room > natural + otherNatural) {
        // Natural widths of 100 and 150 in a room of 400 leave 150; half of that is more than an
        // em of 16, so the first column gets 116 and the other 284.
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
        int mine = std::clamp(static_cast<int>(characters * text / (text + otherText)), 1, characters - 1);
        int others =
            std::clamp(static_cast<int>(characters * otherText / (text + otherText)), 1, characters - 1);
        first = em * mine + (room - em * (mine + others)) / 2;
    }
    first = std::clamp(first, room * smallestShare, room * (1 - smallestShare));
    one.width = {CSSLength::Px, first};
    other.width = {CSSLength::Px, room - first};
}

void TableColumns::shareAmongMany() {
    int longestText = 0;
    float text = 0;
    float images = 0;
    float imageWidth = 0;
    float padding = 0;
    for (const Column& column : columns) {
        padding += column.sidePadding();
        if (column.hasImage()) {
            ++images;
            imageWidth += getNaturalWidth(column);
        } else {
            longestText = std::max(longestText, column.textMeasure);
            text += column.textMeasure;
        }
    }

    float paddingShare = padding / room * 100;
    float share = 100 - paddingShare;
    // Pictures count as the longest text; where there is none, they share by their widths.
    bool hasText = longestText >= 1;
    // Texts of 10 and 20 beside one picture make 50 parts, 20 of them the picture's. Without
    // padding the columns get 20, 40 and 40 percent.
    float parts = text + images * longestText;
    for (Column& column : columns) {
        float part = 0;
        if (hasText)
            part = (column.hasImage() ? longestText : column.textMeasure) / parts;
        else if (column.hasImage() && imageWidth > 0)
            part = getNaturalWidth(column) / imageWidth;
        column.width = {CSSLength::Percent, share * part};
    }
    for (Column& column : columns)
        if (padding > 0) column.width.value += paddingShare * column.sidePadding() / padding;
    if (hasText) applyMinimumShare();
}

// Columns that are too narrow for one character get what the others can spare.
void TableColumns::applyMinimumShare() {
    float sum = 0;
    for (const Column& column : columns)
        sum += column.width.value;
    // All widths must be percentages by now. Capped at the mean, the least never asks for more
    // than the others can spare. With a least of 4, shares of 1, 39 and 60 become 4, 37.8 and
    // 58.2.
    const float least = std::min(em / room * 100, sum / count());
    float missing = 0;
    float spare = 0;
    for (const Column& column : columns) {
        float more = column.width.value - least;
        (more < 0 ? missing : spare) += std::abs(more);
    }
    if (missing <= 0 || spare <= 0) return;
    for (Column& column : columns) {
        float& share = column.width.value;
        share = share < least ? least : share - missing * (share - least) / spare;
    }
}

// The most that fits: every line whole, short lines whole, words whole, words whole between thin paddings,
// smaller words. In a table that is too narrow even for that, the widest words are parted.
std::vector<float> TableColumns::findLeastWidths() {
    const float leastPaddingShare = edges.border > 0 ? 0.25f : 0.5f; // it parts columns where no line does
    const float equalShare = room / static_cast<float>(count());
    std::vector<float> widths(needs.size());
    // Each try overwrites widths, so the first one that fits is what is returned, and the last
    // failed one leaves its widths for the steps below. No column goes under an em.
    const auto fits = [&](const auto& widthOf) {
        for (size_t i = 0; i < needs.size(); ++i)
            widths[i] = std::max(widthOf(needs[i], exceeds(columns[i].requested.value, 0)), em);
        return !exceeds(std::accumulate(widths.begin(), widths.end(), 0.0f), room);
    };
    const auto word = [](const ColumnNeed& need, bool) { return need.word + need.padding; };
    const auto line = [&](const ColumnNeed& need, bool isGiven) {
        return isGiven ? word(need, true) : need.line + need.padding;
    };
    // With three columns in a room of 300, a line that needs 90 stays whole, and one that needs
    // 250 falls back to its word.
    const auto shortLine = [&](const ColumnNeed& need, bool isGiven) {
        return exceeds(line(need, isGiven), equalShare) ? word(need, isGiven) : line(need, isGiven);
    };
    if (fits(line) || fits(shortLine) || fits(word)) return widths;

    float words = 0;
    float paddings = 0;
    for (const ColumnNeed& need : needs) {
        words += need.word;
        paddings += need.padding;
    }
    paddingShare = std::clamp((room - words) / std::max(paddings, 1.0f), leastPaddingShare, 1.0f);
    if (fits([&](const ColumnNeed& need, bool) { return need.word + need.padding * paddingShare; }))
        return widths;

    const float leastContentScale = static_cast<float>(count()) * em > room ? smallestLetters : 0.5f;
    constexpr float longestWord = 10; // in em; for a longer one nothing else shrinks
    for (float& width : widths)
        width = std::min(width, longestWord * em);
    const float sum = std::accumulate(widths.begin(), widths.end(), 0.0f);
    // A sum of 500 in a room of 400 gives a scale of 0.8. If the least scale stops it earlier, the
    // columns are still too wide and are cut below.
    contentScale = std::clamp(room / sum, leastContentScale, 1.0f);
    for (float& width : widths)
        width *= contentScale;
    if (!exceeds(sum * contentScale, room)) return widths;

    std::vector<float> sorted = widths;
    std::ranges::sort(sorted);
    float rest = room;
    auto remaining = static_cast<float>(sorted.size());
    // Narrow columns keep their width and the others share the rest alike: of 50, 100 and 300 in a
    // room of 300, the first two stay and 150 is left for the last. As the sum is more than the
    // room, the loop breaks before remaining gets to 0.
    for (const float width : sorted) {
        if (width * remaining > rest) break;
        rest -= width;
        --remaining;
    }
    const float widest = rest / remaining;
    for (float& width : widths)
        width = std::min(width, widest);
    // Where the widest column is narrower than an em, the contents shrink with it: 12 at an em of
    // 16 gives 0.75.
    contentScale = std::min(contentScale, widest / em);
    return widths;
}

// The columns that have more give it in proportion.
void TableColumns::widenTo(const std::vector<float>& least) {
    float missing = 0;
    float spare = 0;
    float sum = 0;
    for (size_t i = 0; i < columns.size(); ++i) {
        const float width = columns[i].width.resolve(em, room);
        sum += width;
        (width < least[i] ? missing : spare) += std::abs(width - least[i]);
    }
    if (!exceeds(missing, 0)) return;
    // Unused room is used up first. Widths of 50, 150 and 200 that need 80, 100 and 100 in a room
    // of 400 lack 30 and have 150 to spare, so each surplus gives a fifth: 80, 140 and 180. A
    // share of at most 1 keeps the givers from falling under their own least.
    const float taken = std::max(0.0f, missing - std::max(0.0f, room - sum));
    const float share = spare > 0 ? std::min(taken / spare, 1.0f) : 0;
    for (size_t i = 0; i < columns.size(); ++i) {
        const float width = columns[i].width.resolve(em, room);
        const float more = width - least[i];
        columns[i].width = {CSSLength::Px, more < 0 ? least[i] : width - more * share};
    }
}

// A picture may show smaller than its file. What its column doesn't need goes to those whose lines break.
void TableColumns::narrowPictures() {
    // Below 0 for a column whose lines break, above 0 for a picture that can give, else 0. It
    // reads only its own column, so the last loop can change widths as it goes.
    const auto findSpare = [&](size_t i) {
        const float more = columns[i].width.resolve(em, room) - needs[i].line - needs[i].padding;
        const bool mayGive = columns[i].hasImage() && !exceeds(columns[i].requested.value, 0);
        return more < 0 ? more : mayGive ? std::max(more - em, 0.0f) : 0; // some air stays beside it
    };
    float missing = 0;
    float spare = 0;
    for (size_t i = 0; i < columns.size(); ++i)
        (findSpare(i) < 0 ? missing : spare) += std::abs(findSpare(i));
    // When there is less to spare than is missing, it is divided: columns that lack 60 and 20 get
    // 30 and 10 out of 40.
    const float moved = std::min(missing, spare);
    if (!exceeds(moved, 0)) return;
    for (size_t i = 0; i < columns.size(); ++i) {
        const float more = findSpare(i);
        const float share = more / (more < 0 ? missing : spare);
        columns[i].width = {CSSLength::Px, columns[i].width.resolve(em, room) - moved * share};
    }
}

float TableColumns::getContentWidth(const TdLabel& cell) const {
    const int first = cell.getColumn();
    const int end = std::min(first + cell.getColspan(), count());
    if (end <= first || room < 0) return 0;
    float sum = 0;
    for (int column = first; column < end; ++column)
        sum += columns[column].width.resolve(em, room);
    // The gaps that a cell spans belong to it: three columns of 100 with 6 between them make 312.
    return sum + static_cast<float>(end - first - 1) * edges.between();
}

float TableColumns::getOffset(int column, const BaseLabel& row) const {
    if (room < 0) return 0;
    float offset = edges.spacing + edges.around();
    if (row.getKind() != TagKind::Tr) return offset;
    const auto& tr = static_cast<const TrLabel&>(row);
    // Goes from cell to cell: one that spans two columns adds its whole width once and moves next
    // on by 2.
    for (int next = 0, child = 0; next < std::min(column, count());) {
        const TdLabel* cell = tr.findCellAtColumn(next, child);
        if (cell) offset += getContentWidth(*cell) + edges.between();
        next += cell ? cell->getColspan() : 1;
    }
    return offset;
}

}
