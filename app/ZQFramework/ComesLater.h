#pragma once

#include "platform/core/Log.h"

// Says that something was asked for which the application can't do yet.
inline void comesLater(const QString& what) { LogInfo("%1: not there yet", what); }
