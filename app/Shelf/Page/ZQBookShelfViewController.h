#pragma once

#include "app/Shared/Widgets/ScrollViewContainer.h"
#include "app/Shelf/BookSelection.h"
#include "app/Shelf/Groups/ShelfArrangement.h"
#include "app/ZQFramework/Controller/ZQTabBarController.h"
#include "platform/ui/UICollectionView.h"

class UIButton;

// The groups and books of the shelf, as a grid of covers or as a list, and after them the way to the store.
class ZQBookShelfViewController : public ZQTabBarViewController,
                                  public ZQScrollViewContainerProtocol,
                                  public UICollectionViewDataSource,
                                  public UICollectionViewDelegate {
    Q_OBJECT
    FIELD(Ref<UICollectionView>, collectionView)
    FIELD(Ref<UIView>, emptyView)
    FIELD(Ref<NSLayoutConstraint>, emptyViewTop)
    FIELD(Ref<UIView>, editBar)
    FIELD(Ref<NSLayoutConstraint>, editBarBottom)
    FIELD(QList<Ref<UIButton>>, editButtons)
public:
    UIScrollView* scrollView() override;
    void standBelowHeader() override; // and there nothing can be edited
    void reloadBooks();
    void setIsEditing(bool editing); // taps then choose books, to be moved into a group or removed

    Q_SLOT void gotoBookStore();
    Q_SLOT void askForGroup();
    Q_SLOT void askToRemove();

    void loadView() override;
    void buildData() override;
    void buildUI() override;
    void layoutUI() override;
    void viewWillAppear(bool animated) override;

    int numberOfItemsInSection(UICollectionView*, int section) override;
    Ref<UICollectionViewCell> cellForItem(UICollectionView*, const NSIndexPath& path) override;
    void didSelectItem(UICollectionView*, const NSIndexPath& path) override;
    QSizeF sizeForItem(UICollectionView*, UICollectionViewFlowLayout* layout, const NSIndexPath&) override;
    UIEdgeInsets insetForSection(UICollectionView*, UICollectionViewFlowLayout* layout, int) override;
    double minimumLineSpacingForSection(UICollectionView*, UICollectionViewFlowLayout* layout, int) override;

protected:
    virtual ShelfItems itemsToShow() const { return ShelfArrangement::items(); }
    virtual bool leadsToStore() const { return true; }
    virtual void showBarItems() {} // those that the navigation bar has while nothing is edited
    virtual void showState();

    ShelfItems items;
    QString restingTitle; // while nothing is edited
    bool isEditing = false;

private:
    void showItems(const ShelfItems& now);
    void reloadIfChanged();
    void tapBook(const NSIndexPath& path);
    void choose(const ShelfItem& item);
    bool isChosen(const ShelfItem& item) const;
    void showEditing();
    void finishEditing(const std::function<void(const QStringList& bookIds)>& change);

    BookSelection selection;
    bool offersEditing = true; // by a long press
};
