/*
 * Declares a group panel and the delegate through which it reports and reads ticks, so that a
 * selection can span several groups.
 */
#pragma once

#include "app/Services/Library/Cloud/ZQCloudBooksManager.h"
#include "app/Shelf/CloudPages/CloudGridViewController.h"
#include "platform/ui/UITextField.h"

class ZQCloudBooksGroupViewDelegate {
public:
    virtual ~ZQCloudBooksGroupViewDelegate() = default;
    // Called for a tap while editing; the panel calls isBookSelected right after it, so the new
    // state must be stored on return.
    virtual void didSelectBookWhileEditing(const ZQCloudBook& book) = 0;
    virtual bool isBookSelected(const ZQCloudBook& book) = 0;
};

// A panel with the books of one group.
class ZQCloudBooksGroupViewController : public CloudGridViewController {
    Q_OBJECT
    FIELD(Ref<UIView>, headerView)
    FIELD(Ref<UITextField>, groupNameTextField)
    FIELD(bool, isEditing) // taps are then the delegate's
public:
    static Ref<ZQCloudBooksGroupViewController> withGroup(const ZQCloudBooksGroup& group);

    ZQCloudBooksGroup booksGroup;
    // Weak, so the panel doesn't keep its opener alive; without a delegate, taps while editing do
    // nothing.
    Weak<ZQCloudBooksGroupViewDelegate> delegate;

    void buildUI() override;
    int numberOfItemsInSection(UICollectionView*, int) override { return int(booksGroup.books.size()); }
    Ref<UICollectionViewCell> cellForItem(UICollectionView*, const NSIndexPath& path) override;

private:
    void didTapItem(int item) override;
};
