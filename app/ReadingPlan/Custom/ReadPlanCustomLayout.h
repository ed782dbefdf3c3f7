#pragma once

#include "platform/ui/UICollectionViewLayout.h"

// One line of covers, three on a page, for up to two pages.
class ReadPlanCustomLayout : public UICollectionViewLayout {
    Q_OBJECT
public:
    static constexpr int visibleCount = 3;
    static constexpr QSizeF itemSize{98, 122};

    QSizeF collectionViewContentSize() const override;
    QList<Attributes> layoutAttributesForElementsInRect(const QRectF&) const override;
    Attributes layoutAttributesForItem(const NSIndexPath& path) const override;
};
