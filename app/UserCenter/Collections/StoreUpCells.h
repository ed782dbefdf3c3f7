#pragma once

#include "app/Common/UserIconView.h"
#include "app/UserCenter/Lists/ListedItemCell.h"
#include "app/ZQ50UI/Widgets/ZQ50CoverView.h"

// The rows of the three pages of collections.

class BookCollectCell : public ListedItemCell {
    Q_OBJECT
    FIELD(Ref<ZQ50CoverView>, bookCover)
    FIELD(Ref<UILabel>, bookAuthor)
    FIELD(Ref<UILabel>, bookPrice)
    FIELD(Ref<UILabel>, collectTime)

public:
    void setModel(const QVariant& model) override;
};

// In the layouts PostStoreCell_….
class PostStoreCell_Basic : public ListedItemCell {
    Q_OBJECT
    FIELD(Ref<UserIconView>, userIconView)
    FIELD(Ref<UILabel>, lblPublisher)
    FIELD(Ref<UIImageView>, titleImageView) // the badge of a bar's master

public:
    void awakeFromNib() override;
    void setModel(const QVariant& model) override;
};

// In the layouts ArticleStoreCell_….
class ArticleStoreCell_Basic : public ListedItemCell {
    Q_OBJECT

public:
    void awakeFromNib() override;
    void setModel(const QVariant& model) override;
};
