#pragma once

#include "app/BookBar/Bar/JoinButton.h"
#include "app/ZQ50API/Bar/BarRecords.h"
#include "platform/core/NotificationCenter.h"
#include "platform/ui/UIImageView.h"
#include "platform/ui/UILabel.h"

// Below a bar's picture: its master, its members, its brief and the button that joins. It follows joins and
// quits of its bar, and leaves all that a tap means to the page.
class BarHeaderView : public UIView {
    Q_OBJECT
    FIELD(Ref<UILabel>, barManagerLabel)
    FIELD(Ref<UILabel>, memberCountLabel)
    FIELD(Ref<UILabel>, briefIntroLabel)
    FIELD(Ref<UIButton>, unfoldButton)
    FIELD(Ref<JoinButton>, joinButton)
    FIELD(Ref<UIImageView>, titleImageView)
public:
    enum Event { Apply = 4, Master, Members, Fold, JoinOrQuit };

    static bool unfold(); // one flag for all briefs
    static void setUnflod(bool isUnfolded);

    void setModel(const Ref<BarDetailInfoModel>& model);
    Q_SIGNAL void tapped(BarHeaderView::Event event);

    void awakeFromNib() override;
    UIView* hitTest(const QPointF& point, const UIEvent* event = nullptr) override;

    Q_SLOT void tapMaster() { emit tapped(model->userBaseInfo ? Master : Apply); }
    Q_SLOT void tapMembers() { emit tapped(Members); }
    Q_SLOT void tapJoin() { emit tapped(JoinOrQuit); }
    Q_SLOT void tapFold();
    Q_SLOT void tapBadge();

private:
    void showMaster();
    void showMembers();
    void showBrief();
    void followMembership(const Notification& note, bool isMember);

    Ref<BarDetailInfoModel> model;
    bool waittingApproval = false;
    bool isBarMember = false;
    qint64 barMemberCount = 0;
};
