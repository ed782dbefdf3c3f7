#pragma once

#include "platform/core/AsyncTask.h"

class UIViewController;

// What a person has typed on a page and not sent yet: it is there again when such a page opens the next time.
namespace TextDraft {
QString load(const QString& key);
// When the page is left. A text that is on its way is forgotten once it has arrived.
void keep(const QString& key, const QString& text, const AsyncTask<>& sending);
// Calls it also when the application is left with the page open, be it below others; it may never come back.
void whenApplicationIsLeft(UIViewController& page, const std::function<void()>& keep);

// For a form whose way back gives up what it holds: only an application that ends with the form keeps the
// values that were read from it. They are empty when there is nothing to keep.
QVariantMap unfinishedForm(UIViewController& page, const QString& key,
                           const std::function<QVariantMap()>& read);
}
