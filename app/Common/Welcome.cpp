#include "app/Common/Welcome.h"

#include "app/ZQFramework/Controller/ZQNavigationController.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Queue.h"

void Welcome::coverScreen(const Ref<UIView>& page) {
    constexpr double aboveTheBars = 1'000'000;
    UINavigationController* pages = ZQRoute::route().navigationController();
    UIView* screen = pages->view();
    page->setFrame(screen->bounds());
    page->setAutoresizingMask(UIView::FlexibleWidth | UIView::FlexibleHeight);
    page->layer()->setZPosition(aboveTheBars);
    screen->addSubview(page);

    auto* turning = qobject_cast<ZQNavigationController*>(pages);
    if (!turning) return;
    turning->upright = page.get();
    turning->attemptRotationToDeviceOrientation();
    QObject::connect(page.get(), &QObject::destroyed, turning, [turning] {
        mainQueue(turning, [turning] { turning->attemptRotationToDeviceOrientation(); });
    });
}
