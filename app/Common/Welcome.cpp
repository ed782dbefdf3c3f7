/*
 * Stretches a page over the navigation controller's view and lets it follow later size changes.
 */
#include "app/Common/Welcome.h"

#include "app/ZQFramework/Route/ZQRoute.h"

void Welcome::coverScreen(const Ref<UIView>& page) {
    constexpr double aboveTheBars = 1'000'000;
    UIView* screen = ZQRoute::route().navigationController()->view();
    page->setFrame(screen->bounds());
    page->setAutoresizingMask(UIView::FlexibleWidth | UIView::FlexibleHeight);
    // Keeps it above siblings with lower positions, whatever their order.
    page->layer()->setZPosition(aboveTheBars);
    screen->addSubview(page);
}
