/*
 * Slides a banner in from above the screen, takes it away after some seconds or on a tap, and
 * opens the sign-in page. The window member says whether a banner is up: showing sets it and
 * hiding empties it.
 */
#include "app/UserCenter/Sign/SignLocalNotification.h"

#include "app/Common/SignInFirst.h"
#include "app/Links/UserPages.h"
#include "app/UserCenter/Sign/SignNotification.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"
#include "platform/core/Queue.h"
#include "platform/ui/UINib.h"
#include "platform/ui/UIScreen.h"

REGISTER_CLASS(SignLocalNotification)

namespace {
constexpr double signBannerHeight = 84, signBannerTime = 5, signBannerSlide = 0.3;
}

SignLocalNotification& SignLocalNotification::shareInstance() {
    // The instance is never deleted, so nothing can meet a destroyed one while the program ends.
    static const auto& shared = *new Ref(make<SignLocalNotification>());
    return *shared;
}

void SignLocalNotification::showSignLocalNotification() {
    if (window) return;
    const QRectF place(0, 0, UIScreen::mainScreen().bounds().width(), signBannerHeight);
    // Loading with this object as owner fills textLabel, so it must come before the text is set.
    const auto banner = UINib::view<UIView>("SignLocalNotification", this);
    textLabel->setText(SignNotification::text);
    banner->setFrame(place);
    // The window starts one height above the screen, at y = -84, and the animation brings it to 0.
    window = make<UIWindow>(place.translated(0, -signBannerHeight));
    window->setWindowLevel(windowLevelAlert);
    window->addSubview(banner);
    window->setHidden(false);
    UIView::animate(signBannerSlide, [&] { window->setFrame(place); });
    leaving = mainQueueAfter(signBannerTime, this, [this] { hide(); });
}

void SignLocalNotification::hide() {
    // After a tap the timer would otherwise still run and could take away a banner shown in the
    // meantime.
    leaving.cancel();
    // The member is emptied at once, so a second call does nothing and a new banner can come while
    // this one slides out. The local reference, copied into the completion, keeps the window alive
    // until then.
    const Ref<UIWindow> shown = std::exchange(window, nullptr);
    if (!shown) return;
    UIView::animate(
        signBannerSlide, [&] { shown->setFrame(shown->frame().translated(0, -signBannerHeight)); },
        [shown](bool) { shown->setHidden(true); });
}

void SignLocalNotification::openSignPage() {
    hide();
    const UIViewController* page = ZQRoute::route().navigationController()->topViewController();
    // With the page already on top, a second one isn't pushed.
    if (page->inherits("SignEveryDayController") || !isSignedInOrLogIn()) return;
    openDailySignIn();
}

#include "moc_SignLocalNotification.cpp"
