#include "app/UserCenter/Lists/MyListController.h"

void MyListController::buildData() {
    business = list();
    ZQTableContentWithProxyViewController::buildData();
    connect(list().get(), &MyListBusiness::totalCountChanged, this, [this] { totalCountChanged(); });
}

void MyListController::buildUI() {
    ZQTableContentWithProxyViewController::buildUI();
    setEnableRefreshAccessory(true);
    loadData({});
}

QString MyListController::promptValueOnPromptType(int code, PromptPart part) {
    return code == emptyResult ? QStringList{emptyImage, emptyText}.value(part) : QString();
}

#include "moc_MyListController.cpp"
