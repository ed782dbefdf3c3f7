#pragma once

#include "app/Reader/Pages/PageSide.h"
#include "platform/ui/UILongPressGestureRecognizer.h"
#include "platform/ui/UIPanGestureRecognizer.h"
#include "platform/ui/UITapGestureRecognizer.h"

#include <optional>

class Loupe;
class SelectionMenu;
class ZQEpubContentViewController;
class ZQPageView;

// The finger on the text of a page. A long press selects a word, or underlines what it is dragged over; the
// handles change the selection; both turn the page once at its corners. A tap opens what lies under it, and
// is left to the reading screen when nothing does. On the keyboard, Shift and the arrows select from the
// first word of the page on, and Return opens the menu.
class SelectionGestures : public QObject, public UIGestureRecognizerDelegate {
public:
    SelectionGestures(ZQEpubContentViewController& content, SelectionMenu& menu);
    ~SelectionGestures() override;

    // For what else lies on a page. They act, and answer whether the point was theirs.
    using PageTouch = std::function<bool(ZQPageView&, const QPointF&)>;
    PageTouch touchesCover; // asked first, for a tap and a long press
    PageTouch takesTap;     // asked before the notes

    void install(); // once the pages have their scroller
    void clearSelection();

    bool gestureRecognizerShouldReceiveTouch(UIGestureRecognizer* recognizer, UITouch* touch) override;
    bool gestureRecognizerShouldBegin(UIGestureRecognizer* recognizer) override;

private:
    bool handleTap(ZQPageView& view, const QPointF& point);

    bool keyPressed(const QKeyEvent& event);
    void selectFirstWord(ZQPageView& view);
    void moveEnd(ZQPageView& view, int way, bool byLine);

    void handleWordSelectGesture();
    void selectWord(ZQPageView& view, const QPointF& point);
    void dragUnderline(ZQPageView& view, const QPointF& point);
    void showDoLineTipIfNecessary(const QPointF& point);

    void handleAdjustSelectionGesture();
    void dragHandle(ZQPageView& view, const QPointF& point);

    std::optional<PageSide> cornerAt(const ZQPageView& view, const QPointF& point) const;
    ZQPageView* continueOnNeighbour(const ZQPageView& view, PageSide side, const QPointF& point);
    void showMenu(ZQPageView& view, const QPointF& finger);
    void moveLoupe(const QPointF& point);
    void removeLoupe();

    ZQEpubContentViewController& content;
    SelectionMenu& menu;
    Ref<UITapGestureRecognizer> tapGesture;
    Ref<UILongPressGestureRecognizer> wordSelectGesture;
    Ref<UIPanGestureRecognizer> adjustSelectionGesture;
    Ref<Loupe> loupe;

    bool touchClosesMenu = false;
    bool touchedCover = false;
    QPointer<ZQPageView> firstPage; // while the long press lasts
    QPointF firstTouch;
    bool isMoving = false; // it has become a drag
};
