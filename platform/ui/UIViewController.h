#pragma once

#include "platform/core/Weak.h"
#include "platform/ui/UIInterfaceOrientation.h"
#include "platform/ui/UINavigationItem.h"
#include "platform/ui/UITabBarItem.h"
#include "platform/ui/UIViewControllerTransitioning.h"

class LayoutFile;
class ModalPresentation;
class UINavigationController;

enum class UIStatusBarStyle { Default, LightContent };

// A page, or a container of pages: makes its view when it is first asked for, and is told when the view comes
// onto the screen and leaves it. Main thread only.
class UIViewController : public UIResponder {
    Q_OBJECT
    Q_PROPERTY(QString title READ title WRITE setTitle NOTIFY titleChanged)
    Q_PROPERTY(Ref<UIView> view READ view WRITE setView)
    Q_PROPERTY(UINavigationItem* navigationItem READ navigationItem CONSTANT)
    Q_PROPERTY(Ref<UITabBarItem> tabBarItem READ tabBarItem WRITE setTabBarItem)
    Q_PROPERTY(Edges edgesForExtendedLayout READ edgesForExtendedLayout WRITE setEdgesForExtendedLayout)
    Q_PROPERTY(bool extendedLayoutIncludesOpaqueBars MEMBER extendedLayoutIncludesOpaqueBars)
    Q_PROPERTY(bool automaticallyAdjustsScrollViewInsets MEMBER automaticallyAdjustsScrollViewInsets)
    Q_PROPERTY(ModalPresentationStyle modalPresentationStyle MEMBER modalPresentationStyle)
    Q_PROPERTY(ModalTransitionStyle modalTransitionStyle MEMBER modalTransitionStyle)
public:
    enum Edge { NoEdge = 0, TopEdge = 1, LeftEdge = 2, BottomEdge = 4, RightEdge = 8, AllEdges = 15 };
    Q_DECLARE_FLAGS(Edges, Edge)
    Q_FLAG(Edges)
    // What lies below a full-screen page leaves the screen; below the others it stays in sight.
    enum ModalPresentationStyle { FullScreen, OverFullScreen };
    Q_ENUM(ModalPresentationStyle)
    enum ModalTransitionStyle { CoverVertical, FlipHorizontal, CrossDissolve };
    Q_ENUM(ModalTransitionStyle)
    using Completion = std::function<void()>;

    UIViewController();
    ~UIViewController() override;

    // The layout file that describes the view; the one named after the class until set.
    const QString& nibName() const { return nibName_; }
    void setNibName(const QString& name) { nibName_ = name; }

    // The view. Overrides of loadView make it and call setView().
    UIView* view();
    void setView(const Ref<UIView>& view);
    bool isViewLoaded() const { return bool(view_); }
    void loadViewIfNeeded() { view(); }
    virtual void loadView();
    virtual void awakeFromNib() {} // everything that the layout file says has been set

    // The life of the view. Overrides call the base's first.
    virtual void viewDidLoad() {}
    virtual void viewWillAppear(bool /*animated*/) {}
    virtual void viewDidAppear(bool /*animated*/) {}
    virtual void viewWillDisappear(bool /*animated*/) {}
    virtual void viewDidDisappear(bool /*animated*/) {}
    virtual void viewWillLayoutSubviews() {}
    virtual void viewDidLayoutSubviews() {}
    virtual void didReceiveMemoryWarning() {}
    bool isOnScreen() const { return appearance == Appeared; }

    const QString& title() const { return title_; }
    void setTitle(const QString& title); // also for the navigation bar and the tab
    Q_SIGNAL void titleChanged();
    UINavigationItem* navigationItem();
    UITabBarItem* tabBarItem();
    void setTabBarItem(const Ref<UITabBarItem>& item) { tabBarItem_ = item; }

    // Containers. A child learns by itself that its view comes onto the screen or leaves it; a container that
    // moves the view slowly says so with begin and end.
    UIViewController* parentViewController() const { return parent_; }
    const QList<Ref<UIViewController>>& childViewControllers() const { return children; }
    virtual void addChildViewController(const Ref<UIViewController>& child);
    virtual void removeFromParentViewController();
    virtual void willMoveToParentViewController(UIViewController* /*parent*/) {}
    virtual void didMoveToParentViewController(UIViewController* /*parent*/) {}
    void beginAppearanceTransition(bool isAppearing, bool animated);
    void endAppearanceTransition();
    UINavigationController* navigationController(); // the nearest around this one

    // Pages over the whole window. A page that presents none dismisses itself.
    void presentViewController(const Ref<UIViewController>& controller, bool animated,
                               const Completion& completion = {});
    virtual void dismissViewController(bool animated, const Completion& completion = {});
    UIViewController* presentedViewController() const;
    UIViewController* presentingViewController() const;
    bool isBeingPresented() const;
    bool isBeingDismissed() const;
    ModalPresentationStyle modalPresentationStyle = FullScreen;
    ModalTransitionStyle modalTransitionStyle = CoverVertical;
    Weak<UIViewControllerTransitioningDelegate> transitioningDelegate;

    // How the page lies in a navigation controller.
    // The edges at which it goes on behind a translucent bar, and whether also behind an opaque one.
    Edges edgesForExtendedLayout() const { return extendedEdges; }
    void setEdgesForExtendedLayout(Edges edges) { extendedEdges = edges; }
    bool extendedLayoutIncludesOpaqueBars = false;
    bool automaticallyAdjustsScrollViewInsets = true;
    // Asked when the back button or the swipe would leave the page.
    virtual bool navigationControllerShouldPop(UINavigationController*) { return true; }

    // The status bar follows the page on top.
    virtual UIStatusBarStyle preferredStatusBarStyle() { return UIStatusBarStyle::Default; }
    virtual bool prefersStatusBarHidden() { return false; }
    virtual UIViewController* childViewControllerForStatusBar() { return nullptr; }
    void setNeedsStatusBarAppearanceUpdate();

    virtual bool shouldAutorotate() { return true; }
    virtual UIInterfaceOrientationMask supportedInterfaceOrientations() { return MaskAllButUpsideDown; }
    static void attemptRotationToDeviceOrientation(); // after UIDevice::setOrientation
    virtual void willRotateToInterfaceOrientation(UIInterfaceOrientation, double /*duration*/) {}
    virtual void didRotateFromInterfaceOrientation(UIInterfaceOrientation) {}

    UIResponder* nextResponder() const override;

private:
    friend class LayoutMaker;
    friend class ModalPresentation;
    friend class UIView;
    enum Appearance { Disappeared, Appearing, Appeared, Disappearing };

    // From the view, when it comes into a window or leaves it.
    void viewWillMove(bool ontoScreen);
    void viewDidMove();
    void finishAppearance();
    UIViewController* outermost();

    std::shared_ptr<const LayoutFile> scene; // the file that made the controller
    int sceneElement = 0;
    QString nibName_;
    QString title_;
    Ref<UIView> view_;
    Ref<UINavigationItem> navigationItem_;
    Ref<UITabBarItem> tabBarItem_;
    UIViewController* parent_ = nullptr;
    QList<Ref<UIViewController>> children;
    Ref<ModalPresentation> shown;         // the page that this one shows
    ModalPresentation* showing = nullptr; // how this one is shown
    Edges extendedEdges = AllEdges;
    Appearance appearance = Disappeared;
    bool appearanceIsManaged = false; // between begin and end
    bool appearanceIsAnimated = false;
};
Q_DECLARE_OPERATORS_FOR_FLAGS(UIViewController::Edges)
