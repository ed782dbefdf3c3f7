/*
 * A search page whose opener fills sourceArray beforehand. The row count, the cells and the taps
 * all read rows(), so they agree as long as the table is reloaded after each change of list.
 */
#pragma once

#include "app/IM/Friends/FriendSearchViewController.h"
#include "app/Services/Messages/DBBookFriendModel.h"

// Filters friends by their nicknames.
class ZQSearchMyFriendsViewController : public FriendSearchViewController {
    Q_OBJECT
    FIELD(Ref<UITableView>, tableView)
public:
    BookFriends sourceArray;
    void buildUI() override;
    ZQPromptMetadata promptMetadataForError(int code) override;
    void searchWithText(const QString& text) override;

    int numberOfRowsInSection(UITableView*, int) override { return int(rows().size()); }
    Ref<UITableViewCell> cellForRow(UITableView*, const NSIndexPath& path) override;
    void didSelectRow(UITableView*, const NSIndexPath& path) override;

private:
    // Refers to a member list, so a record needed later must be copied out before the list
    // changes.
    const BookFriends& rows() const { return isSearch ? searchResultArray : sourceArray; }
    void statusTapped(const Ref<DBBookFriendModel>& reader);

    BookFriends searchResultArray;
    bool isSearch = false;
};
