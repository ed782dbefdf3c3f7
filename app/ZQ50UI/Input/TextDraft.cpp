#include "app/ZQ50UI/Input/TextDraft.h"

#include "platform/core/UserDefaults.h"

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
