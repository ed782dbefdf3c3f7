#pragma once

#include "platform/core/Queue.h"

// Opens the secrets that lie in the desktop's store. Should that take longer than a moment, the window comes
// first and tells what is waited for. False when it has been closed meanwhile.
bool openSecrets(const Block& openWindow);
void openSecretsUnseen(); // for a start without a window, where nobody can be asked
