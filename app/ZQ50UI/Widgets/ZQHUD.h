#pragma once

#include "platform/ui/UIWindow.h"
#include "platform/ui/components/ProgressHUD.h"

// What screens tell in passing: a result or an error, that something is loading, a tip. Without a view it
// shows over the whole screen, also over a pop-up.
class ZQHUD : public ProgressHUD {
    Q_OBJECT
public:
    ~ZQHUD() override;

    static UIWindow* topWindow(); // null when there is none

    // A result, for three seconds or until the next one; what lies below stays usable. From any thread: off
    // the main thread it is shown soon after, and the answer is null.
    static Ref<ZQHUD> alertWithTitle(const QString& title, const QString& message, UIView* view = nullptr);
    static Ref<ZQHUD> alertWithMessage(const QString& message, UIView* view = nullptr);

    // Something is going on, until it is hidden; the view takes no touches meanwhile. The message is not
    // shown. Where one such view lies in another, only the outer one shows the sign.
    static Ref<ZQHUD> loadingWithMessage(const QString& message = {}, UIView* view = nullptr);
    static Ref<ZQHUD> loadinginView(UIView* view);

    // Hide the latest of the above, from any thread.
    static void hideHUDInView(UIView* view, bool animated);
    static void hideHUDWithAnimated(bool animated);
    static void zq_hideHUDForView(UIView* view, bool animated) { hideHUDInView(view, animated); }

    // A short tip stays for a second, and those that come meanwhile are dropped; a long one stays for two and
    // a half.
    static void tipWithMessage(const QString& message, UIView* view = nullptr);
    static void tipWithMessage(const QString& message, const QString& icon, UIView* view);
    static void longTipWithMessage(const QString& message, UIView* view = nullptr);
    static Ref<ProgressHUD> showWithMessage(const QString& message, const QString& icon = {},
                                            UIView* view = nullptr); // until it is hidden

    static void hide(); // everything on the frontmost window
    using ProgressHUD::hide;

    void didMoveToWindow() override;

private:
    bool isLoading = false;
};
