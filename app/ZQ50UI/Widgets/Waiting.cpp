/*
 * Shows a loading HUD or disables a control while tasks run, and undoes it when the last one ends.
 * Both ways keep a count attached to the object concerned: it goes up before the continuation is
 * registered and down inside it. At start-up the code also installs showWaitingSign, which shows
 * the HUD for a task without blocking the page.
 */
#include "app/ZQ50UI/Widgets/Waiting.h"

#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Controller/PassingMessage.h"
#include "app/ZQFramework/Controller/SilentLoad.h"
#include "app/ZQFramework/Controller/ZQPromptView.h"
#include "platform/ui/UIViewController.h"
#include "platform/ui/input/ByHand.h"

namespace {
// Two overlapping tasks take the count through 1, 2, 1, 0, and at 0 the caller undoes the sign.
int countWaits(Object& waiter, int change) {
    const int waits = waiter.attached("waits").toInt() + change;
    waiter.attach("waits", waits);
    return waits;
}

// The one that other tasks of the page keep up, or a new one.
Ref<ZQHUD> loadingHUDOf(UIViewController& page, UIView* host) {
    const Ref<ZQHUD> shown = ProgressHUD::latestIn<ZQHUD>(host);
    // The page's address marks whose HUD it is. On the shared top window, another page's HUD must
    // not be joined.
    if (shown && shown->attached("page") == QVariant::fromValue(quintptr(&page))) return shown;
    const Ref<ZQHUD> hud = ZQHUD::loadinginView(host);
    hud->attach("page", QVariant::fromValue(quintptr(&page)));
    // A HUD on the top window would otherwise outlast its page.
    QObject::connect(&page, &QObject::destroyed, hud.get(), [hud = hud.get()] { hud->hide(false); });
    return hud;
}

bool showsLoading(const UIView& view) {
    // Searches the whole tree below the view. A HUD without a custom view doesn't count as
    // loading.
    const ZQHUD* hud = ProgressHUD::latestIn<ZQHUD>(&view);
    return (hud && hud->customView()) ||
           std::ranges::any_of(view.subviews(), [](const auto& subview) { return showsLoading(*subview); });
}

// Below the prompt of a failure a page asks again by itself. A server that stays silent would have the sign
// turn over its words for minutes.
bool triesAgainUnseen(UIViewController& page) {
    return !ByHand::isSo() && std::ranges::any_of(page.view()->subviews(), [](const auto& subview) {
        const auto* prompt = qobject_cast<const ZQPromptView*>(subview.get());
        return prompt && prompt->metadata().button.triesAgain;
    });
}

// The constant exists for its initializer, which installs the hook before anyone asks for it.
[[maybe_unused]] const bool showsForBusinesses = [] {
    showWaitingSign = [](UIViewController& page, const AsyncTask<>& task) {
        const UIWindow* window = ZQHUD::topWindow();
        if (!window || showsLoading(*window)) return;
        Waiting::showLoading(page, false, task);
        // The page could be used until now, and somebody may be typing on it.
        if (const auto hud = ProgressHUD::latestIn<ZQHUD>(page.view())) hud->setUserInteractionEnabled(false);
    };
    return true;
}();
}

void Waiting::showLoading(UIViewController& page, bool coversScreen, const AsyncTask<>& task) {
    if (SilentLoad::isSo()) return;
    // Comes before the returns below, so a failure is told even when no HUD is shown. Silent loads
    // have left already.
    task.tellUnlessTaken(tellFailure);
    UIView* host = coversScreen ? ZQHUD::topWindow() : page.view();
    if (!host || task.isCompleted() || triesAgainUnseen(page)) return;
    const Ref<ZQHUD> hud = loadingHUDOf(page, host);
    // A HUD that is joined may have been opened to touches by showWaitingSign; this page's own
    // request blocks them again.
    hud->setUserInteractionEnabled(true);
    countWaits(*hud, 1);
    task.continueWith(hud, [hud = hud.get()](const AsyncTask<>&) {
        if (countWaits(*hud, -1) == 0) hud->hide(false);
    });
}

void Waiting::disable(Object& control, const AsyncTask<>& task) {
    task.tellUnlessTaken(tellFailure);
    if (task.isCompleted()) return;
    countWaits(control, 1);
    // Set by key, so that one function serves controls and bar button items alike.
    control.setValueForKey(false, "enabled");
    task.continueWith(&control, [&control](const AsyncTask<>&) {
        if (countWaits(control, -1) == 0) control.setValueForKey(true, "enabled");
    });
}
