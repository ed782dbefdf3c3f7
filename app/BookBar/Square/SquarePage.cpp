/*
 * Gives the pages of the square their own business before the base class builds its data, turns on
 * pull-to-refresh, and offers a retry when a load comes back empty.
 */
#include "app/BookBar/Square/SquarePage.h"

#include "platform/ui/UIButton.h"

void SquarePage::buildData() {
    noCareAD = true;
    business = squareBusiness;
    ZQTableContentViewController::buildData();
    mayLoadSilently = true;
}

void SquarePage::buildUI() {
    ZQTableContentViewController::buildUI();
    setEnableRefreshAccessory(true);
}

ZQPromptMetadata SquarePage::promptMetadataForError(int code) {
    if (code != emptyResult) return {};
    return {"blank_shuba", emptyText, {"重试", [this] { loadData({}); }}};
}

#include "moc_SquarePage.cpp"
