/*
 * Declares the edit page, which is also the delegate of the group panels it opens. The panels keep
 * no ticks of their own but ask this page.
 */
#pragma once

#include "app/Shelf/BookSelection.h"
#include "app/Shelf/CloudPages/ZQCloudBooksGroupViewController.h"

// Where books of the cloud shelf are ticked and hidden.
class ZQCloudBooksEditViewController : public CloudGridViewController, public ZQCloudBooksGroupViewDelegate {
    Q_OBJECT
    FIELD(unsigned, presentType) // from 2 on it lists groups
    FIELD(Ref<UIView>, bottomView)
public:
    Q_SLOT void selectAll();
    Q_SLOT void hideButtonClicked();

    void buildUI() override;
    int numberOfItemsInSection(UICollectionView*, int section) override;
    Ref<UICollectionViewCell> cellForItem(UICollectionView*, const NSIndexPath& path) override;
    void didSelectBookWhileEditing(const ZQCloudBook& book) override;
    bool isBookSelected(const ZQCloudBook& book) override { return selection.contains(book.mediaId); }

private:
    // Chooses the list that item numbers refer to: bookGroups if true, else books.
    bool listsGroups() const { return presentType >= 2; }
    void didTapItem(int item) override;
    void reloadBooks();
    void updateTitle();

    ZQCloudBooks books;
    QList<ZQCloudBooksGroup> bookGroups;
    // Holds ids, not positions, so a tick means the same book in the grid and in a panel.
    BookSelection selection;
};
