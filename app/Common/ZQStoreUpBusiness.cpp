#include "app/Common/ZQStoreUpBusiness.h"

#include "app/ZQ50API/StoreUp.h"

namespace {
auto storeUpOutcome(const ZQStoreUpBusiness::Completed& completed, const ZQStoreUpBusiness::Failed& failed) {
    return [=](const AsyncTask<Ref<StoreUpModel>>& task) {
        if (task.succeeded() && completed) completed();
        if (task.error() && failed) failed(task.error().code, task.error());
    };
}
}

void ZQStoreUpBusiness::storeUpWithType(const QString& type, const QString& targetIds,
                                        const Completed& completed, const Failed& errorBlock) {
    ZQ50API::storeUpWithType(type, targetIds).continueWith(this, storeUpOutcome(completed, errorBlock));
}

void ZQStoreUpBusiness::cancelStoreUpWithTargetIds(const QString& targetIds, const Completed& completed,
                                                   const Failed& errorBlock) {
    ZQ50API::cancelStoreUpWithTargetIds(targetIds).continueWith(this, storeUpOutcome(completed, errorBlock));
}

#include "moc_ZQStoreUpBusiness.cpp"
