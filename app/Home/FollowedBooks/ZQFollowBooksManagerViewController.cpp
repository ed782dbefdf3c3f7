/*
 * Holds two book lists side by side in a scroll view and moves between them with a segmented
 * control. The first page is made in buildUI, the second when its tab is first chosen. Both report
 * back by signals: one says that the bar button may have changed, and this page copies it into its
 * own bar; the other says that books were followed or given up, and the other list loads again.
 */
#include "app/Home/FollowedBooks/ZQFollowBooksManagerViewController.h"

#include "app/Home/Notifications.h"
#include "platform/core/Classes.h"
#include "platform/core/NotificationCenter.h"

REGISTER_CLASS(ZQFollowBooksManagerViewController)

ZQFollowBooksManagerViewController::ZQFollowBooksManagerViewController() {
    setTitle("我的追更");
    NotificationCenter::shared().addObserver(this, kGotoUnFollowedBookViewNotification,
                                             [this](const Notification&) {
                                                 // The notification can come before the view exists,
                                                 // and the control is needed on the next line.
                                                 loadViewIfNeeded();
                                                 segmentedControl->setSelectedSegmentIndex(1, true);
                                                 // Makes the second page, if it is not there yet, and
                                                 // scrolls to it.
                                                 segmentedControlChangedValue();
                                             });
}

void ZQFollowBooksManagerViewController::buildUI() {
    ZQViewController::buildUI();
    const auto titlesIn = [](const QColor& color) {
        return QVariantMap{{NSForegroundColorAttributeName, color},
                           {NSFontAttributeName, QVariant::fromValue(UIFont::systemFontOfSize(15))}};
    };
    segmentedControl->titleTextAttributes = titlesIn(Qt::lightGray);
    segmentedControl->selectedTitleTextAttributes = titlesIn(Qt::white);
    segmentedControl->setSectionTitles({"追更中", "未追更"});
    followedBooksVc = addPage(false);
    // Needs followedBooksVc to be set, as it reads the page without a check.
    updateNavigationBarItems();
}

Ref<ZQFollowBooksViewController> ZQFollowBooksManagerViewController::addPage(bool listsUnfollowed) {
    const auto page = make<ZQFollowBooksViewController>();
    // Must be set before the view is asked for below, because the page starts to load in its
    // buildUI and picks the list by this flag.
    page->listsUnfollowed = listsUnfollowed;
    addChildViewController(page);
    contentScrollView->addSubview(page->view());
    page->didMoveToParentViewController(this);
    // Connected after the view has been asked for: a signal sent while the page is being built
    // would find followedBooksVc or unfollowedBooksVc still null, since the caller stores the page
    // later.
    connect(page.get(), &ZQFollowBooksViewController::barItemChanged, this,
            [this] { updateNavigationBarItems(); });
    connect(page.get(), &ZQFollowBooksViewController::followingChanged, this,
            [this, page = page.get()] { reloadOtherPage(page); });
    return page;
}

void ZQFollowBooksManagerViewController::reloadOtherPage(const ZQFollowBooksViewController* changed) {
    // The changed page has already begun its own load, so it is left out. The second page may not
    // exist yet.
    for (const auto& page : {followedBooksVc, unfollowedBooksVc})
        if (page && page != changed) page->loadData({});
}

void ZQFollowBooksManagerViewController::viewDidLayoutSubviews() {
    ZQViewController::viewDidLayoutSubviews();
    placePages();
}

void ZQFollowBooksManagerViewController::placePages() {
    const QSizeF size = contentScrollView->bounds().size();
    // Two pages wide: with a width of 375 the content measures 750, and the second page begins at
    // 375.
    contentScrollView->setContentSize({size.width() * 2, size.height()});
    followedBooksVc->view()->setFrame({{0, 0}, size});
    if (unfollowedBooksVc) unfollowedBooksVc->view()->setFrame({{size.width(), 0}, size});
}

void ZQFollowBooksManagerViewController::segmentedControlChangedValue() {
    const int tab = segmentedControl->selectedSegmentIndex();
    if (tab == 1 && !unfollowedBooksVc) unfollowedBooksVc = addPage(true);
    // A page made just now has not been placed yet, so this comes before the scrolling.
    placePages();
    contentScrollView->setContentOffset({contentScrollView->width() * tab, 0}, true);
    updateNavigationBarItems();
}

void ZQFollowBooksManagerViewController::updateNavigationBarItems() {
    // Either page may have caused the call, yet the bar takes the items of the one whose tab is
    // chosen.
    const auto& page = segmentedControl->selectedSegmentIndex() == 0 ? followedBooksVc : unfollowedBooksVc;
    navigationItem()->setRightBarButtonItems(page->navigationItem()->rightBarButtonItems());
}

#include "moc_ZQFollowBooksManagerViewController.cpp"
