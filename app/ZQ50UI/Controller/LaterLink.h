#pragma once

#include "app/ZQFramework/Route/Scheme.h"

// For links to screens that the application may not have yet; they work as soon as the screen's class exists.

// When the screen is missing, tells the user that "购物车", or whatever it is called, comes later.
bool isThereOrSayLater(const QString& link, const QString& name);
void pushOrSayLater(const QString& link, const Params& parameters, const QString& name);
