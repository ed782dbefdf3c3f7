#pragma once

#include "app/ZQFramework/ComesLater.h"
#include "app/Reader/Marks/ZQSyncManager.h"

// Keeping the open book in step with the cloud comes later; until then no position comes from there.
class ReaderSync {
public:
    enum Type { Download, Upload };

    void checkIfNeedAutoSync(const ZQEBook& book, Type, bool /*onlySyncReadProgress*/, bool /*mayAsk*/) {
        if (ZQSyncManager::sharedManager().canSyncForBook(book)) comesLater("Synchronising a book");
    }
    bool offerCloudReadProgress() { return false; } // whether there was one to offer
};
