/*
 * Puts a coloured strip behind the navigation bar and over a page's content. `suits` must be true
 * before `addTo` is called, which uses the page's navigation controller without a check.
 */
#include "app/ZQFramework/Controller/ZQNavigationBarBackground.h"

#include "platform/ui/UINavigationController.h"

namespace {
constexpr double barLevel = 10000;

bool isRightInNavigation(const UIViewController* page) {
    return page && qobject_cast<UINavigationController*>(page->parentViewController());
}
}

bool ZQNavigationBarBackground::suits(const UIViewController& page) {
    return isRightInNavigation(&page) || isRightInNavigation(page.parentViewController());
}

Ref<UIView> ZQNavigationBarBackground::addTo(UIViewController& page) {
    const auto background = make<ZQNavigationBarBackground>();
    page.navigationController()->navigationBar()->layer()->setZPosition(barLevel);
    // One level below the bar, 9999 against 10000, so the bar's title and buttons stay in front.
    background->layer()->setZPosition(barLevel - 1);

    UIView* view = page.view();
    view->addSubview(background);
    // A view that begins at the top of the screen has the strip from 0 to 64. One that begins
    // below the bar has it from -64 to 0.
    const bool beginsBehindBar =
        page.extendedLayoutIncludesOpaqueBars || isRightInNavigation(page.parentViewController());
    NSLayoutConstraint::activate(
        {background->leftAnchor() == view->leftAnchor(), background->rightAnchor() == view->rightAnchor(),
         background->heightAnchor() == barAreaHeight,
         background->topAnchor() == view->topAnchor() - (beginsBehindBar ? 0 : barAreaHeight)});
    return background;
}

#include "moc_ZQNavigationBarBackground.cpp"
