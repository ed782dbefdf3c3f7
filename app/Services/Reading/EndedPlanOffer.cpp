#include "app/Services/Reading/EndedPlanOffer.h"

#include "app/Services/Library/Cloud/ZQCloudBooksManager.h"
#include "app/ZQ50UI/Popup/AlertPopupController.h"
#include "platform/core/Log.h"

void EndedPlanOffer::show(const std::function<void()>& buy) {
    const QVariantMap texts{{"title", "计划已结束"},
                            {"message", "意犹未尽，立即购买，更多精彩，等你来读！"},
                            {"left", "取消"},
                            {"right", "确定购买"}};
    const auto answered = [buy](AlertContentView::Button button) {
        if (button == AlertContentView::RightButton) buy();
    };
    AlertPopupController::showView(AlertPopupController::confirmView, texts,
                                   AlertContentView::buttonCommand(nullptr, answered));
}

AsyncTask<> EndedPlanOffer::reloadCloudShelf() {
    return ZQCloudBooksManager::sharedManager().updateCloudBooks().continueWith(
        nullptr, [](const auto& update) {
            if (update.succeeded())
                LogInfo("云书架更新成功");
            else
                LogInfo("云书架更新失败---> %1", update.error());
        });
}
