#pragma once

#include "app/Reader/Pages/ZQPageGestureDelegate.h"
#include "platform/ui/UIPanGestureRecognizer.h"
#include "platform/ui/UITapGestureRecognizer.h"

class ZQReaderViewController;

// What a touch on the reading screen means. Dragging with one finger is left to the pages; two fingers
// change the brightness, or pull the side panel.
class ReaderGestures : public Object, public ZQPageGestureDelegate {
public:
    enum TapZone { PreviousPage, NextPage, Bookmark, Toolbars };
    static TapZone tapZone(const QPointF& point, const QSizeF& size, bool isSingleHand);

    explicit ReaderGestures(ZQReaderViewController& reader) : reader(reader) {}
    void install(); // once the reader has its views

    bool gestureRecognizerShouldReceiveTouch(UIGestureRecognizer* recognizer, UITouch* touch) override;
    bool gestureRecognizerShouldBegin(UIGestureRecognizer* recognizer) override;
    bool ZQGestureRecognizerShouldBegin(UIGestureRecognizer* recognizer) override;

private:
    void handleTap();
    void handlePan();

    ZQReaderViewController& reader;
    Ref<UITapGestureRecognizer> tapGestureRecognizer;
    Ref<UIPanGestureRecognizer> panGestureRecognizer;
    bool isPanToChangeBrigntness = false;
};
