#pragma once

#include "app/ZQ50UI/Table/ZQ50TableViewCell.h"

// How a post's page words its counts.
namespace PostCounts {
QString praise(qint64 count);
QString comments(qint64 count);
QString views(qint64 count);
}

// The counts of a post whose header has none, as a row. Its model is the BarPostListModel.
class PraiseAndCommentsCountCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<UILabel>, praiseLable)
    FIELD(Ref<UILabel>, commentLabel)
    FIELD(Ref<UILabel>, viewsLabel)

public:
    void setModel(const QVariant& model) override;

private:
    Subscription following;
};
