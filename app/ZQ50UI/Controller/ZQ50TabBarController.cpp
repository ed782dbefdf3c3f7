/*
 * Gives the tab bar a dark look with grey titles that turn white when selected, and opens the
 * shelf. The base class builds first, as the items that are styled here must already be in the
 * bar.
 */
#include "app/ZQ50UI/Controller/ZQ50TabBarController.h"

#include "app/ZQFramework/Category/UIImage/Factory.h"
#include "platform/core/Classes.h"
#include "platform/ui/Look.h"

REGISTER_CLASS(ZQ50TabBarController)

namespace {
// Counted from zero, so this is the third tab.
constexpr int shelfTab = 2;

QVariantMap titleIn(const QColor& color) {
    return {{NSFontAttributeName, QVariant::fromValue(UIFont::boldSystemFontOfSize(10))},
            {NSForegroundColorAttributeName, color}};
}
}

void ZQ50TabBarController::buildUI() {
    ZQTabBarController::buildUI();
    // Black with an alpha of 230 out of 255, about 90 per cent, which lets a little of the colour
    // behind it through.
    tabBar->setBackgroundImage(imageWithColor(QColor(0, 0, 0, 230)));
    tabBar->setShadowImage(imageWithColor(Qt::transparent)); // a light line would shine below dark covers
    // Behind the image, or the page would be legible through it.
    tabBar->setBackgroundColor(Look::background());
    tabBar->setSelectedImageTintColor(Qt::white);
    for (const auto& item : tabBar->items()) {
        item->setTitleTextAttributes(titleIn(QColor(117, 117, 117)), UIControl::Normal);
        item->setTitleTextAttributes(titleIn(Qt::white), UIControl::Selected);
    }
    // Selects the shelf once all items have their look. It is public, so others can return to the
    // shelf by the same call.
    setSelectedItem();
}

void ZQ50TabBarController::setSelectedItem() { setCurrentIndex(shelfTab); }

#include "moc_ZQ50TabBarController.cpp"
