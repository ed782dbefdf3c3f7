#pragma once

#include "app/ZQFramework/Network/RawAnswer.h"

namespace ZQ50API {
// Twelve books that buyers of this one have bought, as "mediaList", and the "total" of them. See RawAnswer.
AsyncTask<QVariant> getBuyAlsoBuy(const QString& mediaId, int start);
}
