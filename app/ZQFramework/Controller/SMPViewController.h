#pragma once

#include "app/ZQFramework/Controller/ZQViewController.h"
#include "platform/ui/UIPageViewController.h"

// Adopted by every page of an SMPViewController.
class SMPViewControllerContentProtocol {
public:
    enum Direction { ToPrevious = 2, ToNext = 4 };

    virtual ~SMPViewControllerContentProtocol() = default;
    virtual int allowDirction() const { return ToPrevious | ToNext; } // where a swipe may lead from here

    int pageIndex = 0; // set by the container
};

class SMPViewControllerContent : public UIViewController, public SMPViewControllerContentProtocol {
    Q_OBJECT
public:
    QString description() const;
};

// Shows one of a row of pages, between which the user swipes. It keeps none of them: a page that has left the
// screen and that nobody else holds is made again when it is needed.
class SMPViewController : public ZQViewController,
                          public UIPageViewControllerDataSource,
                          public UIPageViewControllerDelegate {
    Q_OBJECT
    Q_PROPERTY(int current READ current WRITE setCurrent NOTIFY currentChanged)
    FIELD(Ref<UIView>, containerView)
public:
    using Page = Ref<UIViewController>;

    virtual int numberOfPages() { return 0; }
    virtual Page controllerAtIndex(int /*index*/) { return nullptr; } // makes it
    virtual void willMoveToPage(UIViewController* /*orNull*/) {}
    virtual void didMoveToPage(UIViewController* /*orNull*/) {}

    int current() const { return current_; }
    void setCurrent(int index);                // the first call shows that page soon; later ones only note it
    void setCurrent(int index, bool animated); // moves there
    Q_SIGNAL void currentChanged();
    UIViewController* currentController() const;
    Page safe_controllerAtIndex(int index); // the one there is, else a new one; null out of range

    UIPageViewController* continerViewController();
    void displayContentController(const Page& page);
    void hideContentController(const Page& page);

    void buildUI() override;
    Page pageBefore(UIPageViewController*, UIViewController* page) override;
    Page pageAfter(UIPageViewController*, UIViewController* page) override;
    void pageViewControllerWillTransitionTo(UIPageViewController*, const QList<Page>& pending) override;
    void pageViewControllerDidFinish(UIPageViewController*, bool finished, const QList<Page>& previous,
                                     bool completed) override;

private:
    void noteCurrent(int index);

    Ref<UIPageViewController> containerViewController;
    QHash<int, QPointer<UIViewController>> allocedControllers;
    int current_ = 0;
    int newCurrent = 0; // where a swipe is going
    bool setupControllers = false;
};
