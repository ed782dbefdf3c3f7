#pragma once

#include "app/UserCenter/Shelf/Import/ZQImportBookManager.h"
#include "app/ZQFramework/Controller/ZQTabBarController.h"
#include "platform/ui/UICollectionView.h"

// The shelf tab: all books in a grid, the one used last first, and after them the way to the store.
class BookShelfNewViewController : public ZQTabBarViewController,
                                   public UICollectionViewDataSource,
                                   public UICollectionViewDelegate,
                                   public ZQImportBookManagerDelegate {
    Q_OBJECT
    FIELD(Ref<UICollectionView>, collectionView)
    FIELD(Ref<UIView>, emptyView)
public:
    void reloadBooks();
    void setIsEditing(bool editing); // each book then has a button that removes it

    Q_SLOT void gotoBookStore();

    void buildData() override;
    void buildUI() override;
    void layoutUI() override;
    void viewWillAppear(bool animated) override;
    void viewDidAppear(bool animated) override;

    int numberOfItemsInSection(UICollectionView*, int section) override;
    Ref<UICollectionViewCell> cellForItem(UICollectionView*, const NSIndexPath& path) override;
    void didSelectItem(UICollectionView*, const NSIndexPath& path) override;
    void importBookManagerDidHandleNewImportedFile(const QString&) override { reloadBooks(); }

private:
    void userDidChange();
    void showState();
    void openBook(const Ref<ZQEBook>& book);
    void askToRemove(const Ref<ZQEBook>& book);
    void remove(const ZQEBook& book);

    const Ref<UIBarButtonItem> editButton = make<UIBarButtonItem>();
    QList<Ref<ZQEBook>> books;
    bool isEditing = false;
};
