/*
 * Filters the friends handed over in sourceArray in memory, without asking the server.
 * searchWithText fills searchResultArray and sets isSearch, and rows() then decides which of the
 * two lists the table shows. A change of relation is sent to the server and afterwards applied to
 * the results alone.
 */
#include "app/IM/Friends/ZQSearchMyFriendsViewController.h"

#include "app/IM/Friends/BookFriendCells.h"
#include "app/IM/Friends/FriendPages.h"
#include "app/Services/Messages/ZQBookFriendBusiness.h"
#include "app/ZQFramework/Category/NSString/LooseSearch.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ZQSearchMyFriendsViewController)

void ZQSearchMyFriendsViewController::buildUI() {
    FriendSearchViewController::buildUI();
    tableView->registerNib("ZQBookFriendTableViewCell", "cellBF");
    tableView->setDataSource(this);
    tableView->setDelegate(this);
}

ZQPromptMetadata ZQSearchMyFriendsViewController::promptMetadataForError(int code) {
    return FriendPages::nobodyPrompt(code);
}

void ZQSearchMyFriendsViewController::searchWithText(const QString& text) {
    searchResultArray.clear();
    for (const auto& reader : sourceArray)
        if (!text.isEmpty() && containsLoosely(reader->nickName, text)) searchResultArray << reader;
    // For an empty text nothing is collected, so rows() gives all friends again, under the veil
    // and without an error.
    isSearch = !searchResultArray.isEmpty();
    searchMaskView->setHidden(!text.isEmpty());
    tableView->reloadData();
    setError(isSearch || text.isEmpty() ? Error() : ZQBusiness::emptyError());
}

Ref<UITableViewCell> ZQSearchMyFriendsViewController::cellForRow(UITableView*, const NSIndexPath& path) {
    const auto reader = rows()[path.row];
    const auto tapped = [page = QPointer(this), reader] {
        if (page) page->statusTapped(reader);
    };
    return ZQBookFriendTableViewCell::cellIn(*tableView, "cellBF", reader.get(), tapped);
}

void ZQSearchMyFriendsViewController::didSelectRow(UITableView*, const NSIndexPath& path) {
    tableView->deselectRow(path, true);
    openPersonalPage(rows()[path.row]->pubCustId);
}

void ZQSearchMyFriendsViewController::statusTapped(const Ref<DBBookFriendModel>& reader) {
    view()->endEditing(true);
    const QString action = ZQBookFriendBusiness::actionFor(reader->relationShip.toInt());
    ZQBookFriendBusiness::addOrCancelAttentionWithModel(reader, action).then(this, [this, reader](Nothing) {
        // Read after the request has ended, so it is the new relation that counts.
        const bool isStillFriend = reader->relationShip.toInt() != RelationShip::None;
        // removeOne must come first, as it does the removing: a reader who is still a friend then
        // moves to the top, and one who is not stays out. Outside a search it finds nothing and
        // the order is kept. isSearch is not touched, so losing the last result leaves an empty
        // table and not the whole list.
        if (searchResultArray.removeOne(reader) && isStillFriend) searchResultArray.prepend(reader);
        tableView->reloadData();
    });
}

#include "moc_ZQSearchMyFriendsViewController.cpp"
