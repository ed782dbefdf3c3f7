/*
 * Declares the screen that owns the comic's pages, bars and side panel, and is at once the
 * delegate of the pages and one for gesture recognizers. The parts are made in viewDidLoad, so
 * what dereferences them, such as content and bottomBar, may be used only after that. The content
 * asks this class about the bars and tells it of page changes. toolBarHidden is the one answer for
 * the pages and the status bar, so it is changed through setControlsHidden, which keeps the views
 * in step.
 */
#pragma once

#include "app/Reader/Actions/ReaderPurchase.h"
#include "app/Reader/Cartoon/CartoonLists.h"
#include "app/Reader/Cartoon/ZQCartoonBottomToolBar.h"
#include "app/Reader/Cartoon/ZQCartoonSettingViewController.h"
#include "app/Reader/Shell/ReaderBrightness.h"
#include "app/Reader/Shell/ZQReaderTopToolbar.h"
#include "app/Services/Reading/ZQBaseReaderViewController.h"
#include "platform/ui/UITapGestureRecognizer.h"

class ZQOriginalCartoonViewController;

// The reading screen for comics, whole in one EPUB or serial. Its content controller shows the pages.
class ZQCartoonViewController : public ZQBaseReaderViewController,
                                public ZQCartoonContentDelegate,
                                public UIGestureRecognizerDelegate {
    Q_OBJECT
public:
    ZQCartoonContentViewController& content() const { return *contentViewController; }
    // Also null before viewDidLoad has made the content.
    ZQOriginalCartoonViewController* serial() const; // the content; null for a comic EPUB
    ZQCartoonBottomToolBar& bottomBar() const { return *bottomView; }
    bool isToolBarHidden() override { return toolBarHidden; }

    void close() override;

    void viewDidLoad() override;
    void viewDidLayoutSubviews() override;
    void viewWillAppear(bool animated) override;
    void viewDidAppear(bool animated) override;
    void viewWillDisappear(bool animated) override;
    void didMoveToParentViewController(UIViewController* parent) override;
    bool prefersStatusBarHidden() override { return toolBarHidden; }
    UIInterfaceOrientationMask supportedInterfaceOrientations() override;
    bool keyPressed(QKeyEvent& event) override;

private:
    void initContentView();
    void initBars();
    void initLeftView();
    void finishReading();
    void setControlsHidden(bool hidden, bool animated);
    void showNightMode();

    // Private here, yet the content can call these through ZQCartoonContentDelegate, where they
    // are public.
    void resetLeftViewChapterInfo() override;
    void currentPageChanged() override;
    void marksHaveCome() override;
    void hideToolbar() override { setControlsHidden(true, true); }
    void closeCartoonView() override { close(); }
    void showRechargeView() override { purchase.showRechargeView(); }

    // In CartoonButtons.cpp.
    void connectButtons();
    void goBackBtnClicked();
    void bookmarkBtnClicked();
    void shareBtnClicked();
    void downloadBtnClicked();
    void settingsBtnClicked();
    void rotateBtnClicked();
    void nightModeBtnClicked();

    // In CartoonGestures.cpp.
    void initGestures();
    bool gestureRecognizerShouldReceiveTouch(UIGestureRecognizer* recognizer, UITouch* touch) override;
    bool gestureRecognizerShouldBegin(UIGestureRecognizer* recognizer) override;
    void handleTap();
    void handlePan();

    Ref<UIView> contentView; // holds the pages and the bars, and gives way to the side panel
    // Owned here, while the content's delegate pointer back is weak, so the two do not keep each
    // other alive.
    Ref<ZQCartoonContentViewController> contentViewController;
    Ref<ZQReaderTopToolbar> topToolBar;
    Ref<ZQCartoonBottomToolBar> bottomView;
    Ref<ReaderDrawer> drawer;
    Ref<CartoonLists> lists;
    Ref<ReaderBrightness> brightness;
    Ref<ZQCartoonSettingViewController> settingViewController;
    ReaderPurchase purchase{*this};

    Ref<UIPanGestureRecognizer> panGestureRecognizer;
    Ref<UITapGestureRecognizer> tapGestureRecognizer, doubleTapGestureRecognizer;
    bool isPanToChangeBrigntness = false;
    bool toolBarHidden = false;
    // Set once by finishReading. It keeps the end of reading from running twice and a late
    // viewDidAppear from covering the window again.
    bool isFinished = false;
};
