/*
 * Sets up the touch and key input of the comic reader and sends it on to the page strip, the side
 * panel, the brightness control or the toolbars. Recognisers made in initGestures ask this
 * controller first whether a touch counts and then whether the gesture may begin. That second
 * question also settles which of its two jobs a two-finger drag does, and handlePan reads the
 * answer from a shared flag.
 */
#include "app/Reader/Cartoon/ZQCartoonViewController.h"

#include <QKeyEvent>

// One finger drags the pages; two change the brightness, or pull the side panel.
void ZQCartoonViewController::initGestures() {
    panGestureRecognizer = make<UIPanGestureRecognizer>(this, [this](UIGestureRecognizer&) { handlePan(); });
    // One finger can start this recogniser too, but gestureRecognizerShouldBegin refuses it unless
    // two are down.
    panGestureRecognizer->maximumNumberOfTouches = 2;
    panGestureRecognizer->setDelegate(this);
    view()->addGestureRecognizer(panGestureRecognizer);

    tapGestureRecognizer = make<UITapGestureRecognizer>(this, [this](UIGestureRecognizer&) { handleTap(); });
    doubleTapGestureRecognizer = make<UITapGestureRecognizer>(this, [this](UIGestureRecognizer& tap) {
        content().handleDoubleTapAtPoint(tap.locationInView(content().view()));
    });
    doubleTapGestureRecognizer->numberOfTapsRequired = 2;
    for (const auto& tap : {tapGestureRecognizer, doubleTapGestureRecognizer}) {
        tap->setDelegate(this);
        contentView->addGestureRecognizer(tap);
    }

    // The page strip waits for the two-finger drag to fail. With one finger that refusal comes at
    // once from gestureRecognizerShouldBegin, and the pages then move.
    UIPanGestureRecognizer* pagePan = content().gridView()->scrollView()->panGestureRecognizer();
    pagePan->requireGestureRecognizerToFail(panGestureRecognizer.get());
    tapGestureRecognizer->requireGestureRecognizerToFail(pagePan);
    // Without this wait the first tap of a double tap would already turn the page or bring up the
    // bars.
    tapGestureRecognizer->requireGestureRecognizerToFail(doubleTapGestureRecognizer.get());
    drawer->panel->scrollview->panGestureRecognizer()->requireGestureRecognizerToFail(
        panGestureRecognizer.get());
}

bool ZQCartoonViewController::gestureRecognizerShouldReceiveTouch(UIGestureRecognizer* recognizer,
                                                                  UITouch* touch) {
    if (settingViewController && settingViewController->view()->superview()) return false;
    // With the bars showing, a touch on either bar is left to its buttons, and elsewhere a double
    // tap doesn't count, so that a tap there just hides the bars.
    if (toolBarHidden) return true;
    const QPointF point = touch->locationInView(contentView.get());
    return recognizer != doubleTapGestureRecognizer.get() && !topToolBar->frame().contains(point) &&
           !bottomView->frame().contains(point);
}

bool ZQCartoonViewController::gestureRecognizerShouldBegin(UIGestureRecognizer* recognizer) {
    if (recognizer != panGestureRecognizer.get()) return true;
    const QPointF velocity = panGestureRecognizer->velocityInView(view());
    // Stored before the finger count is looked at and kept for the whole drag. A velocity of (30,
    // -40) gives 30 <= 40 and changes the brightness; (50, 20) pulls the panel. A tie goes to
    // brightness.
    isPanToChangeBrigntness = std::abs(velocity.x()) <= std::abs(velocity.y());
    return recognizer->numberOfTouches() == 2;
}

// Tab shows the bars of other books by a tap at the upper edge, which turns the page here.
bool ZQCartoonViewController::keyPressed(QKeyEvent& event) {
    const bool isTab = event.key() == Qt::Key_Tab || event.key() == Qt::Key_Backtab;
    const bool showsSettings = settingViewController && settingViewController->view()->superview();
    if (isTab && !drawer->isLeftViewVisible() && !showsSettings) setControlsHidden(false, true);
    return ZQBaseReaderViewController::keyPressed(event);
}

void ZQCartoonViewController::handlePan() {
    isPanToChangeBrigntness ? brightness->changeBrightnessWithGesture(*panGestureRecognizer)
                            : drawer->handleDragLeftViewWithGesture(*panGestureRecognizer);
}

void ZQCartoonViewController::handleTap() {
    // The order matters: an open panel takes the tap first, then visible bars, and a page turn
    // comes last. A tap the strip doesn't use, in the middle of the screen, shows the bars.
    if (drawer->isLeftViewVisible()) return drawer->hideLeftView();
    if (!toolBarHidden) return hideToolbar();
    if (!content().handleTapAtPoint(tapGestureRecognizer->locationInView(contentView.get())))
        setControlsHidden(false, true);
}
