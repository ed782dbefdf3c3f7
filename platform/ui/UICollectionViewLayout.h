#pragma once

#include "platform/core/Object.h"
#include "platform/ui/NSIndexPath.h"
#include "platform/ui/UIGeometry.h"

#include <QTransform>

class UICollectionView;

enum class UICollectionElementKind { Cell, SectionHeader, SectionFooter };

// Where and how a collection shows one of its views.
struct UICollectionViewLayoutAttributes {
    NSIndexPath indexPath; // of a header or footer: its section, row 0
    UICollectionElementKind kind = UICollectionElementKind::Cell;
    QRectF frame;
    QTransform transform;
    double alpha = 1;
    double zIndex = 0;
    bool hidden = false;
};

// Decides where the items of a collection lie. Subclasses answer the questions; prepareLayout() is called
// before them whenever something has changed.
class UICollectionViewLayout : public Object {
    Q_OBJECT
public:
    using Attributes = UICollectionViewLayoutAttributes;

    UICollectionView* collectionView() const { return view; }

    virtual void prepareLayout() {}
    virtual QSizeF collectionViewContentSize() const = 0;
    virtual QList<Attributes> layoutAttributesForElementsInRect(const QRectF& rect) const = 0;
    virtual Attributes layoutAttributesForItem(const NSIndexPath& path) const = 0;
    virtual Attributes layoutAttributesForSupplementaryView(UICollectionElementKind, int /*section*/) const {
        return {};
    }
    // Asked on every scroll; a new size always makes a new layout.
    virtual bool shouldInvalidateLayoutForBoundsChange(const QRectF& /*newBounds*/) const { return false; }
    // Where a flick may come to rest.
    virtual QPointF targetContentOffset(const QPointF& proposed, const QPointF& /*velocity*/) const {
        return proposed;
    }
    void invalidateLayout();

private:
    friend class UICollectionView;
    UICollectionView* view = nullptr;
};
