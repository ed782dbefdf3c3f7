#pragma once

#include "app/ZQFramework/Network/ZQRequest.h"
#include "platform/core/AsyncTask.h"

// Two advertising services are told of a new installation.
namespace ZQ50API {
AsyncTask<Ref<ZQ50Request>> gdtActive();
AsyncTask<Ref<ZQ50Request>> shikeeActive();
}
