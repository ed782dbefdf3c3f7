/*
 * Joins the common shelf page with the plans' header, the import manager, the bar menus and the
 * guide, and is the delegate through which the last three report back. The items, the cells and
 * editing stay with the base class; this class holds what surrounds them. Menu, guide and entries
 * are members because the answers come later, in calls that carry no more than an index or a path.
 */
#pragma once

#include "app/Services/Following/ZQFollowBooksBusiness.h"
#include "app/Services/Library/Import/ZQImportBookManager.h"
#include "app/Shelf/Page/ZQBookShelfViewController.h"
#include "app/Shelf/Plans/ShelfPlans.h"
#include "app/ZQ50UI/Popup/ZQBookShelfMenuController.h"

// The shelf tab: the reading plans above the books, a menu of the ways by which more arrive, and one that
// arranges them.
class BookShelfNewViewController : public ZQBookShelfViewController,
                                   public ZQImportBookManagerDelegate,
                                   public ZQBookShelfMenuDelegate,
                                   public PopoverControllerDelegate {
    Q_OBJECT
public:
    // Points a user with an account to the cloud shelf, once and for some seconds.
    void showCloudShelfGuide(const std::function<void()>& done);

    // Makes the messages button, while buildUI() makes the others, so both have to run before
    // showBarItems() can put them in place.
    void buildData() override;
    void buildUI() override;
    void viewWillAppear(bool animated) override;
    void viewDidAppear(bool animated) override;
    void viewWillDisappear(bool animated) override;

    QSizeF referenceSizeForHeader(UICollectionView*, UICollectionViewFlowLayout*, int section) override;
    Ref<UICollectionReusableView> viewForSupplementaryElement(UICollectionView*, UICollectionElementKind,
                                                              const NSIndexPath&) override;
    // Also called by buildUI() and showState() without any scroll, to bring the bar's colour up to
    // date.
    void scrollViewDidScroll(UIScrollView*) override;

    void importBookManagerDidHandleNewImportedFile(const QString& destinationPath) override;
    void didSelectMenuIndex(int index) override;
    void popoverControllerDidDismiss(PopoverController*) override { closeGuide(); }

private:
    // Ties a row of a menu to what a tap on it does, so the two can't drift apart.
    struct MenuEntry {
        ZQBookShelfMenuController::Item item;
        std::function<void()> choose;
    };

    void showState() override;
    void showBarItems() override;
    void showMenu(const UIBarButtonItem& button, const QList<MenuEntry>& entries);
    QList<MenuEntry> waysToBooks();
    QList<MenuEntry> arrangements();
    void sortBy(ShelfArrangement::Order order);
    void closeGuide();
    void lookForNewChapters();

    const Ref<ShelfPlans> plans = make<ShelfPlans>();
    const Ref<ZQFollowBooksBusiness> followedSerials = make<ZQFollowBooksBusiness>();
    // The add button has to stay first: its menu and the guide are both placed by
    // leftButtons.first().
    QList<Ref<UIBarButtonItem>> leftButtons;
    Ref<UIBarButtonItem> messagesButton;
    Ref<UIBarButtonItem> arrangeButton;
    Ref<PopoverController> menu;
    // Belongs to the menu opened last and is replaced by the next showMenu().
    QList<MenuEntry> menuEntries;
    Ref<PopoverController> guide;
    // Set along with guide and taken out with it in closeGuide().
    std::function<void()> guideIsDone;
};
