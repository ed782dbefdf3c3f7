#pragma once

#include "app/ZQFramework/Controller/ZQTabBarController.h"
#include "app/ZQFramework/Store/Records/ZQEBook.h"
#include "platform/ui/UICollectionView.h"

// All books in a grid, the one used last first, and after them the way to the store.
class ZQBookShelfViewController : public ZQTabBarViewController,
                                  public UICollectionViewDataSource,
                                  public UICollectionViewDelegate {
    Q_OBJECT
    FIELD(Ref<UICollectionView>, collectionView)
    FIELD(Ref<UIView>, emptyView)
    FIELD(Ref<NSLayoutConstraint>, emptyViewTop)
public:
    UIScrollView* scrollView();
    void reloadBooks();
    void setIsEditing(bool editing); // each book then has a button that removes it

    Q_SLOT void gotoBookStore();

    void loadView() override;
    void buildData() override;
    void buildUI() override;
    void layoutUI() override;
    void viewWillAppear(bool animated) override;

    int numberOfItemsInSection(UICollectionView*, int section) override;
    Ref<UICollectionViewCell> cellForItem(UICollectionView*, const NSIndexPath& path) override;
    void didSelectItem(UICollectionView*, const NSIndexPath& path) override;

protected:
    virtual void showState();

    QList<Ref<ZQEBook>> books;
    bool isEditing = false;

private:
    void reloadIfChanged();
    void tapBook(const NSIndexPath& path);
    void askToRemove(const Ref<ZQEBook>& book);
    void remove(const ZQEBook& book);
};
