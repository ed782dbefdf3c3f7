#pragma once

#include "platform/core/AsyncTask.h"
#include "platform/core/Object.h"

// What a person has typed on a page and not sent yet: it is there again when such a page opens the next time.
namespace TextDraft {
QString load(const QString& key);
QVariantMap loadForm(const QString& key);
// When the page is left. What is on its way is forgotten once it has arrived.
void keep(const QString& key, const QString& text, const AsyncTask<>& sending);
void keep(const QString& key, const QVariantMap& form, const AsyncTask<>& sending);
// Calls it while the page or pop-up is open, be it below others: soon after something was typed, as a phone
// may lose its power, and when the application is left, which may never come back.
void whenTextMayBeLost(Object& form, const std::function<void()>& keep);

// For a form whose way back gives up what it holds: only an application that ends with the form keeps the
// values that were read from it. They are empty when there is nothing to keep.
QVariantMap unfinishedForm(Object& form, const QString& key, const std::function<QVariantMap()>& read);

// The same for what has been typed into one field, after whatever it begins with.
template <typename Field>
void unfinishedText(Object& form, const QString& key, Field& field) {
    const auto read = [&field, beginning = field.text()] {
        return field.text() == beginning ? QVariantMap() : QVariantMap{{"text", field.text()}};
    };
    const QVariantMap kept = unfinishedForm(form, key, read);
    if (!kept.isEmpty()) field.setText(kept["text"].toString());
}
}
