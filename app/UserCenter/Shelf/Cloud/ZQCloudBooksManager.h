#pragma once

#include "app/ZQFramework/ComesLater.h"
#include "platform/core/AsyncTask.h"

#include <QDateTime>

// The books that the user owns at the seller's. None is known until the cloud shelf is fetched.
namespace ZQCloudBooksManager {
constexpr int NoLongerOwned = 9999;
inline std::optional<int> relationTypeOfBook(const QString&) { return std::nullopt; }
inline bool isBookCanSendToOthers(const QString&) { return false; }
inline double lastUpdateTime() { return 0; } // in seconds since 1970

inline AsyncTask<> updateCloudBooks() {
    comesLater("The cloud shelf");
    return AsyncTask<>::withError({"zqapi", -1, "云书架即将上线"});
}
}

namespace ZQBSCloudBookHelper {
inline bool isBorrowExpiredWithCreateDate(double start, double duration) {
    return start + duration <= QDateTime::currentSecsSinceEpoch();
}
}
