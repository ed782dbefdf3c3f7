#pragma once

#include "platform/ui/UIButton.h"

// The button that ends a form: red, and grey while it is disabled.
class BarActionButton : public UIButton {
    Q_OBJECT
public:
    BarActionButton();
};
