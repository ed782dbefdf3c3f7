#pragma once

#include "platform/ui/UIPanGestureRecognizer.h"
#include "platform/ui/UIViewController.h"

class UIPageViewController;

// The pages beside a page; null where there is none.
class UIPageViewControllerDataSource {
public:
    virtual ~UIPageViewControllerDataSource() = default;
    virtual Ref<UIViewController> pageBefore(UIPageViewController*, UIViewController*) = 0;
    virtual Ref<UIViewController> pageAfter(UIPageViewController*, UIViewController*) = 0;
};

// Told of swipes, not of changes from code.
class UIPageViewControllerDelegate {
public:
    virtual ~UIPageViewControllerDelegate() = default;
    virtual void pageViewControllerWillTransitionTo(UIPageViewController*,
                                                    const QList<Ref<UIViewController>>& /*pending*/) {}
    virtual void pageViewControllerDidFinish(UIPageViewController*, bool /*finished*/,
                                             const QList<Ref<UIViewController>>& /*previous*/,
                                             bool /*completed*/) {}
};

// Shows one of a row of pages; a swipe sideways goes to the next.
class UIPageViewController : public UIViewController, public UIGestureRecognizerDelegate {
    Q_OBJECT
public:
    enum Direction { Forward, Reverse };
    using Pages = QList<Ref<UIViewController>>;
    using Finished = std::function<void(bool finished)>;

    explicit UIPageViewController(double interPageSpacing = 0) : spacing(interPageSpacing) {}

    Weak<UIPageViewControllerDataSource> dataSource;
    Weak<UIPageViewControllerDelegate> delegate;

    const Pages& viewControllers() const { return pages; } // the page that is shown
    void setViewControllers(const Pages& pages, Direction direction, bool animated,
                            const Finished& completion = {});

    void viewDidLoad() override;
    void viewDidLayoutSubviews() override;
    UIViewController* childViewControllerForStatusBar() override { return pages.value(0).get(); }

    bool gestureRecognizerShouldBegin(UIGestureRecognizer* recognizer) override;

private:
    void dragged();
    void startDrag(bool isForward);
    void showDrag(double distance);
    void begin(const Ref<UIViewController>& next);
    void slide(bool completes, double duration, const std::function<void()>& end);
    void leave(const Ref<UIViewController>& stays, const Ref<UIViewController>& goes);
    void bringIn(const Ref<UIViewController>& page, double x);
    void remove(const Ref<UIViewController>& page);
    double step(); // from the page on show to the one that comes

    Pages pages;
    Ref<UIViewController> coming;
    Ref<UIPanGestureRecognizer> pan;
    double spacing;
    bool forward = true;
};
