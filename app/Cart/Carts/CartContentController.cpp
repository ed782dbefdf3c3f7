#include "app/Cart/Carts/CartContentController.h"

#include "app/Common/Notifications.h"
#include "app/Services/Purchases/Cart/Notifications.h"
#include "app/ZQ50UI/Bind/UIViewBind.h"
#include "app/ZQ50UI/Popup/AlertSheetPopupController.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Notifications.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/NotificationCenter.h"

void CartContentController::buildData() {
    ZQTableContentWithProxyViewController::buildData();
    proxy->showsWholeLists = true;
}

void CartContentController::buildUI() {
    ZQTableContentWithProxyViewController::buildUI();
    ADoffsetY = 60;
    observe(this, "editing", this, [this](const QVariant&) {
        footerView->setHidden(editing());
        footerViewInEditModel->setHidden(!editing());
    });
    loadData({});
}

ZQPromptMetadata CartContentController::promptMetadataForError(int code) {
    if (code != emptyResult) return ZQTableContentWithProxyViewController::promptMetadataForError(code);
    return ZQPromptMetadata::metadataWithImage("blank_gouwuche", "空空如也怎么能忍？", "去书城逛逛",
                                               [](UIButton*) { ZQRoute::route().popToBookStore(); });
}

void CartContentController::followError(const QString& property) {
    observe(cart.get(), property, this, [this](const QVariant& now) { setError(now.value<Error>()); });
}

void CartContentController::reloadOn(QStringList notifications) {
    notifications << EBookAddToCartNotification << UserDidLoginNotification << MergeAuthorityComplete;
    for (const QString& name : notifications)
        NotificationCenter::shared().addObserver(this, name, [this](const Notification&) { loadData({}); });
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

void CartContentController::askBeforeDeleting(const std::function<void()>& remove) {
    AlertSheetPopupController::presentWithTitle("确定删除选定商品？", {"确定", "取消"},
                                                [page = QPointer(this), remove](const QString& answer, auto) {
                                                    if (page && answer == "确定") remove();
                                                });
}

void CartContentController::finishCollecting(const QStringList& bookIds) {
    setEditing(false);
    NotificationCenter::shared().post(CartCollectFinishedNotification, nullptr,
                                      {{"bookIDs", bookIds}, {"collect", true}});
}

#include "moc_CartContentController.cpp"
