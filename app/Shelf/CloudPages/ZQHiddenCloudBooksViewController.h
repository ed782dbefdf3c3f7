/*
 * Declares the grid page for hidden books. Its own state is the mode and the selection; the books
 * are read from the business object on each use.
 */
#pragma once

#include "app/Shelf/BookSelection.h"
#include "app/Shelf/CloudPages/CloudGridViewController.h"
#include "app/Shelf/CloudPages/ZQHiddenCloudBooksBusiness.h"

// The books that the user has hidden, to be looked at or shown again.
class ZQHiddenCloudBooksViewController : public CloudGridViewController {
    Q_OBJECT
    FIELD(Ref<UIView>, bottomView)
public:
    Q_SLOT void cancelHideBtnClicked();

    void buildUI() override;
    int numberOfItemsInSection(UICollectionView*, int) override { return int(books().size()); }
    Ref<UICollectionViewCell> cellForItem(UICollectionView*, const NSIndexPath& path) override;

private:
    const ZQCloudBooks& books() const { return hidden->hiddenBooks(); }
    void didTapItem(int item) override;
    // Only redraws from the present list; hidden->reloadData() is the call that fetches a new one.
    void reloadData();
    void slideToEditing(bool editing);
    void setIsEditing(bool editing);
    void selectAllItems();
    void updateTitle();

    const Ref<ZQHiddenCloudBooksBusiness> hidden = make<ZQHiddenCloudBooksBusiness>();
    // Keeps book ids, not rows, so the marks stay with their books when the list changes.
    BookSelection selection;
    bool isEditing = false;
};
