#include "platform/ui/UIWindow.h"

#include "platform/ui/UIApplication.h"
#include "platform/ui/UIScreen.h"

UIWindow::UIWindow() : UIWindow(UIScreen::mainScreen().bounds()) {}

UIWindow::UIWindow(const QRectF& frame) : UIView(frame) {
    window_ = this;
    UIView::setHidden(true);
}

UIWindow::~UIWindow() { UIWindow::setHidden(true); }

void UIWindow::setWindowLevel(qreal windowLevel) {
    level = windowLevel;
    if (isHidden()) return;
    takePlace();
}

void UIWindow::setHidden(bool hidden) {
    if (hidden == isHidden()) return;
    UIView::setHidden(hidden);
    if (!hidden) return takePlace();
    UIApplication& application = UIApplication::sharedApplication();
    application.windows_.removeOne(this);
    leaveScreen();
    if (application.keyWindow_ != this) return;
    application.keyWindow_ = nullptr;
    resignKeyWindow();
    if (!application.windows_.isEmpty()) application.windows_.last()->makeKeyWindow();
}

// Above all visible windows of the same level.
void UIWindow::takePlace() {
    QList<UIWindow*>& windows = UIApplication::sharedApplication().windows_;
    windows.removeOne(this);
    const auto above = std::find_if(windows.begin(), windows.end(),
                                    [this](UIWindow* other) { return other->level > level; });
    const int index = above - windows.begin();
    windows.insert(index, this);
    enterScreen(index);
}

void UIWindow::enterScreen(int index) { UIScreen::mainScreen().rootLayer().insertSublayer(layer(), index); }
void UIWindow::leaveScreen() { layer()->removeFromSuperlayer(); }

bool UIWindow::isKeyWindow() const { return UIApplication::sharedApplication().keyWindow() == this; }

void UIWindow::makeKeyWindow() {
    if (isKeyWindow()) return;
    UIWindow* before = std::exchange(UIApplication::sharedApplication().keyWindow_, this);
    if (before) before->resignKeyWindow();
    becomeKeyWindow();
}

void UIWindow::makeKeyAndVisible() {
    setHidden(false);
    makeKeyWindow();
}

UIResponder* UIWindow::nextResponder() const { return &UIApplication::sharedApplication(); }

#include "moc_UIWindow.cpp"
