#pragma once

#include <QtGlobal>

// The channel through which the application is sold: 0, 1 or 2.
namespace ZQAppMode {
quint64 mode();
void setMode(quint64 mode);
}
