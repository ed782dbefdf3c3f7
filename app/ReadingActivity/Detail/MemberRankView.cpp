/*
 * Lays out members from left to right in views loaded from nibs, the user's own 60 wide and the
 * others 40. Each new list replaces the views of the former one, and tapBlock hears of taps on the
 * others only.
 */
#include "app/ReadingActivity/Detail/MemberRankView.h"

#include "app/ZQFramework/Store/Records/PercentRead.h"
#include "platform/core/Classes.h"
#include "platform/ui/UINib.h"
#include "platform/ui/UIScreen.h"
#include "platform/ui/UITapGestureRecognizer.h"

REGISTER_CLASS(ActivityMemberView)
REGISTER_CLASS(ActivityMyRankView)
REGISTER_CLASS(MemberRankView)

void ActivityMemberView::setModel(const ActivityMember& member) {
    finishRateLabel->setText(QString::number(percentRead(member.finishReadRate)) + '%');
    avatarImageView->setImageWithURL(member.myUserInfo ? member.myUserInfo->custImg : QString(),
                                     UIImage::imageNamed("avatar_46x46"));
    avatarImageView->accessibilityLabel = member.myUserInfo ? member.myUserInfo->nickName + "的头像" : "";
    // A view without a medal image leaves this field null; the rate and avatar are set by then.
    if (!otherRankImageView) return;
    const QString medal = member.rankIconName();
    otherRankImageView->setHidden(medal.isEmpty());
    if (!medal.isEmpty()) otherRankImageView->setImage(UIImage::imageNamed(medal));
}

void ActivityMyRankView::setModel(const ActivityMember& member) {
    ActivityMemberView::setModel(member);
    selfRankButton->setTitle(QString::number(member.myRankIndex));
}

void MemberRankView::setMembers(const QList<Ref<ActivityMember>>& members) {
    // An empty list leaves the earlier views standing, and a list equal to the shown one builds
    // nothing.
    if (members.isEmpty() || members == shown) return;
    shown = members;
    while (!subviews().isEmpty())
        subviews().last()->removeFromSuperview();

    const double room = UIScreen::mainScreen().bounds().width() - 40;
    double left = 0;
    for (const Ref<ActivityMember>& member : members) {
        const double width = member->showMyRank ? 60 : 40;
        // On a screen 375 wide the room is 335: the user's own view and six others end at 300, and
        // one more would need 340. The first view is added even if it is too wide, as left is
        // still 0.
        if (left > 0 && left + width > room) break;
        addMember(member, left, width);
        left += width;
    }
}

void MemberRankView::addMember(const Ref<ActivityMember>& member, double left, double width) {
    const auto view =
        UINib::view<ActivityMemberView>(member->showMyRank ? "ActivityMyRankView" : "ActivityMemberView");
    view->setModel(*member);
    view->setFrame({left, 0, width, 50});
    addSubview(view);
    if (member->showMyRank) return;
    // The closure holds the member itself, so a tap does not depend on what the list contains by
    // then.
    view->addGestureRecognizer(make<UITapGestureRecognizer>(this, [this, member](UIGestureRecognizer&) {
        if (tapBlock) tapBlock(*member);
    }));
}

#include "moc_MemberRankView.cpp"
