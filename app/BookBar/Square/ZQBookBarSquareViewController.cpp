/*
 * Holds the two pages of the square under a segmented control and keeps control and page in step
 * in both directions. A tap on a segment changes the page, and a page change from elsewhere moves
 * the segment. It also lays a guide over the square once the page is on screen and has content,
 * and leads to the creation of a bar.
 */
#include "app/BookBar/Square/ZQBookBarSquareViewController.h"

#include "app/BookBar/Square/ZQBookBarHotPostViewController.h"
#include "app/BookBar/Square/ZQBookBarSquareTableViewController.h"
#include "app/Common/ZQGlobal.h"
#include "app/Links/BarPages.h"
#include "app/ZQFramework/Category/UIBarButtonItemFactory.h"
#include "platform/core/Classes.h"
#include "platform/ui/UINavigationController.h"

REGISTER_CLASS(ZQBookBarSquareViewController)

void ZQBookBarSquareViewController::buildUI() {
    SMPViewController::buildUI();
    const auto create = itemWithImageName("creat_bar", this, [this] { creatBarAction(); });
    create->view()->accessibilityLabel = "创建书吧";
    navigationItem()->setRightBarButtonItem(create);
    segmentControl->setTitle("广场", {}, 0);
    segmentControl->setTitle("热贴", {}, 1);
    segmentControl->setSelectedSegmentIndex(0);
    // Connected after segment 0 has been chosen, so that this first choice can't start a page
    // change; the call below sets the first page.
    connect(segmentControl.get(), &TBSegmentedControl::selectedSegmentIndexChanged, this,
            [this] { setCurrent(segmentControl->selectedSegmentIndex(), true); });
    setCurrent(0);
}

void ZQBookBarSquareViewController::viewDidAppear(bool animated) {
    SMPViewController::viewDidAppear(animated);
    showGuideIfNeeded();
}

// Called when the page appears and again when the square has new sections, since either may come
// first. A call that comes too early does nothing and leaves it to the next one.
void ZQBookBarSquareViewController::showGuideIfNeeded() {
    const auto* square = qobject_cast<ZQBookBarSquareTableViewController*>(currentController());
    const bool isFitting = isOnScreen() && square && square->hasBars();
    if (!isFitting || ZQGlobal::hasShowSearchBarGuideView()) return;
    const double width = view()->width();
    // Built once, with the width of that moment. At a width of 375 the first picture starts at x =
    // 241 and the second, which is centred, at x = 57.
    if (!searchBarHelperView)
        searchBarHelperView = make<ZQHelperView>(
            QList{UIImage::imageNamed("guide_bjr_03"), UIImage::imageNamed("guide_bar_square")},
            QList{QRectF(width - 134, 5, 134, 117), QRectF((width - 261) / 2, 144, 261, 172)},
            QColor::fromRgbF(0, 0, 0, 0.88)); // the words stand over those of the list
    searchBarHelperView->autoDismiss = false;
    // One above the navigation bar, or the bar would be drawn over the guide.
    searchBarHelperView->layer()->setZPosition(navigationController()->navigationBar()->layer()->zPosition() +
                                               1);
    // The flag is set in the callback and not right here, so the guide doesn't count as shown
    // before the callback has run.
    searchBarHelperView->showInView(navigationController()->view(),
                                    [] { ZQGlobal::setHasShowSearchBarGuideView(true); });
}

SMPViewController::Page ZQBookBarSquareViewController::controllerAtIndex(int index) {
    if (index == 1) return make<ZQBookBarHotPostViewController>();
    const auto square = make<ZQBookBarSquareTableViewController>();
    // The square loads on its own time, so the guide may have to wait for this signal after the
    // page has appeared.
    connect(square.get(), &ZQBookBarSquareTableViewController::barsChanged, this,
            &ZQBookBarSquareViewController::showGuideIfNeeded);
    return square;
}

void ZQBookBarSquareViewController::didMoveToPage(UIViewController* page) {
    const int index = qobject_cast<ZQBookBarHotPostViewController*>(page) ? 1 : 0;
    // After a tap on a segment the index already matches; the check keeps it from being set a
    // second time.
    if (segmentControl->selectedSegmentIndex() != index) segmentControl->setSelectedSegmentIndex(index);
}

void ZQBookBarSquareViewController::creatBarAction() { openBarCreation(); }

#include "moc_ZQBookBarSquareViewController.cpp"
