#pragma once

#include "platform/ui/UICollectionViewCell.h"
#include "platform/ui/UICollectionViewFlowLayout.h"
#include "platform/ui/UIScrollView.h"
#include "platform/ui/lists/ListChanges.h"
#include "platform/ui/lists/ReusePool.h"

#include <map>

class UICollectionView;

// What a collection shows.
class UICollectionViewDataSource {
public:
    virtual ~UICollectionViewDataSource() = default;
    virtual int numberOfSectionsInCollectionView(UICollectionView*) { return 1; }
    virtual int numberOfItemsInSection(UICollectionView*, int section) = 0;
    virtual Ref<UICollectionViewCell> cellForItem(UICollectionView*, const NSIndexPath&) = 0;
    virtual Ref<UICollectionReusableView>
    viewForSupplementaryElement(UICollectionView*, UICollectionElementKind, const NSIndexPath&) {
        return nullptr;
    }
};

// What a tap does, and the measures that a flow layout uses. Where nothing is said, the layout's own hold.
class UICollectionViewDelegate : public UIScrollViewDelegate {
public:
    virtual void willDisplayCell(UICollectionView*, UICollectionViewCell*, const NSIndexPath&) {}
    virtual void didEndDisplayingCell(UICollectionView*, UICollectionViewCell*, const NSIndexPath&) {}
    virtual bool shouldHighlightItem(UICollectionView*, const NSIndexPath&) { return true; }
    virtual bool shouldSelectItem(UICollectionView*, const NSIndexPath&) { return true; }
    virtual void didSelectItem(UICollectionView*, const NSIndexPath&) {}
    virtual void didDeselectItem(UICollectionView*, const NSIndexPath&) {}

    virtual QSizeF sizeForItem(UICollectionView*, UICollectionViewFlowLayout* layout, const NSIndexPath&) {
        return layout->itemSize();
    }
    virtual UIEdgeInsets insetForSection(UICollectionView*, UICollectionViewFlowLayout* layout,
                                         int /*section*/) {
        return layout->sectionInset();
    }
    virtual double minimumLineSpacingForSection(UICollectionView*, UICollectionViewFlowLayout* layout, int) {
        return layout->minimumLineSpacing();
    }
    virtual double minimumInteritemSpacingForSection(UICollectionView*, UICollectionViewFlowLayout* layout,
                                                     int) {
        return layout->minimumInteritemSpacing();
    }
    virtual QSizeF referenceSizeForHeader(UICollectionView*, UICollectionViewFlowLayout* layout,
                                          int /*section*/) {
        return layout->headerReferenceSize();
    }
    virtual QSizeF referenceSizeForFooter(UICollectionView*, UICollectionViewFlowLayout* layout,
                                          int /*section*/) {
        return layout->footerReferenceSize();
    }
};

// Items where its layout puts them. Only those in sight have cells, which are used again for others.
class UICollectionView : public UIScrollView {
    Q_OBJECT
    Q_PROPERTY(Ref<UICollectionViewLayout> collectionViewLayout READ collectionViewLayout WRITE
                   setCollectionViewLayout)
    Q_PROPERTY(Ref<UIView> backgroundView READ backgroundView WRITE setBackgroundView)
    Q_PROPERTY(bool allowsSelection MEMBER allowsSelection)
    Q_PROPERTY(bool allowsMultipleSelection MEMBER allowsMultipleSelection)
    Q_CLASSINFO("prototypes", "yes")
public:
    enum ScrollPosition { ScrollNone, ScrollStart, ScrollCentered, ScrollEnd }; // along the scrolling

    UICollectionView() : UICollectionView(QRectF(), make<UICollectionViewFlowLayout>()) {}
    UICollectionView(const QRectF& frame, const Ref<UICollectionViewLayout>& layout);
    ~UICollectionView() override;

    Weak<UICollectionViewDataSource> dataSource() const { return dataSource_; }
    void setDataSource(const Weak<UICollectionViewDataSource>& dataSource);
    Weak<UICollectionViewDelegate> delegate() const { return delegate_; }
    void setDelegate(const Weak<UICollectionViewDelegate>& delegate);
    UICollectionViewLayout* collectionViewLayout() const { return layout.get(); }
    void setCollectionViewLayout(const Ref<UICollectionViewLayout>& layout);

    // Cells, headers and footers by identifier: from a class, from a layout file, or as the maker makes them.
    void registerClass(const QString& className, const QString& identifier);
    void registerNib(const QString& nibName, const QString& identifier);
    void registerCell(const QString& identifier, const ReusePool::Maker& maker);
    void registerPrototype(const QString& identifier, const ReusePool::Maker& maker) override {
        registerCell(identifier, maker);
    }
    template <typename Cell>
    void registerClass(const QString& identifier) {
        registerCell(identifier, [] { return make<Cell>(); });
    }
    // Null for an identifier that nobody has registered.
    Ref<UICollectionViewCell> dequeueReusableCell(const QString& identifier);
    Ref<UICollectionReusableView> dequeueReusableSupplementaryView(const QString& identifier);

    UIView* backgroundView() const { return background.get(); } // behind the items, standing still
    void setBackgroundView(const Ref<UIView>& view);

    void reloadData();
    int numberOfSections();
    int numberOfItemsInSection(int section);

    // Changes in step with the data source, which has changed already. In a batch, deletions, reloads and
    // moves name items as they were before, insertions as they will be after all of them.
    void performBatchUpdates(const std::function<void()>& updates, const Completion& completion = {});
    void insertItems(const NSIndexPaths& paths);
    void deleteItems(const NSIndexPaths& paths);
    void reloadItems(const NSIndexPaths& paths);
    void moveItem(const NSIndexPath& from, const NSIndexPath& to);
    void insertSections(const QList<int>& sections);
    void deleteSections(const QList<int>& sections);
    void reloadSections(const QList<int>& sections);

    // Cells in sight; null or no path for all others.
    UICollectionViewCell* cellForItem(const NSIndexPath& path) const;
    QList<UICollectionViewCell*> visibleCells() const;
    NSIndexPaths indexPathsForVisibleItems() const;
    NSIndexPath indexPathForCell(const UICollectionViewCell* cell) const;
    NSIndexPath indexPathForItemAtPoint(const QPointF& point);
    void scrollToItem(const NSIndexPath& path, ScrollPosition position, bool animated);

    bool allowsSelection = true;
    bool allowsMultipleSelection = false;
    // Neither asks nor tells the delegate.
    void selectItem(const NSIndexPath& path, bool animated, ScrollPosition position = ScrollNone);
    void deselectItem(const NSIndexPath& path, bool animated);

    void layoutSubviews() override;
    bool edgesMeasureContent() const override { return false; }

protected:
    UIScrollViewDelegate* scrollDelegate() const override { return delegate_.get(); }
    QPointF restingOffset(const QPointF& proposed, const QPointF& velocity) const override {
        return layout->targetContentOffset(proposed, velocity);
    }

private:
    friend class UICollectionViewCell;
    friend class UICollectionViewLayout;
    using Attributes = UICollectionViewLayoutAttributes;
    using Place = std::pair<UICollectionElementKind, NSIndexPath>;
    struct Arrivals { // how items come in while a change is shown
        const ListChanges& changes;
        QHash<NSIndexPath, QRectF> before; // by their new paths
    };

    UICollectionViewDelegate& asked() const;
    void load();
    void prepareIfNeeded();
    void forgetViews();
    void layOutItems();
    void show(const Attributes& attributes);
    Ref<UICollectionReusableView> makeView(const Attributes& attributes);
    Ref<UICollectionReusableView> take(const QString& identifier);
    void retire(const Place& place, const Ref<UICollectionReusableView>& view);
    void removeRetired();

    void change(const std::function<void()>& note);
    void showChanges(ListChanges changes, const Completion& completion);
    QList<Ref<UIView>> placeViewsAnew(const ListChanges& changes);

    void pressCell(UICollectionViewCell& cell);
    void releaseCell(UICollectionViewCell& cell, bool isInside);
    void tapped(const NSIndexPath& path);

    Weak<UICollectionViewDataSource> dataSource_;
    Weak<UICollectionViewDelegate> delegate_;
    Ref<UICollectionViewLayout> layout;
    Ref<UIView> background;
    NSIndexPaths selection;

    QList<int> counts; // of the items in each section
    bool isLoaded = false;
    bool isPrepared = false;
    QRectF preparedFor;                                   // bounds
    std::map<Place, Ref<UICollectionReusableView>> views; // in sight
    QList<Ref<UIView>> retired;                           // still in the tree
    ReusePool pool;
    bool isLayingOut = false;
    QPointer<UICollectionViewCell> pressed;

    int openUpdates = 0;
    ListChanges pending;
    Arrivals* arrivals = nullptr;
};
