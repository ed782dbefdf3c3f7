#pragma once

#include "app/ZQFramework/Controller/Answer.h"
#include "app/ZQFramework/Route/ZQRoute.h"

// The way out of a page that has no books yet.
inline Answer toTheStore() {
    return {"去书城逛逛", [] { ZQRoute::route().popToBookStore(); }};
}
