#pragma once

#include "app/ZQFramework/Network/ZQAPI.h"

namespace ZQ50API {
// What the old login owns goes over to the new one.
AsyncTask<Ref<ZQ50Request>> mergAuthority(const QString& oldToken, const QString& newToken);
}
