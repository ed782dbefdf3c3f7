#pragma once

#include "app/Shared/Books/ZQCloudShelfBookCell.h"
#include "app/ZQFramework/Controller/ZQViewController.h"
#include "platform/ui/UICollectionView.h"

class ZQCloudBook;

// A page of the cloud shelf: a grid of covers, and for an empty one the way to the store.
class CloudGridViewController : public ZQViewController,
                                public UICollectionViewDataSource,
                                public UICollectionViewDelegate {
    Q_OBJECT
    FIELD(Ref<UICollectionView>, collectionView)
public:
    // The book's row on the shelf, unless that is only a trial.
    static Ref<ZQEBook> getValidateEbookFromBookShelf(const QString& bookId);

    void buildUI() override;
    void viewWillAppear(bool animated) override;
    ZQPromptMetadata promptMetadataForError(int code) override;
    void didSelectItem(UICollectionView*, const NSIndexPath& path) final;

protected:
    virtual void didTapItem(int item) = 0;

    Ref<ZQCloudShelfBookCell> bookCell(const QString& title, const QString& cover);
    Ref<ZQCloudShelfBookCell> boundCell(const ZQCloudBook& book); // with its state on the phone
    ZQCloudShelfBookCell& shownCell(int item);
    void tapCloudBook(const ZQCloudBook& book, int item);

    void openAsBought(const Ref<ZQEBook>& book); // the account has it: what was only lent is the user's own
};
