#include "app/BookBar/Square/SquarePage.h"

#include "platform/ui/UIButton.h"

void SquarePage::buildData() {
    noCareAD = true;
    business = squareBusiness;
    ZQTableContentViewController::buildData();
}

void SquarePage::buildUI() {
    ZQTableContentViewController::buildUI();
    setEnableRefreshAccessory(true);
}

QString SquarePage::promptValueOnPromptType(int code, PromptPart part) {
    if (code != emptyResult) return {};
    return QStringList{"blank_shuba", {}, "重试"}.value(part);
}

void SquarePage::startPromptEvent(UIButton* button) {
    if (button->title() == "重试") return loadData({});
    ZQTableContentViewController::startPromptEvent(button);
}

#include "moc_SquarePage.cpp"
