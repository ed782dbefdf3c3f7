/*
 * Shows a bar's master, member count and brief, and keeps the count and the join button in step
 * with joins and quits announced anywhere in the app. setModel copies status and count out of the
 * bar and redraws all three parts; later notifications go through followMembership, which redraws
 * only the members. Taps leave as the signal tapped, and the page decides what they do. Whether
 * briefs are unfolded is one stored flag, not a state of this view.
 */
#include "app/BookBar/Bar/BarHeaderView.h"

#include "app/BookBar/Bar/BarStanding.h"
#include "app/Shared/PopTip/PopTip.h"
#include "app/ZQ50API/Bar/BarNotification.h"
#include "app/ZQFramework/Category/NSAttributedString/WithColor.h"
#include "app/ZQFramework/Category/NSString/Util.h"
#include "app/ZQFramework/Category/ShownName.h"
#include "platform/core/Classes.h"
#include "platform/core/UserDefaults.h"
#include "platform/ui/UIScreen.h"
#include "platform/ui/components/Collapsible.h"

REGISTER_CLASS(BarHeaderView)

bool BarHeaderView::unfold() { return UserDefaults::standard().boolean("unfold"); }

void BarHeaderView::setUnflod(bool isUnfolded) {
    UserDefaults::standard().set("unfold", isUnfolded);
    UserDefaults::standard().synchronize();
}

void BarHeaderView::awakeFromNib() {
    UIView::awakeFromNib();
    auto& center = NotificationCenter::shared();
    center.addObserver(this, JoinBarSuccessNotification,
                       [this](const Notification& note) { followMembership(note, true); });
    center.addObserver(this, QuiteBarSuccessNotification,
                       [this](const Notification& note) { followMembership(note, false); });
}

// The button stands on the picture above.
UIView* BarHeaderView::hitTest(const QPointF& point, const UIEvent* event) {
    // The join button reaches beyond this view's bounds, where the usual hit test finds nothing,
    // so its frame is tried afterwards.
    if (UIView* hit = UIView::hitTest(point, event)) return hit;
    return joinButton->frame().contains(point) ? joinButton.get() : nullptr;
}

void BarHeaderView::setModel(const Ref<BarDetailInfoModel>& bar) {
    if (!bar) return;
    model = bar;
    waittingApproval = bar->memberStatus == BarStanding::applicant;
    // An applicant counts as a member too. A status that isMember does not know leaves the earlier
    // value as it was.
    isBarMember = BarStanding::isMember(*bar).value_or(isBarMember);
    barMemberCount = bar->memberNum;
    showMaster();
    showMembers();
    showBrief();
}

void BarHeaderView::showMaster() {
    const Ref<UserBaseInfo>& master = model->userBaseInfo;
    const QString heading = "吧主：", name = master ? shownName(master->nickName) : "申请吧主";
    const QColor color = waittingApproval ? QColor(170, 170, 170) : QColor(35, 144, 236);
    // The range starts behind the heading, so only the name is coloured: for "申请吧主" it is {3, 4},
    // since the heading has three characters.
    barManagerLabel->setAttributedText(
        attributedStringWithColor(heading + name, color, {heading.size(), name.size()}));
    // While an application waits for its answer the label is grey and takes no taps, so one cannot
    // apply again from here.
    barManagerLabel->setUserInteractionEnabled(!waittingApproval);
    titleImageView->setImage(barManagerBadge(master ? master->barOwnerLevel : 0));
    titleImageView->setHidden(!titleImageView->image());
}

void BarHeaderView::showMembers() {
    memberCountLabel->setAttributedText(
        ZQAttributedStringWithColor(QString("成员：%1").arg(barMemberCount), "成员：", Qt::black));
    memberCountLabel->setUserInteractionEnabled(barMemberCount != 0);
    joinButton->showMembership(isBarMember);
}

void BarHeaderView::showBrief() {
    constexpr int foldedLines = 2;
    constexpr double margins = 30;
    const QString brief = "简介：" + model->barDesc;
    const auto heightOf = [this](const QString& text) {
        return heightWithFont(text, briefIntroLabel->font(),
                              UIScreen::mainScreen().bounds().width() - margins);
    };
    // The sample text has one line break, so its height is that of two lines, the same as
    // foldedLines. A brief of one or two lines needs no button; with three lines the button
    // appears.
    const bool fits = heightOf(brief) <= heightOf("简\n介");
    briefIntroLabel->setText(brief);
    briefIntroLabel->setNumberOfLines(unfold() ? 0 : foldedLines);
    unfoldButton->setTitle(unfold() ? "收起" : "展开");
    unfoldButton->setHidden(fits);
    setCollapsed(unfoldButton.get(), fits);
}

void BarHeaderView::followMembership(const Notification& note, bool isMember) {
    const auto* change = qobject_cast<BarNotificationModel*>(note.object);
    // Skips news of other bars, news that carries no bar record, and news of a state already
    // shown, which would otherwise be counted twice.
    if (!model || !change || change->barID != model->barId || isMember == isBarMember) return;
    isBarMember = isMember;
    barMemberCount = std::max<qint64>(0, barMemberCount + (isMember ? 1 : -1));
    // setMember changes nothing if the status already fits. With 5 members and a join from this
    // page, BarMembership has already made memberNum 6; the count here goes from 5 to 6 and
    // memberNum stays 6.
    BarStanding::setMember(*model, isMember); // when another page of this bar has told of it
    showMembers();
}

void BarHeaderView::tapFold() {
    // The flag must change before the signal goes out, because the page answers Fold by setting
    // the model again, and showBrief then reads the flag.
    setUnflod(!unfold());
    emit tapped(Fold);
}

void BarHeaderView::tapBadge() {
    showPopTipWithLevel(titleImageView.get(), model->userBaseInfo->barOwnerLevel);
}

#include "moc_BarHeaderView.cpp"
