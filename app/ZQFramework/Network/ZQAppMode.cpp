/*
 * Keeps the mode in one variable for the whole process; it is 0 until setMode is called.
 */
#include "app/ZQFramework/Network/ZQAppMode.h"

namespace {
quint64 modeType = 0;
}

quint64 ZQAppMode::mode() { return modeType; }
void ZQAppMode::setMode(quint64 mode) { modeType = mode; }
