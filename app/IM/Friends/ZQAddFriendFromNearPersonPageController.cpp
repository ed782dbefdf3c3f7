/*
 * Lists the readers near the phone and turns a tap on the text field into a separate search page.
 * One business object does the loading and also serves as the page's own, and the proxy holds the
 * resulting rows. Those rows are read again when the search opens, to give it its starting list. A
 * tap on a cell leads to the reader's page, while a tap on the relation sends a change and redraws
 * that one row.
 */
#include "app/IM/Friends/ZQAddFriendFromNearPersonPageController.h"

#include "app/IM/Friends/FriendPages.h"
#include "app/IM/Friends/ZQSearchAndAddBookFriendController.h"
#include "app/Links/UserPages.h"
#include "app/Services/Messages/ZQBookFriendBusiness.h"
#include "app/ZQ50UI/Widgets/BookRefreshHeader.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "platform/core/Classes.h"
#include "platform/ui/input/TapStop.h"

REGISTER_CLASS(ZQAddFriendFromNearPersonPageController)

void ZQAddFriendFromNearPersonPageController::buildData() {
    // From here on business and nearbyBusiness are the same object, so the error that loadData
    // sets on business lands on the one that did the load.
    business = nearbyBusiness;
    ZQTableContentWithProxyViewController::buildData();
    proxy->estimatedHeight = 65;
}

void ZQAddFriendFromNearPersonPageController::buildUI() {
    ZQTableContentWithProxyViewController::buildUI();
    textfield->setDelegate(this);
    setWaitsForTap(*textfield);
    setEnableRefreshAccessory(true);
    loadData({});
}

void ZQAddFriendFromNearPersonPageController::buildUI_AddRefreshAccessory() {
    ZQTableContentWithProxyViewController::buildUI_AddRefreshAccessory();
    showWhiteTurningBook(*RefreshHeader::of(tableView.get()));
}

void ZQAddFriendFromNearPersonPageController::viewWillAppear(bool animated) {
    ZQTableContentWithProxyViewController::viewWillAppear(animated);
    tableView->reloadData(); // the search may have changed relations
}

void ZQAddFriendFromNearPersonPageController::loadData(const QVariant& cursor) {
    const AsyncTask<> load = nearbyBusiness->getRecommendBookFriendWithStart(cursor);
    showLoading(load);
    load.continueWithError(this, [this](const AsyncTask<>& ended) {
        // Just the failure to find a place is handled here: it counts as an empty list, and its
        // message goes into an alert. Other errors are left untaken.
        if (ended.error() != LocationFix::failure()) return;
        business->setError(ZQBusiness::emptyError());
        ZQHUD::alertWithMessage(ended.takeError().message);
    });
}

ZQPromptMetadata ZQAddFriendFromNearPersonPageController::promptMetadataForError(int code) {
    return FriendPages::nobodyPrompt(code, {"在附近转转", openNearbyPage});
}

bool ZQAddFriendFromNearPersonPageController::textFieldShouldBeginEditing(UITextField*) {
    const auto search = make<ZQSearchAndAddBookFriendController>();
    // The search gets references to the same models, so a relation changed there shows here after
    // the reload in viewWillAppear.
    for (const auto& row : proxy->cellViewModels)
        search->nearbyArray << refIn<RecommendBookFriendModel>(row->model);
    FriendPages::openSearch(search);
    return false;
}

void ZQAddFriendFromNearPersonPageController::handleZQNearPeopleCellEvent(ZQNearPeopleCell* cell,
                                                                          const NSIndexPath& path, int event,
                                                                          UIView*) {
    const auto reader = refIn<RecommendBookFriendModel>(cell->model());
    if (event != ZQNearPeopleCell::RelationTapped) {
        tableView->deselectRow(path, true);
        return openPersonalPage(reader->pubCustId);
    }
    ZQBookFriendBusiness::toggleAttention(reader).then(this, [this, path](Nothing) {
        // The list may have become shorter while the request ran, so the path is checked before
        // its cell is reloaded.
        if (proxy->viewModelAtIndexPath(path)) proxy->reloadCellAtIndexPath(path);
    });
}

#include "moc_ZQAddFriendFromNearPersonPageController.cpp"
