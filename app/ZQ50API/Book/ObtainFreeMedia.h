#pragma once

#include "app/ZQFramework/Network/ZQRequest.h"
#include "platform/core/AsyncTask.h"

class ObtainFreeMediaRequest : public ZQ50Request {
    Q_OBJECT
};

namespace ZQ50API {
AsyncTask<Ref<ObtainFreeMediaRequest>> obtainFreeMediaWithID(const QString& mediaId);
}
