#pragma once

#include "platform/ui/UIView.h"

// Screens that show every control in its states, for looking at.
Ref<UIView> controlsGallery();
Ref<UIView> textGallery();
Ref<UIView> listGallery();
Ref<UIView> settingsGallery();
Ref<UIView> gridGallery();
Ref<UIView> refreshGallery();
