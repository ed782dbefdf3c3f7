/*
 * Makes start() do nothing, and turns down whatever link it is given.
 */
#include "platform/services/Speech.h"

void Speech::start(const QString& /*parameters*/) {}

bool Speech::handleOpenURL(const QUrl& /*link*/) { return false; }
