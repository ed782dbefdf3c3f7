#pragma once

#include "app/Services/Library/Cloud/ZQCloudBooksManager.h"
#include "app/Shelf/CloudPages/ZQCloudBooksBaseViewController.h"
#include "app/ZQ50UI/Popup/ZQBookShelfMenuController.h"

// The tab "已购": the books of the account that are not hidden, and the menu that orders them.
class ZQCloudBuyBooksViewController : public ZQCloudBooksBaseViewController, public ZQBookShelfMenuDelegate {
    Q_OBJECT
public:
    enum MenuRow { ByTime, ByTitle, ByGroup, Arrange, ShowHidden }; // the first three are ways to present

    ~ZQCloudBuyBooksViewController() override;

    void setPresentType(MenuRow type);
    void showMenuBelow(UIView* button);

    void buildData() override;
    void viewWillAppear(bool animated) override;
    int numberOfItemsInSection(UICollectionView*, int section) override;
    Ref<UICollectionViewCell> cellForItem(UICollectionView*, const NSIndexPath& path) override;
    void didSelectMenuIndex(int index) override;

private:
    AsyncTask<> loadBooks() override;
    void showBooks() override;
    void didTapItem(int item) override;
    void dismissMenu();

    ZQCloudBooksManager& manager = ZQCloudBooksManager::sharedManager();
    MenuRow presentType = ByTime;
    ZQCloudBooks books;
    QList<ZQCloudBooksGroup> bookGroups;
    Error failure; // of the last fetch
    bool isSorting = false;
    Ref<PopoverController> popoverController;
};
