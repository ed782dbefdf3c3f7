#pragma once

#include "platform/ui/UIImage.h"
#include "platform/ui/UIView.h"

// What the view shows now, at the screen's scale.
UIImage captureImage(const UIView* view);
