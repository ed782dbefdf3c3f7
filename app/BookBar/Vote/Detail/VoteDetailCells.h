#pragma once

#include "app/Common/UserIconView.h"
#include "app/ZQ50API/Post/PostRecords.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCell.h"
#include "platform/core/Timer.h"
#include "platform/ui/UIButton.h"
#include "platform/ui/UILabel.h"

// The rows of a vote's page below its options. Their model is the post.
class VoteDetailCell : public ZQ50TableViewCell {
    Q_OBJECT
public:
    void setModel(const QVariant& model) override;

protected:
    Ref<BarPostListModel> post() const { return refIn<BarPostListModel>(model()); }
    virtual void showPost() = 0;
};

class VoteDetailMaxOptionCountDescCell : public VoteDetailCell {
    Q_OBJECT
    FIELD(Ref<UILabel>, lblMultableCount)

private:
    void showPost() override;
};

class VoteDetailValidateTimeCell : public VoteDetailCell {
    Q_OBJECT
    FIELD(Ref<UILabel>, lblLeavingTime)
public:
    enum Event { Ended }; // while it was shown
    static QString countdownText(qint64 seconds);
    void prepareForReuse() override;

private:
    void showPost() override;
    void secondPassed();
    bool stopClock(); // whether it was running

    Ref<Timer> timer;
};

// Sends event 0. It follows the marks of the options: one must be chosen.
class VoteDetailVotingBtnCell : public VoteDetailCell {
    Q_OBJECT
    FIELD(Ref<UIButton>, btnVoting)
public:
    void awakeFromNib() override;
    Q_SLOT void vote() { notifyEvent(0, btnVoting); }

private:
    void showPost() override;
    void configVoteButtonStatus();

    QList<Subscription> choiceObservations;
};

class VoteDetailVotedCountCell : public VoteDetailCell {
    Q_OBJECT
    FIELD(Ref<UILabel>, lblVotedCount)

private:
    void showPost() override;
};

// The avatars of the latest voters.
class VotedPeopleGroupView : public ZQXibView {
    Q_OBJECT
    FIELD(QList<Ref<UserIconView>>, votedPeopleImageList)
public:
    VotedPeopleGroupView() { loadView(); }
    void setVoteListInfo(const VoteItemListInfo& vote);
};

class VotedPeopleGroupCell : public VoteDetailCell {
    Q_OBJECT
    FIELD(Ref<VotedPeopleGroupView>, votedPeopleGroupView)
public:
    enum Event { Voter, AllVoters }; // the former with the VoteUserInfo

    void awakeFromNib() override;
    Q_SLOT void showAll() { notifyEvent(AllVoters); }

private:
    void showPost() override;
};
