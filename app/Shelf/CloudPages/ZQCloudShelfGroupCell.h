/*
 * Declares a cell that gets its whole content from one showGroup() call.
 */
#pragma once

#include "app/Shared/Books/ZQCloudShelfBaseCell.h"
#include "platform/ui/UIImageView.h"
#include "platform/ui/UILabel.h"

struct ZQCloudBooksGroup;

// A group of cloud books, with its first covers.
class ZQCloudShelfGroupCell : public ZQCloudShelfBaseCell {
    Q_OBJECT
    FIELD(Ref<UILabel>, groupNameLabel)
    FIELD(Ref<UILabel>, numLabel)
    FIELD(QList<Ref<UIImageView>>, coverImageViews)
    FIELD(Ref<UIView>, booksContentView)
public:
    static inline const QString identifier = "ZQCloudShelfGroupCell";

    void showGroup(const ZQCloudBooksGroup& group);

    void prepareForReuse() override;
    bool pointInside(const QPointF& point, const UIEvent* event) const override;
};
