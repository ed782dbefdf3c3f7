#pragma once

#include "platform/core/Error.h"
#include "platform/core/Object.h"

#include <functional>

// Collects a book, a post or an article (see StoreUpType), or takes it out of the collection. One of the two
// blocks is called while the business lives; a call that comes again makes the one before fail as cancelled.
class ZQStoreUpBusiness : public Object {
    Q_OBJECT
public:
    using Completed = std::function<void()>;
    using Failed = std::function<void(int code, const Error& error)>;

    void storeUpWithType(const QString& type, const QString& targetIds, const Completed& completed,
                         const Failed& errorBlock);
    void cancelStoreUpWithTargetIds(const QString& targetIds, const Completed& completed,
                                    const Failed& errorBlock);
};
