/*
 * The page that lists a post's voters goes with the row that shows one of them. The page's
 * builders prepare the table and start the first load, and an event from a row comes back to the
 * page's handler.
 */
#pragma once

#include "app/BookBar/Vote/Detail/DoVotePostBusiness.h"
#include "app/Common/UserIconView.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCell.h"
#include "app/ZQ50UI/Table/ZQTableContentWithProxyViewController.h"
#include "platform/ui/UILabel.h"

// Its model is a VotedUsers.
class VotedPeopleCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<UserIconView>, votedPeopleIcon)
    FIELD(Ref<UILabel>, lblVotedPeopleName)
    FIELD(Ref<UILabel>, lblVotedTime)
public:
    void setModel(const QVariant& model) override;
};

// sb://BookPost/VotedPeopleListController: everybody who has voted in a post.
class VotedPeopleListController : public ZQTableContentWithProxyViewController {
    Q_OBJECT
    FIELD(qint64, mediaDigestID)
    FIELD(Ref<UILabel>, lblTotalVotedPeopleCount)
public:
    void buildData() override;
    void buildUI() override;
    // The cursor is passed on to the business as it is; buildUI gives an empty one for the first
    // load.
    void loadData(const QVariant& cursor) override;

    Q_SLOT void handleVotedPeopleCellEvent(VotedPeopleCell* cell, const NSIndexPath&, int event, UIView*);

private:
    // It lives as long as the page, and buildData also hands it to the base class as its business.
    const Ref<DoVotePostBusiness> votersBusiness = make<DoVotePostBusiness>();
};
