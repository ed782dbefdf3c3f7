/*
 * Detects emoji by removing them and looking whether the text has changed.
 */
#pragma once

#include "app/ZQFramework/Category/NSString/RemoveEmoji.h"

inline bool isIncludingEmoji(const QString& text) { return removedEmojiString(text) != text; }
