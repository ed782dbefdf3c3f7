#pragma once

#include "app/Reader/Pages/ZQPageGestureDelegate.h"
#include "platform/ui/UIPanGestureRecognizer.h"
#include "platform/ui/UITapGestureRecognizer.h"

class ReaderBrightness;
class ReaderControls;
class ReaderDrawer;
class ReaderSpeech;
class ZQEpubContentViewController;

// What a touch on the reading screen means. Dragging with one finger is left to the pages; two fingers
// change the brightness, or pull the side panel.
class ReaderGestures : public Object, public ZQPageGestureDelegate {
    Q_OBJECT
public:
    enum TapZone { PreviousPage, NextPage, Bookmark, Toolbars };
    static TapZone tapZone(const QPointF& point, const QSizeF& size, bool isSingleHand);

    ReaderGestures(UIView& readerView, ZQEpubContentViewController& content, ReaderControls& controls,
                   ReaderDrawer& drawer, ReaderBrightness& brightness, ReaderSpeech& speech);

    std::function<bool(UIView* touched)> isTaken = [](UIView*) { return false; }; // by what covers the pages
    Q_SIGNAL void bookmarkTapped();

    bool gestureRecognizerShouldReceiveTouch(UIGestureRecognizer* recognizer, UITouch* touch) override;
    bool gestureRecognizerShouldBegin(UIGestureRecognizer* recognizer) override;
    bool ZQGestureRecognizerShouldBegin(UIGestureRecognizer* recognizer) override;

private:
    void handleTap();
    void handlePan();

    UIView& readerView;
    ZQEpubContentViewController& content;
    ReaderControls& controls;
    ReaderDrawer& drawer;
    ReaderBrightness& brightness;
    ReaderSpeech& speech;
    Ref<UITapGestureRecognizer> tapGestureRecognizer;
    Ref<UIPanGestureRecognizer> panGestureRecognizer;
    bool isPanToChangeBrigntness = false;
};
