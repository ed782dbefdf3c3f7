/*
 * Asks the server for the ready-made covers of the given type.
 */
#include "app/ZQ50API/DefaultImages.h"

#include "app/ZQFramework/Network/ZQAPI.h"

AsyncTask<Ref<DefaultImagesRequest>> ZQ50API::loadDefaultImages(int type) {
    return ZQAPI::get<DefaultImagesRequest>("getDefaultImages", {{"type", type}});
}

#include "moc_DefaultImages.cpp"
