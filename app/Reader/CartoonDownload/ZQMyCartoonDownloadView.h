#pragma once

#include "app/Reader/CartoonDownload/ChapterTilesView.h"

// The tab with the chapters that are on their way and those that have arrived. In edit mode its three buttons
// mean done, all, and delete.
class ZQMyCartoonDownloadView : public ChapterTilesView {
    Q_OBJECT
    FIELD(Ref<UIView>, emptyView)
    FIELD(Ref<UIView>, bottomView)
    FIELD(Ref<UIButton>, editBtn)
    FIELD(Ref<UIButton>, puaseDownloadBtn)
    FIELD(Ref<UIButton>, startDownloadBtn)
public:
    ZQMyCartoonDownloadView();

    int numberOfSectionsInCollectionView(UICollectionView*) override { return int(sections.size()); }
    int numberOfItemsInSection(UICollectionView*, int section) override;
    Ref<UICollectionViewCell> cellForItem(UICollectionView*, const NSIndexPath& path) override;
    Ref<UICollectionReusableView> viewForSupplementaryElement(UICollectionView*, UICollectionElementKind,
                                                              const NSIndexPath& path) override;
    void didSelectItem(UICollectionView*, const NSIndexPath& path) override;

private:
    struct Section {
        QString title;
        ZQCartoonDownloadManager::Chapters chapters;
        bool operator==(const Section&) const = default;
    };

    Q_SLOT void editBtnEvent();
    Q_SLOT void puaseDownloadBtnEvent();
    Q_SLOT void startDownloadBtnEvent();

    void showState() override;
    void showButtons();

    QList<Section> sections; // none is empty
};
