#pragma once

#include "app/ZQ50API/Activity/ActivityRanking.h"
#include "platform/ui/UIButton.h"

// One of an activity's members: the avatar, how much was read, and a medal for the first three.
class ActivityMemberView : public UIView {
    Q_OBJECT
    FIELD(Ref<UIImageView>, avatarImageView)
    FIELD(Ref<UILabel>, finishRateLabel)
    FIELD(Ref<UIImageView>, otherRankImageView)
public:
    virtual void setModel(const ActivityMember& member);
};

// The user's own, with the place in place of a medal.
class ActivityMyRankView : public ActivityMemberView {
    Q_OBJECT
    FIELD(Ref<UIButton>, selfRankButton)
public:
    void setModel(const ActivityMember& member) override;
};

// A strip of as many members as fit.
class MemberRankView : public UIView {
    Q_OBJECT
public:
    std::function<void(const ActivityMember&)> tapBlock; // not for the user's own view

    void setMembers(const QList<Ref<ActivityMember>>& members); // in place of those before

private:
    void addMember(const Ref<ActivityMember>& member, double left, double width);

    QList<Ref<ActivityMember>> shown;
};
