#pragma once

#include "app/ZQFramework/Controller/SWScrollView.h"
#include "app/ZQFramework/Controller/ZQViewController.h"

// Lays its pages side by side in a scroll view that rests on one at a time. A page is made when the user
// drags towards it or when its neighbour is shown, and then stays. A derived page says which pages there are
// and calls reloadData.
class SMPXViewController : public ZQViewController, public UIScrollViewDelegate, public SWScrollViewDelegate {
    Q_OBJECT
    Q_PROPERTY(int current READ current WRITE setCurrent NOTIFY currentChanged)
    FIELD(Ref<UIView>, containerView)
public:
    using Page = Ref<UIViewController>;

    virtual int numberOfPages() { return 0; }
    virtual Page controllerAtIndex(int /*index*/) { return nullptr; } // makes it
    virtual bool stopPreLoadingPage() { return false; }               // whether neighbours wait for a drag
    virtual Ref<UIScrollView> smp_contentScrollView();                // makes it

    virtual void willScrollToPage(int /*index*/) {} // a drag has brought it to the middle
    virtual void didScrollToPage(int /*index*/) {}  // a drag has come to rest
    virtual void willShowPage(UIViewController*) {}
    virtual void didShowPage(UIViewController*) {}
    virtual void willHidePage(UIViewController*) {}
    virtual void didHidePage(UIViewController*) {} // it is let go
    virtual void scrollToPage(int index);          // it is the one on show now: its neighbours are made

    void reloadData(); // drops all pages and begins with page 0; the scroll view stays where it is
    int current() const { return current_; }
    void setCurrent(int index);                // without moving the scroll view
    void setCurrent(int index, bool animated); // and scrolls there
    Q_SIGNAL void currentChanged();
    UIViewController* currentController() const { return currentPage; }

    UIScrollView* scrollView();
    UIViewController* createPageIfNotExist(int index); // null when there is no such page
    UIViewController* pageAtIndex(int index) const { return viewControllers.value(index).get(); } // if made
    QList<Page> smp_viewControllers() const { return viewControllers.values(); }
    void recyclePageAroundPage(int index); // lets go of all but this page and its neighbours

    void buildUI() override;
    void viewDidLayoutSubviews() override;
    void didReceiveMemoryWarning() override;
    int currentPageAllowScrollDirection() override;
    void scrollViewWillBeginDragging(UIScrollView*) override;
    void scrollViewDidScroll(UIScrollView*) override;
    void scrollViewDidEndDragging(UIScrollView*, bool willDecelerate) override;
    void scrollViewDidEndDecelerating(UIScrollView*) override;

private:
    QRectF frameForPage(int index);
    void followSize();
    void placePages();
    void updateContentSize();
    int indexInMiddle();
    void noteCurrent(int index);
    void preparePage(int index);
    void finishDrag();

    Ref<UIScrollView> scroller;
    QSizeF scrollerSize;
    QMap<int, Page> viewControllers;
    QPointer<UIViewController> currentPage;
    int current_ = 0;
    int nextCurrent = 0;              // announced last during a drag
    bool updateFromDragEvent = false; // a drag is being followed, and will see to the page
};
