#pragma once

#include "app/UserCenter/Lists/DeedHeadlineView.h"
#include "app/UserCenter/Lists/ListedItemCell.h"
#include "app/ZQ50UI/Widgets/ZQ50CoverView.h"
#include "platform/ui/UIButton.h"

class PublishArticleModel;
class StoreUpModel_Article;
class StoreUpModel_Post;

// The rows of collections on the personal main page.

class ZQStoreUpBookCell : public ListedItemCell {
    Q_OBJECT
    FIELD(Ref<DeedHeadlineView>, headlineView)
    FIELD(Ref<ZQ50CoverView>, bookCoverImageView)
    FIELD(Ref<UILabel>, bookAuthorLabel)
    FIELD(Ref<UILabel>, bookPriceLabel)

public:
    void setModel(const QVariant& model) override;
};

// A collected post or article, or a published article, in the layouts ZQStoreUpCell_Style1 to 7.
class ZQStoreUpNormalCell : public ListedItemCell {
    Q_OBJECT
    FIELD(Ref<DeedHeadlineView>, headlineView)
    FIELD(Ref<UILabel>, fromLabel)
    FIELD(Ref<UIButton>, barNameButton) // the name of a bar, a channel or a column

public:
    void setModel(const QVariant& model) override;
    Q_SLOT void tapSource() { notifyEvent(Source, barNameButton); }

private:
    void showCollected(StoreUpItem& item, const QString& thing);
    void showPost(StoreUpModel_Post& post);
    void showArticle(StoreUpModel_Article& article);
    void showPublished(const PublishArticleModel& article);
    template <typename Article>
    void showTextsOfArticle(const Article& article);
};
