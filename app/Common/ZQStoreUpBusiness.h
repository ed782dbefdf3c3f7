#pragma once

#include "app/ZQ50API/Deeds.h"
#include "platform/core/Error.h"

// Collects a book, a post or an article (see StoreUpType), or takes it out of the collection. One of the two
// blocks is called, if the business still lives.
class ZQStoreUpBusiness : public Object {
    Q_OBJECT
public:
    using Completed = std::function<void()>;
    using Failed = std::function<void(int code, const Error& error)>;

    // A tap on a star. It changes at once, and back when the server refuses, which the user is told. Of
    // several quick taps the last counts; it calls the block when it has arrived.
    static void toggle(const Ref<Deeds>& deeds, const std::function<void(bool isCollected)>& arrived = {});

    void storeUpWithType(const QString& type, const QString& targetIds, const Completed& completed,
                         const Failed& errorBlock);
    void cancelStoreUpWithTargetIds(const QString& targetIds, const Completed& completed,
                                    const Failed& errorBlock);
};
