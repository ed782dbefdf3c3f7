/*
 * Declares the tab for choosing chapters: it feeds its grid as data source and delegate, its slots
 * drive the manager, and its two signals leave logging in and recharging to whoever listens. The
 * constructor loads the view, but setDownloadManager must follow before the grid or the slots are
 * used, since they work through the manager.
 */
#pragma once

#include "app/Reader/Buying/BatchBuyInfoView.h"
#include "app/Reader/Buying/BookOrderPopView.h"
#include "app/Reader/CartoonDownload/ChapterTilesView.h"

class UIViewController;

// The tab on which chapters are chosen, bought where they must be, and sent to the queue.
class ZQCartoonDownloadView : public ChapterTilesView {
    Q_OBJECT
    FIELD(Ref<UIView>, preSelectedView)
    FIELD(Ref<UILabel>, preSelectLabel)
    FIELD(Ref<UIButton>, preSelectBtn)
    FIELD(Ref<UIButton>, sortBtn)
    FIELD(Ref<UIButton>, startDownloadBtn)
    FIELD(Ref<UILabel>, selectInfoLabel)
public:
    ZQCartoonDownloadView();

    // Watched, not owned: it turns null when the controller goes.
    QPointer<UIViewController> page; // that shows the waiting
    Q_SIGNAL void batchUserLogin();
    Q_SIGNAL void openRechargeView();

    int numberOfItemsInSection(UICollectionView*, int) override;
    Ref<UICollectionViewCell> cellForItem(UICollectionView*, const NSIndexPath& path) override;
    void didSelectItem(UICollectionView*, const NSIndexPath& path) override;

private:
    Q_SLOT void PreSelectBtnEvent() { downloadManager->giveUpPreSelection(); }
    Q_SLOT void sortBtnEvent();
    Q_SLOT void startDownloadBtnEvent();

    void showState() override;
    Ref<ZQOutline> chapterAt(const NSIndexPath& path) const;
    void batchBuyInfoForCartoon();
    void showBuyInfo(const Ref<ZQBatchBuyInfo>& info);
    void batchBuyWithInfo(const ZQBatchBuyInfo& info);

    // False shows the chapters in the manager's order, true in reverse.
    bool chapterDescShow = false;
    ReadPopViewHelper readHepler;
};
