#pragma once

#include "platform/ui/UIViewController.h"

// The nearest controller around a view, or around another controller; null when there is none.
UIViewController* viewController(const UIResponder* view);
