/*
 * Puts three child pages side by side in a scroll view, under a segment control that picks one of
 * them. buildUI() makes the control, the pages and the bar buttons, and only then selects the
 * first tab. From there on a change of tab arrives in selectedItemAtIndex(), which refreshes the
 * page, sets the bar buttons and scrolls. The layout pass gives each page the place that this
 * scrolling counts on.
 */
#include "app/Shelf/CloudPages/ZQCloudShelfViewController.h"

#include "app/Links/SearchPage.h"
#include "app/Services/Library/Download/DownloadFailures.h"
#include "app/Shelf/CloudPages/ZQCloudBorrowBooksViewController.h"
#include "app/Shelf/CloudPages/ZQCloudBuyBooksViewController.h"
#include "app/Shelf/CloudPages/ZQCloudMonthlyPaymentViewController.h"
#include "app/Shelf/CloudPages/ZQIAPBooksViewController.h"
#include "app/ZQFramework/Category/UIBarButtonItemFactory.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ZQCloudShelfViewController)

Schemes ZQCloudShelfViewController::schemes() const {
    return {{"defaultSelectedIndex", {Scheme::Optional, "NSUInteger"}}};
}

void ZQCloudShelfViewController::buildUI() {
    ZQViewController::buildUI();
    view()->setExclusiveTouch(true);
    buildTabs();
    addPage(make<ZQCloudBuyBooksViewController>());
    addPage(make<ZQCloudBorrowBooksViewController>());
    addPage(make<ZQCloudMonthlyPaymentViewController>());
    tellOfDownloadFailures(this);

    searchItem = itemWithImageName("search", this, &ZQCloudShelfViewController::searchBtnClicked);
    searchItem->customView()->accessibilityLabel = "搜索";
    menuItem = itemWithImageName("iPhone_bookshelf_menu", this, [this] {
        // The cast holds only because the child at Bought is the ZQCloudBuyBooksViewController
        // that was added first. selectedItemAtIndex() shows this button on that tab alone.
        static_cast<ZQCloudBuyBooksViewController&>(*childViewControllers()[Bought])
            .showMenuBelow(menuItem->customView().get());
    });
    menuItem->customView()->accessibilityLabel = "菜单";

    // Needs the pages and both bar items, so it comes after them. selectedIndex is Bought already,
    // so no extra viewWillAppear() goes out; the call just sets the buttons and the offset.
    selectedItemAtIndex(Bought);
    // Any value but Monthly leaves the page on the first tab. The jump waits half a second and
    // goes through the segment control, not straight to selectedItemAtIndex(), so that the control
    // takes part in the change.
    if (defaultSelectedIndex == Monthly)
        mainQueueAfter(0.5, this, [this] { segmentControl->selectedAtIndex(Monthly); });
}

void ZQCloudShelfViewController::buildTabs() {
    const QColor resting(245, 245, 245);
    segmentControl =
        make<ZQSegmentControl>(headerView->bounds(), QStringList{"已购", "借阅", "VIP"},
                               UIFont::systemFontOfSize(14), QList<QColor>{{51, 51, 51}, Qt::white},
                               QList<QColor>{resting, {118, 122, 131}}, QList<UIImage>(), Bought);
    segmentControl->edgeInsets = {10, 8.5, 10, 8.5};
    segmentControl->margin = 5;
    segmentControl->setBackgroundColor(resting);
    segmentControl->delegate = this;
    // Inserted at the bottom, so whatever else the header holds stays above the control.
    headerView->insertSubview(segmentControl, 0);
    segmentControl->pinEdges(headerView.get());
}

void ZQCloudShelfViewController::addPage(const Ref<UIViewController>& page) {
    // The order is the one that UIKit asks of a container: first the parent, then the view, and
    // didMoveToParentViewController() to close the sequence.
    addChildViewController(page);
    contentScrollView->addSubview(page->view());
    page->didMoveToParentViewController(this);
}

void ZQCloudShelfViewController::viewDidLayoutSubviews() {
    ZQViewController::viewDidLayoutSubviews();
    QRectF frame({}, contentScrollView->size());
    for (const auto& page : childViewControllers()) {
        page->view()->setFrame(frame);
        // Moves the frame on by one page width. With a width of 320 the pages start at 0, 320 and
        // 640, and the loop leaves frame.left() at 960, which becomes the content width.
        frame.moveLeft(frame.right());
    }
    contentScrollView->setContentSize({frame.left(), frame.height()});
}

// std::exchange() stores the new index and yields the old one, so the page is refreshed only on a
// real change: going from 0 to 2 calls viewWillAppear() on page 2, choosing 2 again doesn't. The
// call is made by hand because scrolling to a page doesn't tell it that it appears.
void ZQCloudShelfViewController::selectedItemAtIndex(int index) {
    // Another tab may have changed the same book.
    if (std::exchange(selectedIndex, index) != index) childViewControllers()[index]->viewWillAppear(true);
    using Items = UINavigationItem::Items;
    navigationItem()->setRightBarButtonItems(index == Bought ? Items{menuItem, searchItem}
                                                             : Items{searchItem});
    contentScrollView->setContentOffset({index * contentScrollView->width(), 0}, true);
}

void ZQCloudShelfViewController::searchBtnClicked() { openSearchPage(); }

void ZQCloudShelfViewController::iapBooksBtnClicked() {
    ZQRoute::route().pushView(make<ZQIAPBooksViewController>());
}

#include "moc_ZQCloudShelfViewController.cpp"
