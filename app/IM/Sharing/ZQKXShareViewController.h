/*
 * Declares the friend cell and the page that picks one friend, which is data source and delegate
 * of its own table. On top of the business the page keeps the state of a search, namely its
 * matches and its header, and a pointer to the open card. The search ends and the card closes when
 * the page disappears.
 */
#pragma once

#include "app/IM/Sharing/FriendShareBusiness.h"
#include "app/Shared/Sharing/Card/ShareCardOverlay.h"
#include "app/ZQ50UI/Widgets/ZQShareSearchMaskView.h"
#include "app/ZQFramework/Controller/ZQViewController.h"
#include "platform/ui/UITableView.h"

class ZQShareTableViewCell : public UITableViewCell {
    Q_OBJECT
    FIELD(Ref<UIImageView>, avatarImage)
    FIELD(Ref<UILabel>, nameLabel)
    FIELD(Ref<UILabel>, levelLabel)
public:
    // Sets all three views, so a reused cell keeps nothing of the friend it showed before.
    void setCellWithModel(const ZQBookFriendModel& bookFriend);
};

// xib://ZQKXShareViewController: picks the book friend to whom "shareInfo", a Ref<ShareInfo>, is sent.
class ZQKXShareViewController : public ZQViewController,
                                public UITableViewDataSource,
                                public UITableViewDelegate {
    Q_OBJECT
    FIELD(Ref<UIView>, inputBGView)
    FIELD(Ref<UITableView>, tableview)
    FIELD(Ref<UIView>, searchBGView) // dims the list while nothing is found
    FIELD(Ref<NSLayoutConstraint>, tableViewTopConstriant)
public:
    ~ZQKXShareViewController() override;

    void buildData() override;
    void buildUI() override;
    void loadData(const QVariant& cursor) override;
    void viewWillAppear(bool animated) override;
    void viewDidAppear(bool animated) override;
    void viewWillDisappear(bool animated) override;
    ZQPromptMetadata promptMetadataForError(int code) override;

    int numberOfRowsInSection(UITableView*, int section) override;
    Ref<UITableViewCell> cellForRow(UITableView*, const NSIndexPath& path) override;
    void didSelectRow(UITableView*, const NSIndexPath& path) override;

    Q_SLOT void showTopSearchView();
    Q_SLOT void tapInBGView(); // ends the search

private:
    // Valid only after buildData, which makes the business. The cast is unchecked, so `business`
    // has to stay of this type.
    FriendShareBusiness& friends() const { return static_cast<FriendShareBusiness&>(*business); }
    // Refers to one of two lists that change with a search or a load; copy an entry before causing
    // either.
    const FriendShareBusiness::Friends& shownFriends() const;
    void searchWithText(const QString& text);

    void showCardFor(const Ref<ZQBookFriendModel>& bookFriend);
    void cancelInShareView();
    void sendShare(const FriendShareBusiness::Share& share);

    bool isPresented();
    void leave(bool animated);

    FriendShareBusiness::Friends searchArray; // empty: all are shown
    // Tells a search without a match from no search, as searchArray is empty in both cases.
    bool isSearchEmpty = false;
    // Set exactly while a search is running.
    Ref<ZQShareSearchMaskView> searchMaskView;
    QPointer<ShareCardOverlay> cardOverlay;
};
