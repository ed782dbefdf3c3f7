#include "app/Reader/Shell/ReaderGestures.h"

#include "app/Common/ZQGlobal.h"
#include "app/Reader/Selection/ZQSelectionHandlerMaster.h"
#include "app/Reader/Shell/ReaderBrightness.h"
#include "app/Reader/Shell/ReaderControls.h"
#include "app/Reader/Shell/ReaderDrawer.h"
#include "app/Reader/Shell/ZQReaderViewController.h"
#include "platform/ui/UIPinchGestureRecognizer.h"

ReaderGestures::TapZone ReaderGestures::tapZone(const QPointF& point, const QSizeF& size, bool isSingleHand) {
    constexpr QSizeF corner(45, 40);
    if (isSingleHand && point.y() > size.height() * 3 / 4) return NextPage;
    if (point.x() < size.width() / 3) return PreviousPage;
    if (point.x() <= size.width() * 2 / 3) return Toolbars;
    return point.y() < corner.height() && point.x() > size.width() - corner.width() ? Bookmark : NextPage;
}

void ReaderGestures::install() {
    panGestureRecognizer = make<UIPanGestureRecognizer>(this, [this](UIGestureRecognizer&) { handlePan(); });
    panGestureRecognizer->maximumNumberOfTouches = 2;
    panGestureRecognizer->setDelegate(this);
    reader.view()->addGestureRecognizer(panGestureRecognizer);

    tapGestureRecognizer = make<UITapGestureRecognizer>(this, [this](UIGestureRecognizer&) { handleTap(); });
    tapGestureRecognizer->setDelegate(this);
    reader.contentView->addGestureRecognizer(tapGestureRecognizer);

    auto* pagePan = reader.contentViewController->contentView()->scrollView()->panGestureRecognizer();
    pagePan->requireGestureRecognizerToFail(panGestureRecognizer.get());
    tapGestureRecognizer->requireGestureRecognizerToFail(pagePan);
    auto* tabPan = reader.drawer->panel->scrollview->panGestureRecognizer();
    tabPan->requireGestureRecognizerToFail(panGestureRecognizer.get());
}

bool ReaderGestures::gestureRecognizerShouldReceiveTouch(UIGestureRecognizer*, UITouch* touch) {
    if (ZQSelectionHandlerMaster::shared().status != ZQSelectionHandlerMaster::None) return false;
    // A disabled one keeps its taps too, or they would turn the page.
    if (const auto* control = qobject_cast<UIControl*>(touch->view())) {
        if (control->inherits("NoteButton")) reader.controls->setHidden(true, true);
        return false;
    }
    if (reader.contentViewController->contentView()->isScrolling() || reader.hasModalSubView()) return false;
    if (reader.controls->liesOnBar(*touch)) return false;
    return !reader.search.closesPannelWithTouchOn(touch->view());
}

bool ReaderGestures::gestureRecognizerShouldBegin(UIGestureRecognizer* recognizer) {
    if (recognizer != panGestureRecognizer.get()) return true;
    if (recognizer->numberOfTouches() != 2) return false;
    const QPointF velocity = panGestureRecognizer->velocityInView(reader.view());
    isPanToChangeBrigntness = std::abs(velocity.x()) <= std::abs(velocity.y());
    return true;
}

bool ReaderGestures::ZQGestureRecognizerShouldBegin(UIGestureRecognizer* recognizer) {
    if (qobject_cast<UIPinchGestureRecognizer*>(recognizer) ||
        qobject_cast<UIPanGestureRecognizer*>(recognizer))
        reader.controls->setHidden(true, true);
    return true;
}

void ReaderGestures::handleTap() {
    if (reader.drawer->isLeftViewVisible()) return reader.drawer->hideLeftView();
    ReaderControls& controls = *reader.controls;
    if (reader.speech.isPlayingTTS()) {
        controls.setHidden(!controls.isHidden(), true);
        return controls.isHidden() ? reader.speech.continueTTS() : reader.speech.pauseTTS();
    }
    if (!controls.isHidden()) return controls.setHidden(true, true);
    if (reader.isLoadingChapters()) return controls.setHidden(false, true); // with the way back

    const QPointF point = tapGestureRecognizer->locationInView(reader.contentView.get());
    switch (tapZone(point, reader.contentView->size(), ZQGlobal::getReaderPageFlipAreaType() != 0)) {
    case PreviousPage:
        return reader.contentViewController->scrollToPreviousPage(true);
    case NextPage:
        return reader.contentViewController->scrollToNextPage(true);
    case Bookmark:
        return reader.bookmarkBtnClicked(nullptr);
    case Toolbars:
        return controls.setHidden(false, true);
    }
}

void ReaderGestures::handlePan() {
    if (isPanToChangeBrigntness)
        reader.brightness->changeBrightnessWithGesture(*panGestureRecognizer);
    else if (!reader.speech.isPlayingTTS())
        reader.drawer->handleDragLeftViewWithGesture(*panGestureRecognizer);
}
