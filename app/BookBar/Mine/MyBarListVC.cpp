/*
 * Lists the user's bars, either all of them or those found for a searched name, and opens the
 * tapped one. searchedName tells which list is shown: loadSearchData sets it, a load without a
 * cursor clears it, and a load with a cursor passes it on, so that the next page belongs to the
 * same search.
 */
#include "app/BookBar/Mine/MyBarListVC.h"

#include "app/Links/BarPages.h"
#include "app/ZQ50API/Bar/BarRecords.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Controller/ServersWords.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(MyBarListVC)

Schemes MyBarListVC::schemes() const { return {{"readingPlanModel", {Scheme::Optional, "PlanDetail"}}}; }

void MyBarListVC::buildData() {
    business = myBarListBusiness;
    ZQTableContentWithProxyViewController::buildData();
    proxy->estimatedHeight = 80;
}

void MyBarListVC::buildUI() {
    ZQTableContentWithProxyViewController::buildUI();
    searchView->delegate = this;
    setEnableRefreshAccessory(true);
}

void MyBarListVC::viewWillAppear(bool animated) {
    ZQTableContentWithProxyViewController::viewWillAppear(animated);
    // Each return to this page loads from the first page again and so ends a search.
    loadData({});
}

// Without a cursor it leaves the search.
void MyBarListVC::loadData(const QVariant& cursor) {
    if (cursor.isNull()) {
        searchedName.clear();
        promptEdgeInsets = {};
        searchView->searchBar->setText({});
    }
    showLoading(tellServersWords(myBarListBusiness->loadMyBarList(cursor, searchedName)));
}

void MyBarListVC::loadSearchData(const QString& name) {
    searchedName = name;
    promptEdgeInsets = makeInsets(tableView->y(), 0, 0, 0); // a new search stays in reach
    // Goes to the business directly, since loadData({}) would clear the name that was just set.
    showLoading(tellServersWords(myBarListBusiness->loadMyBarList({}, name)));
}

void MyBarListVC::searchButtonPress(const QString& text) {
    // Spaces don't count: "a b" searches for "ab". A text of nothing but spaces brings a tip and
    // leaves the list alone, while an empty one brings back the whole list.
    const QString name = QString(text).remove(' ');
    if (name.isEmpty() && !text.isEmpty()) return ZQHUD::tipWithMessage("请输入吧名", view());
    proxy->cellViewModels.clear(); // they were another search's
    tableView->reloadData();
    name.isEmpty() ? loadData({}) : loadSearchData(name);
    searchView->endEditing();
}

ZQPromptMetadata MyBarListVC::promptMetadataForError(int code) {
    if (code != emptyResult) return {};
    // searchedName is still that of the load that came back empty, so a search without a match
    // isn't mistaken for a user without bars.
    const QString text =
        !searchedName.isEmpty() ? "没有找到相关的吧" : "您还没有加入书吧呢，去书吧广场看看吧！";
    return {"blank_mulu", text, {"逛书吧广场", openBarSquare}, "ff4e4e"};
}

void MyBarListVC::handleSquareCell_listEvent(SquareCell_list* cell, const NSIndexPath&, int, UIView*) {
    writeActivityAndOpenBar(refIn<MyBarModel>(cell->model())->barId, readingPlanModel);
}

#include "moc_MyBarListVC.cpp"
