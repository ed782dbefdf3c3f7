/*
 * Gives both cart pages their common behaviour: it loads on building, reloads when told of a
 * change elsewhere, and swaps the footers as edit mode goes on and off. The pages share state
 * through cart and editing; a page's buildData must run this one first, because followError and
 * reloadOn use the cart made here.
 */
#include "app/Cart/Carts/CartContentController.h"

#include "app/Common/Notifications.h"
#include "app/Links/StoreAnswer.h"
#include "app/Services/Purchases/Cart/Notifications.h"
#include "app/ZQ50UI/Bind/UIViewBind.h"
#include "app/ZQ50UI/Popup/Asking.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Notifications.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/NotificationCenter.h"
#include "platform/ui/input/DeskKeys.h"

void CartContentController::buildData() {
    // The container sets its own cart before this; a page opened without one makes its own.
    if (!cart) cart = make<CartBusiness>();
    ZQTableContentWithProxyViewController::buildData();
    proxy->showsWholeLists = true;
}

void CartContentController::buildUI() {
    ZQTableContentWithProxyViewController::buildUI();
    ADoffsetY = 60;
    observe(this, "editing", this, [this](const QVariant&) {
        footerView->setHidden(editing());
        footerViewInEditModel->setHidden(!editing());
        // While editing, the way out ends edit mode; outside it an empty function is handed over.
        setWayOut(*view(), this, editing() ? [this] { setEditing(false); } : std::function<void()>());
    });
    loadData({});
}

ZQPromptMetadata CartContentController::promptMetadataForError(int code) {
    // Only an empty cart gets this prompt; the other codes are answered with empty metadata.
    if (code != emptyResult) return {};
    return {"blank_gouwuche", "空空如也怎么能忍？", toTheStore()};
}

void CartContentController::followError(const QString& property) {
    observe(cart.get(), property, this, [this](const QVariant& now) { setError(now.value<Error>()); });
}

void CartContentController::reloadOn(QStringList notifications) {
    notifications << EBookAddToCartNotification << UserDidLoginNotification << MergeAuthorityComplete;
    for (const QString& name : notifications)
        NotificationCenter::shared().addObserver(this, name, [this](const Notification& change) {
            // A notification without a sender reloads the page even if its own cart caused it.
            if (!change.object || change.object != cart.get()) loadData({}); // else it knows
        });
}

void CartContentController::showTotals(const QVariant& model, bool allSelected) {
    seleckAllControl->setChecked(allSelected);
    for (const Ref<UIView>& text : bindViews)
        updateWithModel(text.get(), model);
}

bool CartContentController::isAnySelected(qint64 count) {
    if (count <= 0) ZQHUD::alertWithMessage("没有选择商品");
    return count > 0;
}

void CartContentController::askBeforeDeleting(const Block& remove) {
    askOnSheet(this, "确定删除选定商品？", {{"确定", remove}, {"取消"}});
}

void CartContentController::finishCollecting(const QStringList& bookIds) {
    // Leaves edit mode before telling others, so listeners find the page in its normal state.
    setEditing(false);
    NotificationCenter::shared().post(CartCollectFinishedNotification, nullptr,
                                      {{"bookIDs", bookIds}, {"collect", true}});
}

#include "moc_CartContentController.cpp"
