#pragma once

#include "app/Reader/CartoonDownload/ZQCartoonDownloadManager.h"
#include "app/ZQ50UI/Widgets/ZQXibView.h"
#include "platform/ui/UIButton.h"
#include "platform/ui/UICollectionView.h"

// What the two tabs of the download page share: a grid of chapters, and the manager whose state they show.
class ChapterTilesView : public ZQXibView,
                         public UICollectionViewDataSource,
                         public UICollectionViewDelegate {
    Q_OBJECT
    FIELD(Ref<UICollectionView>, collectionView)
public:
    void setDownloadManager(const Ref<ZQCartoonDownloadManager>& manager);

    QSizeF sizeForItem(UICollectionView*, UICollectionViewFlowLayout*, const NSIndexPath&) override;

protected:
    ChapterTilesView() : ZQXibView(QRectF(0, 0, 375, 572)) {}

    virtual void showState() = 0; // at once, and at every change of the manager
    UICollectionViewFlowLayout& flowLayout() const;
    Ref<UICollectionViewCell> tileFor(const Ref<ZQOutline>& chapter, bool myDownload);

    Ref<ZQCartoonDownloadManager> downloadManager;
};
