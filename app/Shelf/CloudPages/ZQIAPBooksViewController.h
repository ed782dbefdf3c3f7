/*
 * Declares the page for the store's purchases. The manager does the fetching and syncing, and the
 * page keeps the converted books for its cells and taps.
 */
#pragma once

#include "app/Services/Library/Cloud/ZQBSCloudBook.h"
#include "app/Shelf/CloudPages/CloudGridViewController.h"
#include "app/Shelf/CloudPages/ZQAppStoreBookManager.h"

// The books that were bought in the phone's store: to be read, and linked to the user's account.
class ZQIAPBooksViewController : public CloudGridViewController {
    Q_OBJECT
public:
    Q_SLOT void syncBtnClicked();

    void buildUI() override;
    void loadData(const QVariant& cursor) override;
    void viewWillDisappear(bool animated) override;
    int numberOfItemsInSection(UICollectionView*, int) override { return int(appStoreData.size()); }
    Ref<UICollectionViewCell> cellForItem(UICollectionView*, const NSIndexPath& path) override;

private:
    void didTapItem(int item) override;
    // Serves the first load and also the new fetch after a sync that failed in part.
    void showList(const QVariantList& ebookList);
    void leave();
    void didSync(const ZQAppStoreBookManager::Synced& counts);

    const Ref<ZQAppStoreBookManager> appStoreBookManager = make<ZQAppStoreBookManager>();
    // In the order shown, which is the reverse of the fetched one.
    QList<Ref<ZQAppStoreBook>> appStoreData;
};
