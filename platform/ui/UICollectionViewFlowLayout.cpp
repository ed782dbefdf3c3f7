/*
 * Sets items in lines, section after section, and finds those that touch a given rect.
 * prepareLayout() has to run before the lookups: for each section it has Measures ask the
 * delegate, addSection() break the items into lines and addLine() fix their frames. The sums are
 * done along and across the scrolling, and rect() turns the results into x and y, so the same
 * steps serve both directions. The lookups just read the stored `sections`.
 */
#include "platform/ui/UICollectionViewFlowLayout.h"

#include "platform/core/Classes.h"
#include "platform/ui/UICollectionView.h"

#include <algorithm>
#include <cmath>

REGISTER_CLASS(UICollectionViewFlowLayout)

namespace {
constexpr double tolerance = 0.01; // of sums that should be equal

// Rounds down to a multiple of one half: 10.7 gives 10.5, 10.3 gives 10.
double downToPixels(double length) { return std::floor(length * 2) / 2; }
}

// Asks for all measures of one section in its constructor. Insets, header and footer are turned
// into lengths along or across the scrolling here, so that addSection() and addLine() need not
// look at the direction; `sizes` stay as given.
class UICollectionViewFlowLayout::Measures {
public:
    Measures(UICollectionViewFlowLayout& layout, int section, double whole) {
        UICollectionView* view = layout.collectionView();
        // Stands in when the collection has no delegate, so that the questions below need no test
        // for null.
        static UICollectionViewDelegate nobody;
        const auto delegate = view->delegate();
        UICollectionViewDelegate& asked = delegate ? *delegate.get() : nobody;
        const UIEdgeInsets inset = asked.insetForSection(view, &layout, section);
        const bool isVertical = layout.direction == Vertical;
        before = isVertical ? inset.top() : inset.left();
        after = isVertical ? inset.bottom() : inset.right();
        side = isVertical ? inset.left() : inset.top();
        // What a line may fill: a whole breadth of 320 with insets of 10 on both sides leaves 300.
        room = whole - side - (isVertical ? inset.right() : inset.bottom());
        lineSpacing = asked.minimumLineSpacingForSection(view, &layout, section);
        itemSpacing = asked.minimumInteritemSpacingForSection(view, &layout, section);
        header = layout.along(asked.referenceSizeForHeader(view, &layout, section));
        footer = layout.along(asked.referenceSizeForFooter(view, &layout, section));
        const int count = view->numberOfItemsInSection(section);
        sizes.reserve(count);
        for (int item = 0; item < count; ++item)
            sizes.append(asked.sizeForItem(view, &layout, {section, item}));
    }

    double before, after, side, room;
    double lineSpacing, itemSpacing;
    double header, footer;
    QList<QSizeF> sizes;
};

QRectF UICollectionViewFlowLayout::rect(double start, double side, double length, double breadth) const {
    return direction == Vertical ? QRectF(side, start, breadth, length)
                                 : QRectF(start, side, length, breadth);
}

void UICollectionViewFlowLayout::prepareLayout() {
    sections.clear();
    UICollectionView* view = collectionView();
    const UIEdgeInsets& inset = view->contentInset();
    const QSizeF room(view->width() - inset.left() - inset.right(),
                      view->height() - inset.top() - inset.bottom());
    // Each section starts where the one before it ended; the last end becomes the length of the
    // content.
    double end = 0;
    for (int section = 0; section < view->numberOfSections(); ++section)
        end = addSection(section, end, across(room));
    contentSize = rect(0, 0, end, across(room)).size();
}

// Answers where the section ends.
double UICollectionViewFlowLayout::addSection(int number, double start, double whole) {
    const Measures measures(*this, number, whole);
    Section section;
    section.start = start;
    // Header and footer take the whole breadth, beyond the section's side insets; `before` and
    // `after` part them from the items.
    section.header = rect(start, 0, measures.header, whole);
    section.end = start + measures.header + measures.before;

    QList<QSizeF> line;
    double used = 0;
    for (const QSizeF& size : measures.sizes) {
        // With a room of 300, spacing 10 and items 100 broad, two items use 210 and a third would
        // need 320, so it opens a new line. The test for an empty line lets an item broader than
        // the room have a line of its own, and the tolerance keeps rounding errors from breaking a
        // line that just fits.
        if (!line.isEmpty() && used + measures.itemSpacing + across(size) > measures.room + tolerance) {
            addLine(section, measures, line, false);
            line.clear();
        }
        used = line.isEmpty() ? across(size) : used + measures.itemSpacing + across(size);
        line.append(size);
    }
    if (!line.isEmpty()) addLine(section, measures, line, true);

    section.end += measures.after;
    section.footer = rect(section.end, 0, measures.footer, whole);
    section.end += measures.footer;
    sections.append(section);
    return section.end;
}

// A full line is spread over all of its room. The last one keeps to the columns of the lines above it.
void UICollectionViewFlowLayout::addLine(Section& section, const Measures& measures,
                                         const QList<QSizeF>& sizes, bool isLast) {
    double used = 0, length = 0;
    for (const QSizeF& size : sizes) {
        used += across(size);
        length = std::max(length, along(size));
    }
    int columns = sizes.size();
    const double breadth = across(sizes.first());
    const bool isEven =
        std::all_of(sizes.begin(), sizes.end(), [&](const QSizeF& size) { return across(size) == breadth; });
    // Counts the columns that a full line of such items would have. One item of 100 left over in a
    // room of 300 with spacing 10 gives int(310.01 / 110) = 2 columns, so it is spaced as if a
    // second stood beside it and lies under the first column. A breadth of 0 is left out, as the
    // step could then be 0 too.
    if (isLast && isEven && breadth > 0) {
        const double step = breadth + measures.itemSpacing;
        columns = std::max(columns, int((measures.room + measures.itemSpacing + tolerance) / step));
        used = columns * breadth;
    }
    const bool spreads = columns > 1 && (!isLast || isEven);
    // Two columns of 100 in a room of 300 get a gap of 100. A last line of uneven items keeps the
    // minimum spacing.
    const double spacing =
        spreads ? std::max(0.0, measures.room - used) / (columns - 1) : measures.itemSpacing;
    // A single column is centred: an item of 200 in a room of 300 moves in by 50. One broader than
    // the room stays at the side.
    double side = measures.side + (columns == 1 ? std::max(0.0, measures.room - used) / 2 : 0);
    // Line spacing lies between lines only, so the first line follows the inset directly.
    const double start = section.end + (section.lines.isEmpty() ? 0 : measures.lineSpacing);
    section.lines.append({int(section.items.size()), start, start + length});
    for (const QSizeF& size : sizes) {
        // Items shorter than the line are centred in it: 35 in a line of 50 starts 7.5 further on.
        const double middle = downToPixels((length - along(size)) / 2);
        // The tolerance keeps a sum such as 109.999 from falling to 109.5. `side` itself stays
        // unrounded, so that the roundings don't add up along the line.
        section.items.append(rect(start + middle, downToPixels(side + tolerance), along(size), across(size)));
        side += across(size) + spacing;
    }
    section.end = start + length;
}

QList<UICollectionViewLayoutAttributes>
UICollectionViewFlowLayout::layoutAttributesForElementsInRect(const QRectF& rect) const {
    const double first = direction == Vertical ? rect.top() : rect.left();
    const double last = direction == Vertical ? rect.bottom() : rect.right();
    QList<Attributes> found;
    const auto add = [&](const Attributes& attributes) {
        // A header or footer of length 0 is an empty rect, which intersects nothing, and so is not
        // answered.
        if (attributes.frame.intersects(rect)) found.append(attributes);
    };
    const auto endsBefore = [](const auto& part, double place) { return part.end <= place; };
    // The binary search relies on sections, and below on lines, being stored in order along the
    // scrolling. One that ends exactly at `first` is skipped.
    auto section = std::lower_bound(sections.begin(), sections.end(), first, endsBefore);
    for (; section != sections.end() && section->start < last; ++section) {
        const int number = int(section - sections.begin());
        add(layoutAttributesForSupplementaryView(UICollectionElementKind::SectionHeader, number));
        const QList<Line>& lines = section->lines;
        auto line = std::lower_bound(lines.begin(), lines.end(), first, endsBefore);
        for (; line != lines.end() && line->start < last; ++line) {
            // A line stores just its first item; it ends where the next line begins, or with the
            // section's last item.
            const int end = line + 1 == lines.end() ? int(section->items.size()) : (line + 1)->firstItem;
            for (int item = line->firstItem; item < end; ++item)
                add(layoutAttributesForItem({number, item}));
        }
        add(layoutAttributesForSupplementaryView(UICollectionElementKind::SectionFooter, number));
    }
    return found;
}

UICollectionViewLayoutAttributes
UICollectionViewFlowLayout::layoutAttributesForItem(const NSIndexPath& path) const {
    // value() answers a default for an unknown path, so the frame is then empty.
    return {path, UICollectionElementKind::Cell, sections.value(path.section).items.value(path.row)};
}

UICollectionViewLayoutAttributes
UICollectionViewFlowLayout::layoutAttributesForSupplementaryView(UICollectionElementKind kind,
                                                                 int section) const {
    // The section must be one that prepareLayout() has laid out, as the index is not checked here.
    const Section& found = sections[section];
    return {{section, 0}, kind, kind == UICollectionElementKind::SectionHeader ? found.header : found.footer};
}

#include "moc_UICollectionViewFlowLayout.cpp"
