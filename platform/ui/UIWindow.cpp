/*
 * Puts windows on the screen and takes them off, and keeps the application's window list and key
 * window in step. Showing a window enters it in the list by level, then brings in the root
 * controller's view; hiding undoes the entry and passes the key on. The list holds plain pointers,
 * so a window must leave it before it dies.
 */
#include "platform/ui/UIWindow.h"

#include "platform/ui/UIApplication.h"
#include "platform/ui/UIScreen.h"

UIWindow::UIWindow() : UIWindow(UIScreen::mainScreen().bounds()) {}

UIWindow::UIWindow(const QRectF& frame) : UIView(frame) {
    window_ = this;
    UIView::setHidden(true);
}

UIWindow::~UIWindow() {
    setRootViewController(nullptr);
    UIWindow::setHidden(true);
}

void UIWindow::setRootViewController(const Ref<UIViewController>& controller) {
    if (root == controller) return;
    // Asks isViewLoaded first, because view() would make a view just to remove it.
    if (root && root->isViewLoaded()) root->view()->removeFromSuperview();
    root = controller;
    if (!isHidden()) showRoot();
}

void UIWindow::showRoot() {
    // Showing the window again finds the view still in place and leaves it there.
    if (!root || root->view()->superview() == this) return;
    root->view()->setFrame(bounds());
    root->view()->setAutoresizingMask(FlexibleWidth | FlexibleHeight);
    insertSubview(root->view(), 0);
    UIApplication::sharedApplication().updateStatusBar();
}

void UIWindow::setWindowLevel(qreal windowLevel) {
    level = windowLevel;
    if (isHidden()) return;
    takePlace();
}

void UIWindow::setHidden(bool hidden) {
    if (hidden == isHidden()) return;
    UIView::setHidden(hidden);
    if (!hidden) {
        takePlace();
        return showRoot();
    }
    UIApplication& application = UIApplication::sharedApplication();
    application.windows_.removeOne(this);
    leaveScreen();
    if (application.keyWindow_ == this) {
        // Cleared before the next window becomes key, so that makeKeyWindow finds no predecessor
        // and this one resigns just once.
        application.keyWindow_ = nullptr;
        resignKeyWindow();
        if (!application.windows_.isEmpty()) application.windows_.last()->makeKeyWindow();
    }
    application.updateStatusBar();
}

// Above all visible windows of the same level.
void UIWindow::takePlace() {
    QList<UIWindow*>& windows = UIApplication::sharedApplication().windows_;
    windows.removeOne(this);
    // Goes in before the first higher level: among levels 0, 0 and 1000, a window of level 0 gets
    // index 2. The layer uses the same index.
    const auto above = std::find_if(windows.begin(), windows.end(),
                                    [this](UIWindow* other) { return other->level > level; });
    const int index = above - windows.begin();
    windows.insert(index, this);
    layer()->setZPosition(level); // the status bar has one too
    enterScreen(index);
}

void UIWindow::enterScreen(int index) { UIScreen::mainScreen().rootLayer().insertSublayer(layer(), index); }
void UIWindow::leaveScreen() { layer()->removeFromSuperlayer(); }

bool UIWindow::isKeyWindow() const { return UIApplication::sharedApplication().keyWindow() == this; }

void UIWindow::makeKeyWindow() {
    if (isKeyWindow()) return;
    // The new key window is recorded before either window is told.
    UIWindow* before = std::exchange(UIApplication::sharedApplication().keyWindow_, this);
    if (before) before->resignKeyWindow();
    becomeKeyWindow();
    UIApplication::sharedApplication().updateStatusBar();
}

void UIWindow::makeKeyAndVisible() {
    setHidden(false);
    makeKeyWindow();
}

UIResponder* UIWindow::nextResponder() const { return &UIApplication::sharedApplication(); }

#include "moc_UIWindow.cpp"
