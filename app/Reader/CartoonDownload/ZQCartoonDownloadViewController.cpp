/*
 * Hosts two tabs over one download manager: a view to pick chapters and a view of the downloads
 * themselves. The manager is handed over before the view loads, because buildUI passes it on to
 * both views; without one the page shows its tabs but takes no touches. The picker's requests for
 * login and recharge are answered here. Once the page has left its parent, the manager is reset
 * and the closing signal goes out.
 */
#include "app/Reader/CartoonDownload/ZQCartoonDownloadViewController.h"

#include "app/Links/UserPages.h"
#include "app/Reader/Cartoon/TurnScreen.h"
#include "app/ZQFramework/Route/LoginPage.h"
#include "platform/core/Classes.h"
#include "platform/ui/UINavigationController.h"

REGISTER_CLASS(ZQCartoonDownloadViewController)

void ZQCartoonDownloadViewController::setDownloadManager(const Ref<ZQCartoonDownloadManager>& manager) {
    // The manager must not be null, as it is used at once. A page without one comes about by not
    // calling this.
    downloadManager = manager;
    manager->resetData();
}

void ZQCartoonDownloadViewController::buildUI() {
    ZQViewController::buildUI();
    allHideAD = true;
    view()->setBackgroundColor(Qt::white);
    navigationItem()->setLeftBarButtonItem(make<UIBarButtonItem>(UINib::view("ZQReaderBackButton", this)));
    buildTabs();
    // The back button sits in the navigation item, outside this view, so the reader can still
    // leave.
    if (!downloadManager) return view()->setUserInteractionEnabled(false); // opened by a bare link
    connectPicker();
    myCartoonDownloadView->setDownloadManager(downloadManager);
}

void ZQCartoonDownloadViewController::buildTabs() {
    const auto titles = [](const QColor& color) {
        return QVariantMap{{NSForegroundColorAttributeName, color},
                           {NSFontAttributeName, QVariant::fromValue(UIFont::systemFontOfSize(14))}};
    };
    segmentedControl->selectedTitleTextAttributes = titles({67, 70, 76});
    segmentedControl->titleTextAttributes = titles({129, 133, 139});
    segmentedControl->segmentEdgeInset = makeInsets(0, 10, 0, 10);
    segmentedControl->selectionIndicatorLocation = TitleSegmentedControl::LocationDown;
    segmentedControl->setSectionTitles({"添加下载", "我的下载"});
}

void ZQCartoonDownloadViewController::connectPicker() {
    // Login and recharge both wait this long after the picker's signal before they open.
    constexpr double cardLeaves = 0.3;
    cartoonDownloadView->page = this;
    cartoonDownloadView->setDownloadManager(downloadManager);
    connect(cartoonDownloadView.get(), &ZQCartoonDownloadView::batchUserLogin, this,
            [this] { mainQueueAfter(cardLeaves, this, openLoginPage); });
    connect(cartoonDownloadView.get(), &ZQCartoonDownloadView::openRechargeView, this,
            [this] { mainQueueAfter(cardLeaves, this, [this] { presentRechargePage(this); }); });
}

void ZQCartoonDownloadViewController::segmentedControlChangedValue() {
    const bool showsPicker = segmentedControl->selectedSegmentIndex() == 0;
    cartoonDownloadView->setHidden(!showsPicker);
    myCartoonDownloadView->setHidden(showsPicker);
    // Going back to the picker ends edit mode, so the second tab doesn't reappear with its buttons
    // still meaning select and delete.
    if (showsPicker && downloadManager) downloadManager->setEditOutlineStatus(false);
}

void ZQCartoonDownloadViewController::backBtnClicked() {
    if (navigationController()) navigationController()->popViewController(true);
}

void ZQCartoonDownloadViewController::didMoveToParentViewController(UIViewController* parent) {
    ZQViewController::didMoveToParentViewController(parent);
    // A null parent means the page has been removed, by the button or by a swipe. The picker
    // exists once the view is loaded, hence the last check.
    if (parent || !downloadManager || !isViewLoaded()) return;
    downloadManager->disconnect(cartoonDownloadView.get()); // or it would select anew
    downloadManager->resetData();
    emit closeZQCartoonDownloadView();
}

bool ZQCartoonDownloadViewController::liesAcross() const {
    // Without a manager the page counts as upright. The turn in viewDidAppear and the supported
    // orientations both ask here, so they can't disagree.
    return downloadManager && downloadManager->book()->landscapeMode;
}

void ZQCartoonDownloadViewController::viewDidAppear(bool animated) {
    ZQViewController::viewDidAppear(animated);
    turnScreen(liesAcross());
}

UIInterfaceOrientationMask ZQCartoonDownloadViewController::supportedInterfaceOrientations() {
    return liesAcross() ? MaskLandscapeRight : MaskPortrait;
}

#include "moc_ZQCartoonDownloadViewController.cpp"
