#include "app/ZQFramework/Controller/ZQViewController.h"

#include "platform/core/Classes.h"
#include "platform/ui/NSLayoutConstraint.h"
#include "platform/ui/UINavigationController.h"

REGISTER_CLASS(ZQViewController)

namespace {
constexpr double barAreaHeight = 64; // with the status bar
const QColor barColor(40, 44, 51);
const QColor pageColor(245, 245, 245);

bool isInNavigation(UIViewController* parent) { return qobject_cast<UINavigationController*>(parent); }
}

void ZQViewController::viewDidLoad() {
    UIViewController::viewDidLoad();
    enableInteractiveGesture();
    buildData();
    buildUI();
    buildErrorHandler();
    buildAccessbility();
}

void ZQViewController::viewWillLayoutSubviews() {
    UIViewController::viewWillLayoutSubviews();
    layoutUI();
}

void ZQViewController::buildUI() {
    if (UIView* background = navigationBarBackground()) background->setBackgroundColor(barColor);
    view()->setBackgroundColor(pageColor);
}

void ZQViewController::buildAccessbility() { view()->accessibilityLabel = "root"; }

UIView* ZQViewController::navigationBarBackground() {
    UIViewController* parent = parentViewController();
    if (!parent || !(isInNavigation(parent) || isInNavigation(parent->parentViewController())))
        return nullptr;
    if (!barBackground) {
        barBackground = make<UIView>(QRectF(0, 0, view()->bounds().width(), barAreaHeight));
        barBackground->setAutoresizingMask(UIView::FlexibleWidth);
        view()->addSubview(barBackground);
    }
    return barBackground.get();
}

#include "moc_ZQViewController.cpp"
