#pragma once

#include "platform/core/Subject.h"
#include "platform/ui/UIPanGestureRecognizer.h"
#include "platform/ui/UITapGestureRecognizer.h"
#include "platform/ui/UIView.h"

// Sends every tap on the view, with its recognizer. Each call adds a recognizer, so ask once per view.
Signal<UITapGestureRecognizer*> tapGestureSignal(UIView* view);
Signal<UIPanGestureRecognizer*> panGestureSignal(UIView* view); // every step of a pan
