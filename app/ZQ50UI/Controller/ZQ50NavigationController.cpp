/*
 * Sets up the look of the navigation bar as the stack is made: white writing, a clear background
 * and its own back icon. The constructor with a root page runs the plain one first, so the bar is
 * ready before that page is put on the stack. The font of bar button items is set in a shared
 * place and so is not confined to this bar.
 */
#include "app/ZQ50UI/Controller/ZQ50NavigationController.h"

#include "app/ZQFramework/Category/NSAttributedString/NSTextAttributes.h"
#include "app/ZQFramework/Category/UIImage/Factory.h"
#include "platform/core/Classes.h"
#include "platform/ui/Look.h"

REGISTER_CLASS(ZQ50NavigationController)

namespace {
constexpr double itemFontSize = 14;
}

ZQ50NavigationController::ZQ50NavigationController(const Ref<UIViewController>& root)
    : ZQ50NavigationController() {
    // Comes after the delegated constructor, so changes that the root page makes to the bar are
    // not overwritten.
    setViewControllers({root});
}

// The bar is clear, but pages begin below it unless they ask for more. It has its look before the first page
// appears, which may change it.
ZQ50NavigationController::ZQ50NavigationController() {
    UINavigationBar* bar = navigationBar();
    bar->setTranslucent(false);
    bar->setTitleTextAttributes(NSTextAttributes::builder()
                                    .fontWithName("FZLTHK--GBK1-0", Look::titleSize)
                                    .textColor(Qt::white)
                                    .attributes);
    bar->setTintColor(Qt::white);
    bar->setShadowImage(imageWithColor(Qt::transparent));
    bar->setBackgroundImage(imageWithColor(Qt::transparent));
    bar->setBackIndicatorImage(UIImage::imageNamed("icon_back"));
    // Hides the bar's own background view as a whole, so that the background of the page shows
    // there.
    bar->backgroundView()->setAlpha(0);

    const QVariantMap itemText =
        NSTextAttributes::builder().font(UIFont::systemFontOfSize(itemFontSize)).attributes;
    UIBarButtonItem::setSharedTitleTextAttributes(itemText, UIControl::Normal);
    // Both states get the same font, so that the writing doesn't change its size while it is
    // pressed.
    UIBarButtonItem::setSharedTitleTextAttributes(itemText, UIControl::Highlighted);
}

#include "moc_ZQ50NavigationController.cpp"
