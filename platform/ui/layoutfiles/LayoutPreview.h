#pragma once

#include "platform/ui/UIViewController.h"

// A layout file as it looks without data: a scene as a page, views below each other; "Name#cells" shows the
// cells that its lists make. Null when there is no such file.
Ref<UIViewController> layoutPreview(const QString& name);
