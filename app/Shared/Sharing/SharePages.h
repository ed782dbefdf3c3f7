#pragma once

#include "platform/core/Queue.h"
#include "platform/ui/UIViewController.h"

// The pages that a share opens from its parent. Without a parent they open nothing.
namespace SharePages {
// Pushed where the parent has a stack, else presented in one of its own.
void open(const Ref<UIViewController>& page, UIViewController* parent);
void goLogin(UIViewController* parent, const Block& completion);
}
