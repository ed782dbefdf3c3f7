#pragma once

#include "app/Reader/SidePanel/ZQReaderLeftViewController.h"
#include "platform/ui/UIPanGestureRecognizer.h"

// Moves a reader's side panel in from the left, and the pages out to the right before it.
class ReaderDrawer : public Object, public ZQReaderLeftViewDelegate {
    Q_OBJECT

public:
    ReaderDrawer(UIViewController& reader, const Ref<ZQReaderLeftViewController>& panel, UIView* contentView);

    const Ref<ZQReaderLeftViewController> panel;

    bool isLeftViewVisible() const { return shownPart > 0; }
    void showLeftView();
    void hideLeftView();
    void leaveForPage(); // that was chosen in it
    bool wasLeftForPage() const { return isLeftForPage; }
    void closeLeftView() override { hideLeftView(); }
    void handleDragLeftViewWithGesture(UIPanGestureRecognizer& pan);
    void layOut(); // for the reader's size
    void marksHaveCome();

    Q_SIGNAL void willHide();
    Q_SIGNAL void didSlide(bool isOpen); // all the way

private:
    void unhide();
    void slide(bool opens);
    void didStopSliding();

    UIView* const readerView;
    UIView* const contentView;
    bool isLeftForPage = false;
    double shownPart = 0; // of the panel's width
};
