#include "app/Common/ZQStoreUpBusiness.h"

#include "app/ZQ50API/StoreUp.h"
#include "app/ZQFramework/Business/Sending.h"

namespace {
void follow(const AsyncTask<Ref<StoreUpModel>>& change, ZQStoreUpBusiness* business,
            const ZQStoreUpBusiness::Completed& completed, const ZQStoreUpBusiness::Failed& failed) {
    showIfSlow(change.withoutValue());
    change.continueWith(business, [=](const AsyncTask<Ref<StoreUpModel>>& task) {
        if (task.succeeded() && completed) completed();
        if (task.error() && failed) failed(task.error().code, task.error());
    });
}
}

void ZQStoreUpBusiness::storeUpWithType(const QString& type, const QString& targetIds,
                                        const Completed& completed, const Failed& errorBlock) {
    follow(ZQ50API::storeUpWithType(type, targetIds), this, completed, errorBlock);
}

void ZQStoreUpBusiness::cancelStoreUpWithTargetIds(const QString& targetIds, const Completed& completed,
                                                   const Failed& errorBlock) {
    follow(ZQ50API::cancelStoreUpWithTargetIds(targetIds), this, completed, errorBlock);
}

#include "moc_ZQStoreUpBusiness.cpp"
