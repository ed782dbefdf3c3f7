#pragma once

#include "app/ZQ50UI/Popup/AlertContentView.h"

// The pop-up in the middle of the key window. It keeps itself while it is shown. See Asking.h.
class AlertPopupController : public PopupController {
    Q_OBJECT
public:
    explicit AlertPopupController(const Ref<AlertContentView>& content);

    const Ref<AlertContentView> view;
};
