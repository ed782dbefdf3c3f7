/*
 * Sets up a list page around the business that a subclass returns from list(), loads the first
 * page once the views are built, and passes on changes of the total.
 */
#include "app/UserCenter/Lists/MyListController.h"

void MyListController::buildData() {
    business = list();
    ZQTableContentWithProxyViewController::buildData();
    mayLoadSilently = true;
    connect(list().get(), &MyListBusiness::totalCountChanged, this, [this] { totalCountChanged(); });
}

void MyListController::buildUI() {
    ZQTableContentWithProxyViewController::buildUI();
    setEnableRefreshAccessory(true);
    loadData({});
}

ZQPromptMetadata MyListController::promptMetadataForError(int code) {
    // Codes other than emptyResult get metadata without image or text.
    return code == emptyResult ? ZQPromptMetadata{emptyImage, emptyText} : ZQPromptMetadata();
}

#include "moc_MyListController.cpp"
