/*
 * Declares a layout whose setters keep measures and whose prepareLayout() turns a section's
 * measures into stored frames. Each setter goes through change(), which invalidates the layout
 * only when the value differs. The content size and the attributes are then read from what the
 * last prepareLayout() stored, so they lag behind a setter until it runs again.
 */
#pragma once

#include "platform/ui/UICollectionViewLayout.h"

// Items in lines, one line after the other, with a header and a footer for each section.
// The collection's delegate may give other measures for each item and section.
class UICollectionViewFlowLayout : public UICollectionViewLayout {
    Q_OBJECT
    Q_PROPERTY(QSizeF itemSize READ itemSize WRITE setItemSize)
    Q_PROPERTY(double minimumLineSpacing READ minimumLineSpacing WRITE setMinimumLineSpacing)
    Q_PROPERTY(double minimumInteritemSpacing READ minimumInteritemSpacing WRITE setMinimumInteritemSpacing)
    Q_PROPERTY(UIEdgeInsets sectionInset READ sectionInset WRITE setSectionInset)
    Q_PROPERTY(ScrollDirection scrollDirection READ scrollDirection WRITE setScrollDirection)
    Q_PROPERTY(QSizeF headerReferenceSize READ headerReferenceSize WRITE setHeaderReferenceSize)
    Q_PROPERTY(QSizeF footerReferenceSize READ footerReferenceSize WRITE setFooterReferenceSize)
public:
    // With Vertical a line is a row and lines follow downwards; with Horizontal a line is a column
    // and lines follow to the right.
    enum ScrollDirection { Vertical, Horizontal };
    Q_ENUM(ScrollDirection)

    const QSizeF& itemSize() const { return itemSize_; }
    void setItemSize(const QSizeF& size) { change(itemSize_, size); }
    double minimumLineSpacing() const { return lineSpacing; }
    void setMinimumLineSpacing(double spacing) { change(lineSpacing, spacing); }
    double minimumInteritemSpacing() const { return itemSpacing; }
    void setMinimumInteritemSpacing(double spacing) { change(itemSpacing, spacing); }
    const UIEdgeInsets& sectionInset() const { return inset; }
    void setSectionInset(const UIEdgeInsets& sectionInset) { change(inset, sectionInset); }
    ScrollDirection scrollDirection() const { return direction; }
    void setScrollDirection(ScrollDirection scrollDirection) { change(direction, scrollDirection); }
    // Only the measure along the scrolling counts; 0 for none.
    const QSizeF& headerReferenceSize() const { return headerSize; }
    void setHeaderReferenceSize(const QSizeF& size) { change(headerSize, size); }
    const QSizeF& footerReferenceSize() const { return footerSize; }
    void setFooterReferenceSize(const QSizeF& size) { change(footerSize, size); }

    void prepareLayout() override;
    QSizeF collectionViewContentSize() const override { return contentSize; }
    QList<Attributes> layoutAttributesForElementsInRect(const QRectF& rect) const override;
    Attributes layoutAttributesForItem(const NSIndexPath& path) const override;
    Attributes layoutAttributesForSupplementaryView(UICollectionElementKind kind, int section) const override;

private:
    template <typename T>
    void change(T& member, const T& value) {
        // Setting an equal value again costs no new layout.
        if (member == value) return;
        member = value;
        invalidateLayout();
    }

    // Lines starting at items 0 and 3 in a section of five hold items 0 to 2 and 3 to 4.
    struct Line {
        int firstItem;
        double start; // along the scrolling
        double end;
    };
    // The rects are in x and y of the content, while `start` and `end` are measured along the
    // scrolling and take in header, footer and insets.
    struct Section {
        QRectF header;
        QRectF footer;
        QList<QRectF> items;
        QList<Line> lines;
        double start = 0;
        double end = 0;
    };

    class Measures; // of one section, as the delegate gives them
    // The last parameter is the breadth of the collection within its content inset, not yet
    // reduced by the section's own.
    double addSection(int number, double start, double across);
    void addLine(Section& section, const Measures& measures, const QList<QSizeF>& sizes, bool isLast);
    // A size of 50 by 80 is 80 along and 50 across when scrolling is vertical, and the other way
    // round when it is horizontal.
    double along(const QSizeF& size) const { return direction == Vertical ? size.height() : size.width(); }
    double across(const QSizeF& size) const { return direction == Vertical ? size.width() : size.height(); }
    // The way back from these measures: rect(100, 10, 80, 50) lies at x 10, y 100 when vertical,
    // at x 100, y 10 when horizontal.
    QRectF rect(double start, double side, double length, double breadth) const;

    // Measures does not read the item size, spacings, inset or header and footer sizes from these
    // fields; it asks the delegate and hands it the layout.
    QSizeF itemSize_{50, 50};
    double lineSpacing = 10;
    double itemSpacing = 10;
    UIEdgeInsets inset;
    ScrollDirection direction = Vertical;
    QSizeF headerSize{0, 0};
    QSizeF footerSize{0, 0};
    // Derived data: cleared and built anew by each prepareLayout().
    QList<Section> sections;
    QSizeF contentSize{0, 0};
};
