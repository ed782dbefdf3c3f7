/*
 * Shows and hides one caption in the key window. No pointer to it is kept: both methods find it by
 * its tag, and show makes one only when the window has none. Hiding leaves it in the window for
 * the next show. The switch is separate, and show doesn't ask it.
 */
#include "app/ZQFramework/Controller/AdvertCaption.h"

#include "platform/core/UserDefaults.h"
#include "platform/ui/UIApplication.h"
#include "platform/ui/UIImageView.h"
#include "platform/ui/UIScreen.h"
#include "platform/ui/UIWindow.h"

namespace {
constexpr QSizeF size(32, 20);
constexpr double bottomMargin = 15;

UIWindow* keyWindow() { return UIApplication::sharedApplication().keyWindow(); }

UIView* captionIn(UIWindow* window) { return window ? window->viewWithTag(AdvertCaption::tag) : nullptr; }

Ref<UIView> makeCaption() {
    const auto caption = make<UIImageView>();
    caption->setImage(UIImage::imageNamed("advertising_caption"));
    caption->setTag(AdvertCaption::tag);
    return caption;
}
}

bool AdvertCaption::isSwitchedOn() { return UserDefaults::standard().boolean("ZQ50AppSettingsadSwitch"); }

void AdvertCaption::show(double offsetY) {
    UIWindow* window = keyWindow();
    if (!window) return;
    Ref<UIView> caption = captionIn(window);
    if (!caption) caption = makeCaption();
    // The room is where the caption's top left corner may go. On a screen of 375 by 667 with an
    // offset of 50, it lands at x = 343 and y = 647 - 15 - 50 = 582, so a larger offset moves it
    // up.
    const QSizeF room = UIScreen::mainScreen().bounds().size() - size;
    caption->setHidden(false);
    caption->setFrame({QPointF(room.width(), room.height() - bottomMargin - offsetY), size});
    window->addSubview(caption);
}

void AdvertCaption::hide() {
    if (UIView* caption = captionIn(keyWindow())) caption->setHidden(true);
}
