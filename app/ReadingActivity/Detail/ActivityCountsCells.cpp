/*
 * Fills the row with an activity's counts and bar and, for activities with members, their ranking.
 * The base class checks the model and keeps it in detail, from which the subclass and the taps
 * work; until a complete model has come, they do nothing. Taps leave as events, the bar's under
 * the number that the subclass passed in.
 */
#include "app/ReadingActivity/Detail/ActivityCountsCells.h"

#include "app/Links/BarPages.h"
#include "app/ZQFramework/Category/NSAttributedString/WithColor.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ActivityReadInfoCell)
REGISTER_CLASS(ActivityDetailMemberListCell)

void ActivityCountsCell::setModel(const QVariant& model) {
    ZQ50TableViewCell::setModel(model);
    const auto shown = refIn<ActivityDetailRequest>(model);
    // An incomplete model leaves the row as it was. Because of this check, moreTapped can follow
    // detail down to the plan's activity without asking again.
    if (!shown || !shown->activityInfo || !shown->activityInfo->planActivityInfo) return;
    detail = shown;
    const BarPostListModel& post = *detail->activityInfo;
    // A reused cell still follows its former post, whose counts would otherwise go on being
    // written into this row.
    following.cancel();
    following = post.deeds->follow(this, [this](const Deeds& deeds) {
        rankInfoLabel->setText(QString("阅读：%1  赞：%2  评：%3")
                                   .arg(deeds.readCount())
                                   .arg(deeds.praiseCount())
                                   .arg(deeds.commentCount()));
    });
    fromBarLabel->setHidden(detail->comeFromWhere == PostOrigin::Bar);
    fromBarLabel->setAttributedText(
        ZQAttributedStringWithColor(detail->fromBarInfo(), post.barName, {44, 146, 233}));
}

void ActivityCountsCell::barTapped() {
    if (detail) notifyEvent(barEvent, detail->activityInfo->barId, detail->activityInfo->barName);
}

void ActivityDetailMemberListCell::awakeFromNib() {
    ActivityCountsCell::awakeFromNib();
    rankView->tapBlock = [this](const ActivityMember& member) {
        // A member without user information has no public id to send, so the tap is dropped.
        if (member.myUserInfo) notifyEvent(MemberTapped, member.myUserInfo->pubCustId);
    };
}

void ActivityDetailMemberListCell::setModel(const QVariant& model) {
    ActivityCountsCell::setModel(model);
    // A template cell serves to measure the row, so it is spared the ranking.
    if (detail && !isTemplateLayoutCell) rankView->setMembers(detail->members());
}

void ActivityDetailMemberListCell::moreTapped() {
    if (!detail) return;
    const Activitylist& activity = *detail->activityInfo->planActivityInfo;
    notifyEvent(RankingTapped, activity.planId, activity.paId);
}

#include "moc_ActivityCountsCells.cpp"
