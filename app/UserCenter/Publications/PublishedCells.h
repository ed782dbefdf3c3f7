#pragma once

#include "app/UserCenter/Lists/ListedItemCell.h"

// A PublishPostModel, in the layouts PostPublishCell_….
class PostPublishCell_Base : public ListedItemCell {
    Q_OBJECT
    FIELD(Ref<UILabel>, lblTotalVoteCount)

public:
    void awakeFromNib() override;
    void setModel(const QVariant& model) override;

private:
    Subscription votes;
};

// A PublishArticleModel, in the layouts ArticlePublishCell_BigImage and StrategyPublishedCell.
class ArticlePublishCell_Base : public ListedItemCell {
    Q_OBJECT
    FIELD(Ref<UILabel>, lblPublishDate)

public:
    void setModel(const QVariant& model) override;
};
