/*
 * Declares the row for a review and its optional book. The two slots are for taps on the author
 * and on the book; they need a model to have been set.
 */
#pragma once

#include "app/Home/SubHome/SectionModels.h"
#include "app/Shared/Feed/FeedCellViews.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCell.h"
#include "app/ZQ50UI/Widgets/ZQ50CoverView.h"

// A FeaturedReview. It praises by itself, and tells the page of the other taps (SubHomeEvent).
class FeaturedBookReviewsCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<ZQ50CoverView>, bookCoverView)
    FIELD(Ref<UILabel>, titleLabel)
    FIELD(Ref<UILabel>, nameLabel)
    FIELD(Ref<UILabel>, bookNameLabel)
    FIELD(Ref<UILabel>, contentLabel)
    FIELD(Ref<FeedCountersView>, countersView)
public:
    void awakeFromNib() override;
    void setModel(const QVariant& model) override;

    Q_SLOT void toAuthor();
    Q_SLOT void toBookdetail();

private:
    void showBook(const Ref<BookInfo>& book);
    void praise();

    // The pair on screen, replaced by each setModel(), even by null; the slots and praise() read
    // it without a check.
    Ref<FeaturedReview> shown;
};
