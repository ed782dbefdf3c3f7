#pragma once

#include "app/ZQFramework/Network/ZQRequest.h"
#include "platform/core/AsyncTask.h"

class DefaultImagesRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QStringList, images, "data.images") // their addresses
};

namespace ZQ50API {
// Ready-made covers: 0 for channels, 1 for book lists.
AsyncTask<Ref<DefaultImagesRequest>> loadDefaultImages(int type);
}
