#pragma once

#include "app/Shared/Pictures/DefaultImageCell.h"
#include "app/ZQFramework/Controller/ZQViewController.h"
#include "platform/ui/UICollectionView.h"
#include "platform/ui/UIImageView.h"

// sb://BookStore/DefaultImagePickerController: the seller's ready-made covers. "picked" ends with the
// address of the chosen one.
class DefaultImagePickerController : public ZQViewController,
                                     public UICollectionViewDataSource,
                                     public UICollectionViewDelegate {
    Q_OBJECT
    FIELD(int, type) // 0 for a channel, 1 for a book list
    FIELD(AsyncTask<QString>, picked)
    FIELD(QString, imageURL) // the chosen one
    FIELD(Ref<UICollectionView>, collectionView)
public:
    ~DefaultImagePickerController() override { picked.cancel(); } // nobody waits for what was given up
    void buildData() override;
    void buildUI() override;
    void loadData(const QVariant& cursor) override;

    int numberOfItemsInSection(UICollectionView*, int) override { return images.size(); }
    Ref<UICollectionViewCell> cellForItem(UICollectionView*, const NSIndexPath& path) override;
    void didSelectItem(UICollectionView*, const NSIndexPath& path) override;

    Q_SLOT void submit();

private:
    QStringList images;
};
