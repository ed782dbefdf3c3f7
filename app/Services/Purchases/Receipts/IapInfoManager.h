#pragma once

#include "platform/core/Object.h"

#include <QDateTime>
#include <mutex>

// A purchase in the phone's store that the server has not credited yet.
class IapInfoModel : public Object {
    Q_OBJECT
    FIELD(QString, transactionReceipt)
    FIELD(QString, productIdentifier)
    FIELD(QDateTime, lastModeifyDate) // when it was made, or last failed
    FIELD(QString, errorDesc)         // of that failure
    FIELD(QString, userId)            // who bought it, by the public id; early versions didn't note that
public:
    bool isVIP() const { return productIdentifier.startsWith("Reader_VIP_"); }
};

// Keeps them, oldest first, across runs. Its file lies among the caches, but is none: it must never be
// cleared.
class IapInfoManager {
public:
    using Entries = QList<Ref<IapInfoModel>>;

    static IapInfoManager& shareInstance();
    static QString path();
    static Entries getIapDataFromLocal();

    Entries iapInfoList() const;
    void safe_addObject(const Ref<IapInfoModel>& entry);
    void safe_removeObject(const Ref<IapInfoModel>& entry);
    bool saveIapInfoList(); // false also while a busy disk doesn't have it yet

private:
    mutable std::mutex mutex;
    Entries entries = getIapDataFromLocal();
};
