#pragma once

#include "platform/ui/UIViewController.h"

class WMPViewController;

class MPViewControllerDataSource {
public:
    virtual ~MPViewControllerDataSource() = default;
    virtual Ref<UIViewController> controllerAtIndex(WMPViewController*, int index) = 0; // asked once
};

class MPViewControllerDelegate {
public:
    virtual ~MPViewControllerDelegate() = default;
    virtual void controllerDidActive(WMPViewController*, UIViewController*, int /*index*/) {}
    virtual void controllerDidDeactive(WMPViewController*, UIViewController*, int /*index*/) {}
};

// No page itself: shows one of several pages in a view of its host, and keeps those that it has shown.
class WMPViewController : public Object {
    Q_OBJECT
public:
    static constexpr int noSelection = -1;

    template <typename Switcher = WMPViewController>
    static Ref<Switcher> controllerWithUIViewController(UIViewController* host) {
        const auto switcher = make<Switcher>();
        switcher->controller = host;
        return switcher;
    }

    Weak<MPViewControllerDataSource> dataSource;
    Weak<MPViewControllerDelegate> delegate;
    QPointer<UIViewController> controller; // the host
    QPointer<UIView> containerView;

    int selectIndex() const { return selected; }
    int oldSelectIndex() const { return selectedBefore; }
    void setSelectIndex(int index, bool animate = false);
    UIViewController* usedControllerAtIndex(int index) const { return usedControllers.value(index).get(); }

protected:
    struct Transition {
        Ref<UIView> sourceView;
        Ref<UIView> targetView;
        bool isForward; // the target comes from the right
    };
    virtual void animateTransition(const Transition& transition);
    // For the end of a transition: takes the view out, unless it has been chosen again meanwhile.
    std::function<void(bool)> removalOf(const Ref<UIView>& view);

private:
    Ref<UIViewController> controllerAtIndex(int index);
    void updateUI(bool animate);
    void place(UIView* view);

    QHash<int, Ref<UIViewController>> usedControllers;
    int selected = noSelection;
    int selectedBefore = noSelection;
};

// The same, with a spring.
class MPPopAnimationViewController : public WMPViewController {
    Q_OBJECT
protected:
    void animateTransition(const Transition& transition) override;
};
