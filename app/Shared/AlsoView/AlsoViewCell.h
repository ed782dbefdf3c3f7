#pragma once

#include "app/Shared/AlsoView/AlsoViewCellDataSource.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCell.h"
#include "platform/ui/UICollectionView.h"
#include "platform/ui/UILabel.h"
#include "platform/ui/UIPageControl.h"

// A strip of books, three a page. Its model is an AlsoViewCellDataSource. A tap on a book sends event 0 with
// the book's index as the fourth value.
class AlsoViewCell : public ZQ50BindableTableViewCell,
                     public UICollectionViewDataSource,
                     public UICollectionViewDelegate {
    Q_OBJECT
    FIELD(Ref<UICollectionView>, collectionView)
    FIELD(Ref<UIPageControl>, pageControl)
public:
    void awakeFromNib() override;
    void setModel(const QVariant& model) override;

    int numberOfItemsInSection(UICollectionView*, int) override;
    Ref<UICollectionViewCell> cellForItem(UICollectionView*, const NSIndexPath& path) override;
    QSizeF sizeForItem(UICollectionView*, UICollectionViewFlowLayout*, const NSIndexPath&) override;
    bool shouldHighlightItem(UICollectionView*, const NSIndexPath& path) override;
    void didSelectItem(UICollectionView*, const NSIndexPath& path) override;
    void scrollViewDidScroll(UIScrollView*) override;

private:
    int pageCount() const;

    Ref<AlsoViewCellDataSource> source;
    Subscription books;
};

// One book of the strip.
class AlsoViewBookCell : public UICollectionViewCell {
    Q_OBJECT
    FIELD(QList<Ref<UIView>>, bindViews)
    FIELD(Ref<UILabel>, authorLabel)
public:
    void show(const Ref<AlsoViewBookModel>& book, bool withAuthor); // nothing for null
};
