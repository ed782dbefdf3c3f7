/*
 * Sorts touches on the reading screen into taps and two-finger drags and carries them out. A touch
 * first passes gestureRecognizerShouldReceiveTouch(); a drag must then get through
 * gestureRecognizerShouldBegin(), which also settles for its whole length whether it is for the
 * brightness or the drawer. For a tap, the open drawer, running speech, visible bars and loading
 * chapters are asked in this order, and the place of the tap counts when none of them applies.
 */
#include "app/Reader/Shell/ReaderGestures.h"

#include "app/Common/ZQGlobal.h"
#include "app/Reader/Content/ZQEpubContentViewController.h"
#include "app/Reader/Selection/ZQSelectionHandlerMaster.h"
#include "app/Reader/Shell/ReaderBrightness.h"
#include "app/Reader/Shell/ReaderControls.h"
#include "app/Reader/Shell/ReaderDrawer.h"
#include "app/Reader/Speech/ReaderSpeech.h"
#include "platform/ui/UIPinchGestureRecognizer.h"

// On a screen of 300 by 800, x below 100 turns back, 100 to 200 brings the bars, and the rest
// turns forward except the top right corner, x above 255 and y below 40. With isSingleHand, y
// above 600 turns forward at any x, which is why that is tested first.
ReaderGestures::TapZone ReaderGestures::tapZone(const QPointF& point, const QSizeF& size, bool isSingleHand) {
    constexpr QSizeF corner(45, 40);
    if (isSingleHand && point.y() > size.height() * 3 / 4) return NextPage;
    if (point.x() < size.width() / 3) return PreviousPage;
    if (point.x() <= size.width() * 2 / 3) return Toolbars;
    return point.y() < corner.height() && point.x() > size.width() - corner.width() ? Bookmark : NextPage;
}

ReaderGestures::ReaderGestures(UIView& readerView, ZQEpubContentViewController& content,
                               ReaderControls& controls, ReaderDrawer& drawer, ReaderBrightness& brightness,
                               ReaderSpeech& speech)
    : readerView(readerView),
      content(content),
      controls(controls),
      drawer(drawer),
      brightness(brightness),
      speech(speech) {
    content.gestureDelegate = this;

    panGestureRecognizer = make<UIPanGestureRecognizer>(this, [this](UIGestureRecognizer&) { handlePan(); });
    panGestureRecognizer->maximumNumberOfTouches = 2;
    panGestureRecognizer->setDelegate(this);
    readerView.addGestureRecognizer(panGestureRecognizer);

    tapGestureRecognizer = make<UITapGestureRecognizer>(this, [this](UIGestureRecognizer&) { handleTap(); });
    tapGestureRecognizer->setDelegate(this);
    controls.contentView->addGestureRecognizer(tapGestureRecognizer);

    // The pages' own pan waits until the two-finger pan has failed, and a tap waits for the pages'
    // pan, so one movement isn't taken twice. A one-finger drag is refused in
    // gestureRecognizerShouldBegin(), which lets the pages have it.
    auto* pagePan = content.contentView()->scrollView()->panGestureRecognizer();
    pagePan->requireGestureRecognizerToFail(panGestureRecognizer.get());
    tapGestureRecognizer->requireGestureRecognizerToFail(pagePan);
    auto* tabPan = drawer.panel->scrollview->panGestureRecognizer();
    tabPan->requireGestureRecognizerToFail(panGestureRecognizer.get());
}

bool ReaderGestures::gestureRecognizerShouldReceiveTouch(UIGestureRecognizer*, UITouch* touch) {
    // During a selection neither the tap nor the two-finger pan gets the touch.
    if (ZQSelectionHandlerMaster::shared().status != ZQSelectionHandlerMaster::None) return false;
    // A disabled one keeps its taps too, or they would turn the page.
    if (const auto* control = qobject_cast<UIControl*>(touch->view())) {
        if (control->inherits("NoteButton")) controls.setHidden(true, true);
        return false;
    }
    if (content.contentView()->isScrolling()) return false;
    return !controls.liesOnBar(*touch) && !isTaken(touch->view());
}

bool ReaderGestures::gestureRecognizerShouldBegin(UIGestureRecognizer* recognizer) {
    if (recognizer != panGestureRecognizer.get()) return true;
    if (recognizer->numberOfTouches() != 2) return false;
    const QPointF velocity = panGestureRecognizer->velocityInView(&readerView);
    // The direction at the start decides: a velocity of (30, -80) changes the brightness, (80, 30)
    // pulls the panel, and a tie goes to the brightness.
    isPanToChangeBrigntness = std::abs(velocity.x()) <= std::abs(velocity.y());
    return true;
}

bool ReaderGestures::ZQGestureRecognizerShouldBegin(UIGestureRecognizer* recognizer) {
    // A pinch or pan hides the bars; the answer is true for every recognizer.
    if (qobject_cast<UIPinchGestureRecognizer*>(recognizer) ||
        qobject_cast<UIPanGestureRecognizer*>(recognizer))
        controls.setHidden(true, true);
    return true;
}

void ReaderGestures::handleTap() {
    if (drawer.isLeftViewVisible()) return drawer.hideLeftView();
    // While speech plays, taps don't turn pages. They toggle the bars, and speech pauses for as
    // long as these are shown; isHidden() already gives the new state after setHidden().
    if (speech.isPlayingTTS()) {
        controls.setHidden(!controls.isHidden(), true);
        return controls.isHidden() ? speech.continueTTS() : speech.pauseTTS();
    }
    if (!controls.isHidden()) return controls.setHidden(true, true);
    if (content.isLoadingChapters()) return controls.setHidden(false, true); // with the way back

    const QPointF point = tapGestureRecognizer->locationInView(controls.contentView);
    switch (tapZone(point, controls.contentView->size(), ZQGlobal::getReaderPageFlipAreaType() != 0)) {
    case PreviousPage:
        return content.scrollToPreviousPage(true);
    case NextPage:
        return content.scrollToNextPage(true);
    case Bookmark:
        return emit bookmarkTapped();
    case Toolbars:
        return controls.setHidden(false, true);
    }
}

// A sideways drag is ignored during speech, but the brightness can still be changed.
void ReaderGestures::handlePan() {
    if (isPanToChangeBrigntness)
        brightness.changeBrightnessWithGesture(*panGestureRecognizer);
    else if (!speech.isPlayingTTS())
        drawer.handleDragLeftViewWithGesture(*panGestureRecognizer);
}

#include "moc_ReaderGestures.cpp"
