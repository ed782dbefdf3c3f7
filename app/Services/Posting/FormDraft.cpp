/*
 * Ties a page's form to a draft record in both directions. Typing, and leaving the application,
 * call `keep`, which writes what `read` returns; a change of the record calls `show`. Both
 * directions share the map that was last read or shown, so a page's own write doesn't come back to
 * it as a change.
 */
#include "app/Services/Posting/FormDraft.h"

#include "platform/core/NotificationCenter.h"
#include "platform/core/UserDefaults.h"
#include "platform/ui/UIApplication.h"
#include "platform/ui/UITextField.h"
#include "platform/ui/UITextView.h"
#include "platform/ui/UIViewController.h"

Block keepForm(UIViewController& page, const Ref<Draft>& record, const std::function<QVariantMap()>& read,
               const std::function<void(const QVariantMap&)>& show) {
    Draft* draft = record.get();
    page.attach("draft", QVariant::fromValue(record)); // it goes with the page
    const auto shown = std::make_shared<QVariantMap>();
    draft->follow(&page, [=] {
        const QVariantMap kept = draft->value("form").toMap();
        // An empty form equals the initial `*shown`, so an untouched record doesn't call `show` at
        // the start.
        if (std::exchange(*shown, kept) != kept) show(kept);
    });
    const Block keep = [=] {
        if (draft->isOnItsWay()) return;
        *shown = read();
        // `*shown` must hold the new map before this call, or the follower above would take the
        // page's own write for a foreign one.
        draft->set("form", *shown);
    };
    whenTextMayBeLost(page, keep);
    return keep;
}

void whenTextMayBeLost(UIViewController& page, const std::function<void()>& keep, double pause) {
    const auto isDue = std::make_shared<bool>(false);
    const auto keepSoon = [=, &page](const Notification& typing) {
        const auto* field = qobject_cast<UIView*>(typing.object);
        // The exchange comes last, so typing outside the page doesn't claim the timer. Typing
        // during a pause joins the pending call: with a pause of 2, changes after 0, 0.5 and 1.9
        // seconds give one call.
        if (!field || !field->isDescendantOf(page.view()) || std::exchange(*isDue, true)) return;
        mainQueueAfter(pause, &page, [=] {
            *isDue = false;
            keep();
        });
    };
    NotificationCenter& center = NotificationCenter::shared();
    for (const QString& typed : {UITextFieldTextDidChangeNotification, UITextViewTextDidChangeNotification})
        center.addObserver(&page, typed, keepSoon);
    center.addObserver(&page, UIApplicationDidEnterBackgroundNotification, [=](const Notification&) {
        // Comes before synchronize, and doesn't wait for a pending pause.
        keep();
        UserDefaults::standard().synchronize();
    });
}
