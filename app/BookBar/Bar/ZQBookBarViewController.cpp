#include "app/BookBar/Bar/ZQBookBarViewController.h"

#include "app/ZQFramework/ComesLater.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ZQBookBarViewController)

void ZQBookBarViewController::buildData() {
    ZQViewController::buildData();
    comesLater("The page of the bar " + barID);
}

#include "moc_ZQBookBarViewController.cpp"
