#pragma once

#include "platform/core/AsyncTask.h"

class UIViewController;

// What a person has typed on a page and not sent yet: it is there again when such a page opens the next time.
namespace TextDraft {
QString load(const QString& key);
// When the page is left. A text that is on its way is forgotten once it has arrived.
void keep(const QString& key, const QString& text, const AsyncTask<>& sending);
// Calls it also when the application is left with the page in sight; it may never come back.
void whenApplicationIsLeft(UIViewController& page, const std::function<void()>& keep);
}
