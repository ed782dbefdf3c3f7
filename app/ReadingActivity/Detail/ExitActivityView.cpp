/*
 * Shows a small menu on a backdrop as large as the key window. The backdrop is made anew for each
 * showing and has the menu as its subview, so having a superview is what marks the menu as open. A
 * tap or pan on the backdrop, the way out and the button all end in hide().
 */
#include "app/ReadingActivity/Detail/ExitActivityView.h"

#include "platform/core/Classes.h"
#include "platform/core/Tuple.h"
#include "platform/ui/UIApplication.h"
#include "platform/ui/UIPanGestureRecognizer.h"
#include "platform/ui/UITapGestureRecognizer.h"
#include "platform/ui/UIWindow.h"
#include "platform/ui/input/DeskKeys.h"

REGISTER_CLASS(ExitActivityView)

void ExitActivityView::showOnWindowWithPoint(const QPointF& point) {
    hide();
    UIWindow* window = UIApplication::sharedApplication().keyWindow();
    if (!window) return;
    const auto backdrop = make<UIView>(window->bounds());
    backdrop->addGestureRecognizer(make<UITapGestureRecognizer>(this, [this](auto&) { hide(); }));
    backdrop->addGestureRecognizer(make<UIPanGestureRecognizer>(this, [this](auto&) { hide(); }));
    setWayOut(*backdrop, this, [this] { hide(); });
    setFrame({point, size()});
    backdrop->addSubview(Ref(this));
    window->addSubview(backdrop);
}

void ExitActivityView::hide() {
    UIView* backdrop = superview();
    // Without a superview the menu is closed already, so hiding it twice does nothing.
    if (!backdrop) return;
    backdrop->removeFromSuperview();
    removeFromSuperview();
}

void ExitActivityView::exitTapped() {
    hide();
    if (command) command->execute(QVariant::fromValue(Tuple::of(Ref(this), 0, exitButton)));
}

#include "moc_ExitActivityView.cpp"
