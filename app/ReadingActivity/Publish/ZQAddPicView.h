#pragma once

#include "app/Services/Posting/PictureStore.h"
#include "platform/ui/UICollectionView.h"

// A strip of picked pictures that ends with a cell to add more. Their files belong to a draft.
class ZQAddPicView : public UIView, public UICollectionViewDataSource, public UICollectionViewDelegate {
    Q_OBJECT
    FIELD(int, maxSelectedNum)
    FIELD(bool, showAddPicItem) // also when no more may be added
public:
    ZQAddPicView();

    int selectedImageCount() const { return int(store.pictures().size()); }
    QVariantMap getAllSelectedImages() const { return store.files(); } // for the upload
    void addImages(const QList<UIImage>& images);                      // as the picker answers
    QVariantList archive() const { return PictureStore::archive(store.pictures()); }
    void unarchive(const QVariantList& kept); // in place of those that are here
    Q_SIGNAL void changed();                  // by hand

    void layoutSubviews() override;

private:
    bool isFull() const { return selectedImageCount() >= maxSelectedNum; }
    void showActionSheet();

    int numberOfItemsInSection(UICollectionView*, int) override;
    Ref<UICollectionViewCell> cellForItem(UICollectionView*, const NSIndexPath& path) override;
    void didSelectItem(UICollectionView*, const NSIndexPath& path) override;

    Ref<UICollectionView> collectionView;
    PictureStore store;
};
