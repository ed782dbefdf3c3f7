/*
 * Asks whether to buy, running the caller's function only on the confirming button, and updates
 * the cloud shelf.
 */
#include "app/Services/Reading/EndedPlanOffer.h"

#include "app/Services/Library/Cloud/ZQCloudBooksManager.h"
#include "app/ZQ50UI/Popup/Asking.h"
#include "platform/core/Log.h"

void EndedPlanOffer::show(const std::function<void()>& buy) {
    askInPopup(nullptr, "计划已结束", "意犹未尽，立即购买，更多精彩，等你来读！",
               {{"取消"}, {"确定购买", buy}});
}

AsyncTask<> EndedPlanOffer::reloadCloudShelf() {
    // A failed update ends in the log, so whoever waits for this task isn't stopped by it.
    return ZQCloudBooksManager::sharedManager().updateCloudBooks().continueWith(
        nullptr, [](const auto& update) {
            if (update.succeeded())
                LogInfo("云书架更新成功");
            else
                LogInfo("云书架更新失败---> %1", update.takeError());
        });
}
