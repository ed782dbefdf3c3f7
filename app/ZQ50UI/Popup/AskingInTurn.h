#pragma once

#include "platform/ui/components/PopupController.h"

#include <functional>

// For questions that come by themselves and not upon a tap, such as those of the start: each waits until the
// one before it has closed.
void askInTurn(const std::function<Ref<PopupController>()>& ask);
