#pragma once

#include "platform/core/Object.h"

#include <functional>

// For questions that come by themselves and not upon a tap, such as those of the start: each waits until the
// one before it has gone. A question that has become needless answers nullptr.
void askInTurn(const std::function<Ref<Object>()>& ask);
