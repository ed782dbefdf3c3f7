/*
 * Drafts live in the user defaults under the caller's key, and an empty value is stored as no
 * entry at all. A page either hands over its text as it is left, through keep, or is watched while
 * open by whenTextMayBeLost, which unfinishedForm builds on. Loading reads the same key back.
 */
#include "app/ZQ50UI/Input/TextDraft.h"

#include "platform/core/NotificationCenter.h"
#include "platform/core/UserDefaults.h"
#include "platform/ui/UIApplication.h"
#include "platform/ui/UINavigationController.h"
#include "platform/ui/UITextField.h"
#include "platform/ui/UITextView.h"

namespace {
constexpr double pauseBetweenCopies = 2;

template <typename Value>
void store(const QString& key, const Value& value) {
    UserDefaults& defaults = UserDefaults::standard();
    value.isEmpty() ? defaults.remove(key) : defaults.set(key, value);
}

template <typename Value>
void keepUntilSent(const QString& key, const Value& value, const AsyncTask<>& sending) {
    store(key, value);
    if (sending.isCompleted()) return;
    // The entry is removed only if it still equals what was sent, so a newer draft written under
    // the same key in the meantime survives.
    sending.then(nullptr, [=](Nothing) {
        if (UserDefaults::standard().object(key) == QVariant(value)) store(key, Value());
    });
}

bool isOpen(Object& form) {
    if (const auto* popup = qobject_cast<UIView*>(&form)) return popup->window();
    auto& page = static_cast<UIViewController&>(form);
    UINavigationController* stack = page.navigationController();
    // A page covered by others in its navigation stack has no window, yet still counts as open.
    return page.view()->window() || (stack && stack->viewControllers().contains(&page));
}
}

QString TextDraft::load(const QString& key) { return UserDefaults::standard().string(key); }

QVariantMap TextDraft::loadForm(const QString& key) { return UserDefaults::standard().object(key).toMap(); }

void TextDraft::keep(const QString& key, const QString& text, const AsyncTask<>& sending) {
    keepUntilSent(key, text, sending);
}

void TextDraft::keep(const QString& key, const QVariantMap& form, const AsyncTask<>& sending) {
    keepUntilSent(key, form, sending);
}

void TextDraft::whenTextMayBeLost(Object& form, const std::function<void()>& keep) {
    const auto keepIfOpen = [&form, keep] {
        if (isOpen(form)) keep();
    };
    NotificationCenter& center = NotificationCenter::shared();
    for (const QString& name :
         {UIApplicationDidEnterBackgroundNotification, UIApplicationWillTerminateNotification})
        center.addObserver(&form, name, [keepIfOpen](const Notification&) {
            keepIfOpen();
            UserDefaults::standard().synchronize();
        });

    // The flag is shared by the closure's copies and folds a burst of changes into one: those at
    // 0, 0.5 and 1.9 seconds are kept together at 2, and one at 2.1 starts the next wait, until
    // 4.1.
    const auto isDue = std::make_shared<bool>(false);
    const auto keepSoon = [=, &form](const Notification&) {
        if (std::exchange(*isDue, true)) return;
        mainQueueAfter(pauseBetweenCopies, &form, [=] {
            *isDue = false;
            keepIfOpen();
        });
    };
    for (const QString& name : {UITextFieldTextDidChangeNotification, UITextViewTextDidChangeNotification})
        center.addObserver(&form, name, keepSoon);
}

QVariantMap TextDraft::unfinishedForm(Object& form, const QString& key,
                                      const std::function<QVariantMap()>& read) {
    whenTextMayBeLost(form, [=] { store(key, read()); });
    // Destroying the form drops its entry, so one is left over when the process ends first. The
    // closure holds just the key, as the form is going away.
    QObject::connect(&form, &QObject::destroyed, [key] { store(key, QVariantMap()); });
    return loadForm(key);
}
