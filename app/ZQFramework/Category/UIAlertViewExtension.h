#pragma once

#include "platform/ui/UIAlertView.h"

// Alerts that tell a block which button was tapped, once.
using AlertBlock = std::function<void(UIAlertView*, int buttonIndex)>;
void setAlertBlock(UIAlertView* alert, AlertBlock block);

// Shows an alert; the cancel button has the index 0.
Ref<UIAlertView> showWithTitle(const QString& title, const QString& message,
                               const Weak<UIAlertViewDelegate>& delegate = nullptr, int tag = 0,
                               const QString& cancelButtonTitle = "确定",
                               const QStringList& otherButtonTitles = {});
