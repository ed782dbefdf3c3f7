#include "app/ZQ50UI/Input/TextDraft.h"

#include "platform/core/NotificationCenter.h"
#include "platform/core/UserDefaults.h"
#include "platform/ui/UIApplication.h"
#include "platform/ui/UIViewController.h"

namespace {
void store(const QString& key, const QString& text) {
    UserDefaults& defaults = UserDefaults::standard();
    text.isEmpty() ? defaults.remove(key) : defaults.set(key, text);
    defaults.synchronize();
}
}

QString TextDraft::load(const QString& key) { return UserDefaults::standard().string(key); }

void TextDraft::keep(const QString& key, const QString& text, const AsyncTask<>& sending) {
    store(key, text);
    if (sending.isCompleted()) return;
    sending.then(nullptr, [=](Nothing) {
        if (load(key) == text) store(key, {});
    });
}

void TextDraft::whenApplicationIsLeft(UIViewController& page, const std::function<void()>& keep) {
    for (const QString& name :
         {UIApplicationDidEnterBackgroundNotification, UIApplicationWillTerminateNotification})
        NotificationCenter::shared().addObserver(&page, name, [&page, keep](const Notification&) {
            if (page.view()->window()) keep();
        });
}
