#pragma once

#include "app/Home/FollowedBooks/ZQFollowBooksBusiness.h"
#include "app/ReadingPlan/Shelf/ShelfPlans.h"
#include "app/UserCenter/Shelf/Import/ZQImportBookManager.h"
#include "app/UserCenter/Shelf/Page/ZQBookShelfMenuController.h"
#include "app/UserCenter/Shelf/Page/ZQBookShelfViewController.h"

// The shelf tab: the reading plans and the grid of books, with the menu of the ways by which more arrive.
class BookShelfNewViewController : public ZQBookShelfViewController,
                                   public ZQImportBookManagerDelegate,
                                   public ZQBookShelfMenuDelegate {
    Q_OBJECT
public:
    // Points a user with an account to the cloud shelf, once and for some seconds.
    void showCloudShelfGuide(const std::function<void()>& done);

    void buildData() override;
    void buildUI() override;
    void viewDidAppear(bool animated) override;
    void viewWillDisappear(bool animated) override;

    QSizeF referenceSizeForHeader(UICollectionView*, UICollectionViewFlowLayout*, int section) override;
    Ref<UICollectionReusableView> viewForSupplementaryElement(UICollectionView*, UICollectionElementKind,
                                                              const NSIndexPath&) override;
    void scrollViewDidScroll(UIScrollView*) override;

    void importBookManagerDidHandleNewImportedFile(const QString& destinationPath) override;
    void didSelectMenuIndex(int index) override;

private:
    void showState() override;
    void showMenu();
    void closeGuide();
    void lookForNewChapters();

    const Ref<UIBarButtonItem> editButton = make<UIBarButtonItem>();
    const Ref<ShelfPlans> plans = make<ShelfPlans>();
    const Ref<ZQFollowBooksBusiness> followedSerials = make<ZQFollowBooksBusiness>();
    Ref<UIBarButtonItem> messagesButton;
    Ref<PopoverController> menu;
    Ref<UIView> guide;
    std::function<void()> guideIsDone;
};
