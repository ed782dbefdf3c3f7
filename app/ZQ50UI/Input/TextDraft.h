#pragma once

#include "platform/core/AsyncTask.h"

// What a person has typed on a page and not sent yet: it is there again when such a page opens the next time.
namespace TextDraft {
QString load(const QString& key);
// When the page is left. A text that is on its way is forgotten once it has arrived.
void keep(const QString& key, const QString& text, const AsyncTask<>& sending);
}
