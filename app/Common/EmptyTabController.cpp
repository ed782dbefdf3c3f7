/*
 * Registers the tab's controller by its class name and lets its button lead back to the store
 * through the router.
 */
#include "app/Common/EmptyTabController.h"

#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(EmptyTabController)

void EmptyTabController::gotoBookStore() { ZQRoute::route().popToBookStore(); }

#include "moc_EmptyTabController.cpp"
