/*
 * Decides by the class registry whether a link can be opened: it is pushed if its screen's class
 * is registered, and otherwise the user gets a message.
 */
#include "app/ZQ50UI/Controller/LaterLink.h"

#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/ComesLater.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"

bool isThereOrSayLater(const QString& link, const QString& name) {
    if (Classes::named(link.section('/', -1))) return true;
    comesLater(link);
    ZQHUD::alertWithMessage(name + "暂未开放");
    return false;
}

void pushOrSayLater(const QString& link, const Params& parameters, const QString& name) {
    if (isThereOrSayLater(link, name)) ZQRoute::route().pushViewWithURL(link, parameters);
}
