/*
 * Runs the reading screen: it builds pages, bars and gestures once, opens the book when it is
 * about to appear, and saves the place at each page change. Taps are turned into page turns or
 * zooms of contentController, which answers through delegate calls such as didScrollToPageView. In
 * viewDidLoad the content must come first, because the bars connect to its controller and have to
 * lie over its view.
 */
#include "app/Reader/PDF/ZQPDFViewController.h"

#include "app/Reader/PDF/PDFBars.h"
#include "app/Reader/PDF/ZQPDFContentController.h"
#include "app/Reader/PDF/ZQPDFOutlinesViewController.h"
#include "app/Services/Library/ZQShelfInterface.h"
#include "app/Services/OpenBooks/DamagedFile.h"
#include "app/ZQ50UI/Popup/Asking.h"
#include "platform/core/Classes.h"
#include "platform/ui/UITapGestureRecognizer.h"
#include "platform/ui/components/ProgressHUD.h"
#include "platform/ui/input/DeskKeys.h"
#include "platform/ui/input/TapStop.h"

REGISTER_CLASS(ZQPDFViewController)

namespace {
constexpr double outlineSlideDuration = 0.27;
}

ZQPDFViewController::ZQPDFViewController() = default;
ZQPDFViewController::~ZQPDFViewController() = default;

void ZQPDFViewController::viewDidLoad() {
    ZQBaseReaderViewController::viewDidLoad();
    initContent();
    initToolBars();
    initGestures();
}

void ZQPDFViewController::initContent() {
    contentController = make<ZQPDFContentController>();
    contentController->readBook = book;
    contentController->gestureDelegate = this;
    contentController->contentDelegate = this;
    contentController->view()->setFrame(view()->bounds());
    contentController->view()->setAutoresizingMask(UIView::FlexibleWidth | UIView::FlexibleHeight);
    view()->addSubview(contentController->view());
    addChildViewController(contentController);
}

void ZQPDFViewController::initToolBars() {
    bars = make<PDFBars>(view()->bounds());
    view()->addSubview(bars);
    bars->backButton->addTarget(this, &ZQPDFViewController::close, UIControl::TouchUpInside);
    setTabTurn(*bars->backButton, TabTurn::Last);
    // While the bars are shown the way out just hides them; taken again, it leaves the book.
    setWayOut(*view(), this, [this] { bars->areShown() ? bars->hideBars(true) : close(); });
    bars->outlineButton->addTarget(this, &ZQPDFViewController::showOutlines, UIControl::TouchUpInside);
    // prefersStatusBarHidden depends on the bars, so it has to be asked again whenever they come
    // or go.
    connect(bars.get(), &PDFBars::shownChanged, this, &UIViewController::setNeedsStatusBarAppearanceUpdate);
    connect(bars.get(), &PDFBars::progressChosen, contentController.get(),
            &ZQPDFContentController::gotoProgress);
}

void ZQPDFViewController::initGestures() {
    const auto singleTap =
        make<UITapGestureRecognizer>(this, [this](UIGestureRecognizer& tap) { handleSingleTapGesture(tap); });
    const auto doubleTap =
        make<UITapGestureRecognizer>(this, [this](UIGestureRecognizer& tap) { handleDoubleTapGesture(tap); });
    doubleTap->numberOfTapsRequired = 2;
    // Otherwise the first half of a double tap would already turn a page or show the bars. The
    // price is that a single tap acts only once a second one is ruled out.
    singleTap->requireGestureRecognizerToFail(doubleTap.get());
    for (const auto& tap : {singleTap, doubleTap}) {
        tap->setDelegate(this);
        view()->addGestureRecognizer(tap);
    }
}

// The page is drawn while the reader still moves in.
void ZQPDFViewController::viewWillAppear(bool animated) {
    ZQBaseReaderViewController::viewWillAppear(animated);
    // The order matters: new pages read the zoom scale when they are made, and gotoProgress needs
    // the page count of an opened book.
    ZQPDFContentController::setZoomScale(1);
    contentController->loadPageViews();
    contentController->gotoProgress(book->readProgress);
}

void ZQPDFViewController::viewDidAppear(bool animated) {
    ZQBaseReaderViewController::viewDidAppear(animated);
    const QString objection = objectionToFile(contentController->pdfKernel(), *book);
    // The view can appear again while the alert is still open; it isn't put up twice.
    if (objection.isEmpty() || refusal) return;
    ZQShelfInterface::discardUnreadableFile(book->bookId); // the answer may never come
    const auto leave = [this] {
        if (navigationController()) close(); // another book may have taken its place
    };
    refusal = askInAlert(this, objection, {}, {{"确定", leave}}).get();
}

void ZQPDFViewController::viewWillDisappear(bool animated) {
    ZQBaseReaderViewController::viewWillDisappear(animated);
    contentController->stopDrawing();
    withdraw(refusal); // it doesn't lie over the next book
}

// This may be asked before viewDidLoad has made the bars.
bool ZQPDFViewController::prefersStatusBarHidden() { return !bars || !bars->areShown(); }

bool ZQPDFViewController::gestureRecognizerShouldReceiveTouch(UIGestureRecognizer*, UITouch* touch) {
    const UIView* touched = touch->view();
    // The buttons lie over the pages in the same view, so without this a tap on one would also
    // count as a tap on the page.
    return touched &&
           (touched->isDescendantOf(contentController->view()) || touched == bars->pageNumberPanel.get());
}

bool ZQPDFViewController::ZQGestureRecognizerShouldBegin(UIGestureRecognizer* recognizer) {
    // No gesture is refused here; the start of a pinch or a pan is just the moment to hide the
    // bars.
    if (qobject_cast<UIPinchGestureRecognizer*>(recognizer) ||
        qobject_cast<UIPanGestureRecognizer*>(recognizer))
        bars->hideBars(true);
    return true;
}

void ZQPDFViewController::scrollViewWillBeginDragging() { bars->hideBars(true); }

void ZQPDFViewController::handleSingleTapGesture(const UIGestureRecognizer& tap) {
    // With the bars shown, a tap anywhere on the page hides them and does nothing else. Without
    // them, in a view 300 wide, x below 100 goes back, 200 and above goes on, and what lies
    // between shows the bars.
    if (bars->areShown()) return bars->hideBars(false);
    const double across = tap.locationInView(view()).x() / view()->width();
    if (across < 1.0 / 3) return contentController->moveTowards(PrevSide);
    if (across >= 2.0 / 3) return contentController->moveTowards(NextSide);
    bars->showBars();
}

void ZQPDFViewController::handleDoubleTapGesture(const UIGestureRecognizer& tap) {
    PDFPageView* page = contentController->currentPageView();
    if (!page || !page->hasImage()) return;
    // Scale 1 becomes 2, and any other, such as 1.5 after a pinch, goes back to 1.
    contentController->zoomAround(tap.locationInView(page), ZQPDFContentController::zoomScale() == 1 ? 2 : 1);
}

void ZQPDFViewController::didScrollToPageView(UIView*) {
    const int number = contentController->currentPageNumber(), count = contentController->pageCount();
    bars->showPage(number, count);
    // Of 4 pages, page 0 gives 0.25 and page 3 gives 1, so the last page counts as fully read. The
    // count isn't 0 here, as gotoPageNumber makes no page for an empty book.
    book->readProgress = float(number + 1) / float(count);
    book->saveToShelf();
}

void ZQPDFViewController::showOutlines() {
    if (!contentController->pdfKernel()) return;
    // Made once and kept, so the signals are connected once; connecting at each opening would make
    // one tap jump several times.
    if (!outlineController) {
        outlineController = make<ZQPDFOutlinesViewController>();
        outlineController->view()->setAutoresizingMask(UIView::FlexibleWidth | UIView::FlexibleHeight);
        connect(outlineController.get(), &ZQPDFOutlinesViewController::wantsToClose, this,
                &ZQPDFViewController::hideOutlines);
        setWayOut(*outlineController->view(), this, [this] { hideOutlines(); });
        connect(outlineController.get(), &ZQPDFOutlinesViewController::gotoOutline, this,
                [this](ZQOutline* entry) {
                    contentController->gotoPageNumber(entry->startPageCount);
                    bars->hideBars(false);
                    hideOutlines();
                });
    }
    UIView* list = outlineController->view();
    // Set at each opening, since the view may have changed its size; the list starts one width to
    // the left, out of sight.
    list->setFrame(view()->bounds().translated(-view()->width(), 0));
    addChildViewController(outlineController);
    view()->addSubview(list);
    // Called after the list has its frame and parent, because it lays out the table and scrolls to
    // the current chapter.
    outlineController->showOutlines(*contentController->pdfKernel(), *book);
    // The pages are pushed aside but still there; hideOutlines gives them their touches back.
    contentController->view()->setUserInteractionEnabled(false);
    UIView::animate(outlineSlideDuration, 0, UIView::AllowUserInteraction, [&] {
        list->setX(0);
        contentController->view()->setX(view()->width());
    });
}

void ZQPDFViewController::hideOutlines() {
    contentController->view()->setUserInteractionEnabled(true);
    UIView::animate(
        outlineSlideDuration, 0, UIView::AllowUserInteraction,
        [this] {
            outlineController->view()->setX(-view()->width());
            contentController->view()->setX(0);
        },
        [list = outlineController](bool) {
            if (list->view()->x() == 0) return; // it has been called again
            list->view()->removeFromSuperview();
            list->removeFromParentViewController();
        });
}

void ZQPDFViewController::showMessage(const QString& message) {
    constexpr double seconds = 1.5, belowMiddle = 100;
    // Repeated taps at the last page would otherwise pile up messages.
    ProgressHUD::hideAllIn(view(), false);
    const auto hud = ProgressHUD::showAddedTo(view(), true);
    hud->setMode(ProgressHUD::Text);
    hud->label()->setText(message);
    hud->setUserInteractionEnabled(false);
    // The message sits in the middle of its frame. A view 600 high gives a frame of 800, whose
    // middle is at 400 instead of 300, thus 100 lower.
    hud->setFrame(view()->bounds().adjusted(0, 0, 0, 2 * belowMiddle));
    hud->hideAfter(seconds);
}

#include "moc_ZQPDFViewController.cpp"
