#pragma once

#include "platform/core/Now.h"

// When the user last touched the screen, turned the wheel or pressed a key, in milliseconds since 1970.
inline qint64 lastInputTime = 0;

inline void noteInput() { lastInputTime = millisecondsSince1970(); }
