#include "app/ZQ50API/Book/ObtainFreeMedia.h"

#include "app/ZQ50API/CacheKeys.h"

AsyncTask<Ref<ObtainFreeMediaRequest>> ZQ50API::obtainFreeMediaWithID(const QString& mediaId) {
    return getKeyed<ObtainFreeMediaRequest>("freeObtainMedia",
                                            {{"mediaId", mediaId}, {"platform", "rd_ios"}});
}

#include "moc_ObtainFreeMedia.cpp"
