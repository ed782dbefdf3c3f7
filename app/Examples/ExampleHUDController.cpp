/*
 * Shows passing messages, each from its own slot. When the page appears, shows can name one to run
 * at once. The loading sign is the one that this page takes away itself, after loadingTime.
 */
#include "app/Examples/ExampleHUDController.h"

#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "platform/core/Classes.h"
#include "platform/core/Queue.h"

REGISTER_CLASS(ExampleHUDController)

namespace {
constexpr double loadingTime = 3;
}

void ExampleHUDController::viewDidAppear(bool animated) {
    ZQViewController::viewDidAppear(animated);
    // Reading the wish also empties it, so the message does not come again when the user returns
    // to this page.
    const QString wanted = std::exchange(shows, {});
    if (wanted == "result") showResult();
    if (wanted == "loading") showLoading();
    if (wanted == "tip") showTip();
    if (wanted == "longTip") showLongTip();
}

void ExampleHUDController::showResult() { ZQHUD::alertWithTitle("购买成功", "这本书已经放进你的书架"); }

void ExampleHUDController::showLoading() {
    ZQHUD::loadinginView(view());
    mainQueueAfter(loadingTime, this, [this] { ZQHUD::hideHUDInView(view(), true); });
}

void ExampleHUDController::showTip() { ZQHUD::tipWithMessage("已收藏"); }

void ExampleHUDController::showLongTip() {
    ZQHUD::tipWithMessage("网络已经断开，下载会在重新连接之后自动继续，书架上的书照常可读");
}

#include "moc_ExampleHUDController.cpp"
