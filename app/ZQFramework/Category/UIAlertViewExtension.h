#pragma once

#include "platform/ui/UIAlertView.h"

// Tells something that the user has to confirm. Questions stand in app/ZQ50UI/Popup/Asking.h.
void showWithTitle(const QString& title, const QString& message, const QString& button = "确定");
