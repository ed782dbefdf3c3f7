#pragma once

#include "app/ZQFramework/Controller/ZQPromptView.h"

// Stands in a serial's reader, below its bars, while there is no page to stay on, because the chapter to
// begin with didn't come. An answer that tries again is also given when the network returns. Whoever asks for
// a chapter takes it away first.
Ref<ZQPromptView> showMissingChapterPrompt(UIView& pages, const QString& reason, const Answer& wayOut);
