#pragma once

#include "app/ZQ50UI/Popup/AlertPopupController.h"

// As askInPopup (Asking.h), for a gift or for what one has just asked for: Return gives the answer that does
// something, or leads to the choices when the content has some of its own.
Ref<AlertPopupController> offerInPopup(const Context& owner, const Ref<AlertContentView>& content,
                                       const Answers& answers = {});

Ref<AlertConfirmView> plainQuestion(const QString& title); // its messageLabel says the rest
