#pragma once

#include "app/ZQ50UI/Popup/AlertPopupController.h"

// As askInPopup (Asking.h), for a gift or for what one has just asked to buy: the right answer takes it, and
// so does Return.
Ref<AlertPopupController> offerInPopup(const Context& owner, const Ref<AlertContentView>& content,
                                       const Block& take);
