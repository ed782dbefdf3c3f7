/*
 * Ties the cartoon reader's toolbars, slider and purchase to what they do. connectButtons makes
 * all the connections and reads the bars and the drawer directly, so these must exist before it
 * runs. The handlers below it act on the content, the open book or a page they put on top. Scroll
 * direction and landscape mode are kept in the book, while night mode is global and shared through
 * ZQGlobal.
 */
#include "app/Common/ZQGlobal.h"
#include "app/Links/BarPages.h"
#include "app/Reader/Actions/BookShare.h"
#include "app/Reader/Cartoon/TurnScreen.h"
#include "app/Reader/Cartoon/ZQCartoonViewController.h"
#include "app/Reader/Cartoon/ZQOriginalCartoonViewController.h"
#include "app/Reader/CartoonDownload/ZQCartoonDownloadViewController.h"
#include "app/Reader/Serial/SerialFollowing.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "platform/ui/UINavigationController.h"
#include "platform/ui/input/DeskKeys.h"

void ZQCartoonViewController::connectButtons() {
    // Going back undoes one layer at a time: first the open drawer, then a visible toolbar, and
    // then it leaves the reader. With no pages loaded the toolbar is skipped, so a failed or
    // unfinished load can be left at once.
    setWayOut(*view(), this, [this] {
        if (drawer->isLeftViewVisible()) return drawer->hideLeftView();
        toolBarHidden || content().progressTotal() == 0 ? goBackBtnClicked() : hideToolbar();
    });
    const auto onTap = [this](const Ref<UIButton>& button, auto action) {
        // A null button is passed over, so a toolbar may lack some of them.
        if (button) button->addTarget(this, action, UIControl::TouchUpInside);
    };
    onTap(topToolBar->backBtn, &ZQCartoonViewController::goBackBtnClicked);
    onTap(topToolBar->bookmarkBtn, &ZQCartoonViewController::bookmarkBtnClicked);
    onTap(topToolBar->shareBtn, &ZQCartoonViewController::shareBtnClicked);
    onTap(topToolBar->downloadBtn, &ZQCartoonViewController::downloadBtnClicked);
    onTap(topToolBar->buyBtn, [this] { purchase.payBtnClicked(); });
    onTap(topToolBar->followBtn, [this] {
        SerialFollowing::followBtnClicked(*this,
                                          [this](bool follows) { topToolBar->setIsFollowed(follows); });
    });
    onTap(topToolBar->bookBarBtn,
          [this] { openBarPage({.bookId = book->bookId, .from = BarEntry::ReaderToPublish}); });
    // Set here, before a tap can reach payBtnClicked, which calls willPay without a check.
    purchase.willPay = [this] { hideToolbar(); };
    purchase.didOwn = [this] { topToolBar->bookIsOwned(); };

    onTap(bottomView->prevChapterBtn, [this] { content().gotoPrevChapter(); });
    onTap(bottomView->nextChapterBtn, [this] { content().gotoNextChapter(); });
    onTap(bottomView->categoryBtn, [this] { drawer->showLeftView(); });
    onTap(bottomView->settingsBtn, &ZQCartoonViewController::settingsBtnClicked);
    onTap(bottomView->rotateBtn, &ZQCartoonViewController::rotateBtnClicked);
    onTap(bottomView->nightModeBtn, &ZQCartoonViewController::nightModeBtnClicked);
    // The jump comes when the finger lifts, not during the drag. Lifting outside the slider and a
    // cancelled touch count too, or the slider would stand at a place the content never went to.
    bottomView->progressSlider->addTarget(
        this, [this] { content().gotoProgressValue(bottomView->sliderValue()); },
        UIControl::TouchUpInside | UIControl::TouchUpOutside | UIControl::TouchCancel);
}

void ZQCartoonViewController::goBackBtnClicked() {
    // True means that the offer has taken over and will call close through the block. Otherwise
    // the reader closes right away.
    if (!SerialFollowing::offerShelf(*this, [this] { close(); })) close();
}

void ZQCartoonViewController::bookmarkBtnClicked() {
    // Read before the change, as it selects both the action and the wording of a failure.
    const bool hadBookmark = content().hasBookmarkForCurPage();
    if (!(hadBookmark ? content().removeBookmarkForCurPage() : content().addBookmarkForCurPage()))
        ZQHUD::alertWithMessage(hadBookmark ? "书签删除失败" : "书签保存失败", view());
    // The content is asked again instead of flipping the flag, so after a failure the button still
    // shows what is really stored.
    topToolBar->setHasBookmark(content().hasBookmarkForCurPage());
    hideToolbar();
}

void ZQCartoonViewController::shareBtnClicked() {
    hideToolbar();
    BookShare::shareBook(*book, *this);
}

void ZQCartoonViewController::downloadBtnClicked() {
    // Comes before the checks, so the controls go away even when no download page can open.
    setControlsHidden(true, false);
    if (!serial() || !navigationController() || content().progressTotal() == 0) return;
    const auto page = make<ZQCartoonDownloadViewController>();
    page->setDownloadManager(serial()->cartoonDownLoadManager);
    // With serial() as the receiver, Qt drops the connection when that object is destroyed.
    connect(page.get(), &ZQCartoonDownloadViewController::closeZQCartoonDownloadView, serial(),
            &ZQOriginalCartoonViewController::reloadData);
    navigationController()->pushViewController(page, true);
}

void ZQCartoonViewController::settingsBtnClicked() {
    using Settings = ZQCartoonSettingViewController;
    // Made at the first opening and kept, so its signals are connected once and not again each
    // time.
    if (!settingViewController) {
        settingViewController = make<Settings>();
        connect(settingViewController.get(), &Settings::brightnessChosen, brightness.get(),
                &ReaderBrightness::choose);
        connect(settingViewController.get(), &Settings::directionChosen, &content(),
                &ZQCartoonContentViewController::setScrollHorizonal);
    }
    constexpr int longStrip = 1; // the kind of comic that is drawn to be read downwards
    // An original comic loses the choice of horizontal scrolling if it is a long strip or in
    // landscape mode. Other books keep it in both cases.
    const bool isVerticalOnly = book->isOriginalComic() && (book->mhType == longStrip || book->landscapeMode);
    // Brightness and direction may have changed since the last opening, so they are set anew each
    // time.
    settingViewController->setBrightness(brightness->storedValue());
    settingViewController->setScrollHorizonal(book->scrollHorizonal, !isVerticalOnly);
    hideToolbar();
    settingViewController->view()->setFrame(view()->bounds());
    // The settings were sized to the present bounds, and the mask keeps them covering the reader
    // when the screen turns.
    settingViewController->view()->setAutoresizingMask(UIView::FlexibleWidth | UIView::FlexibleHeight);
    view()->addSubview(settingViewController->view());
}

void ZQCartoonViewController::rotateBtnClicked() {
    hideToolbar();
    // Judged by the view's present shape, not by the old flag, and before the turn changes it: 400
    // by 800 goes to landscape, 800 by 400 back to portrait.
    book->landscapeMode = view()->width() < view()->height();
    turnScreen(book->landscapeMode);
}

void ZQCartoonViewController::nightModeBtnClicked() {
    const bool isNightMode = !ZQGlobal::getReaderNightModeState();
    // Choosing night mode by hand also switches off the system brightness setting. The stored
    // state is changed next, before the brightness and the screen are brought in line with it.
    ZQGlobal::setSystemReaderBrightness(false);
    ZQGlobal::setReaderNightModeState(isNightMode);
    brightness->setIsNightMode(isNightMode);
    showNightMode();
}
