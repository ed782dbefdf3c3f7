/*
 * Fills a member's row with picture, name, sex and badge, and with a report button that only a
 * master other than the user gets. Each of these views is set on every call with a member, since a
 * reused cell still shows the person before.
 */
#include "app/BookBar/Members/BarMemberListCell.h"

#include "app/Common/UserInfo.h"
#include "app/Shared/PopTip/PopTip.h"
#include "platform/core/Classes.h"
#include "platform/ui/components/Collapsible.h"

REGISTER_CLASS(BarMemberListCell)

void BarMemberListCell::setModel(const QVariant& model) {
    ZQ50TableViewCell::setModel(model);
    const auto member = refIn<BarMemberListModel>(model);
    if (!member) return;
    const UserBaseInfo& person = *member->userBaseInfo;
    const bool canBeReported = isBarMaster(*member) && !UserInfo::isMe(person.pubCustId);
    setCollapsed(complaintButton.get(), !canBeReported);
    complaintButton->setHidden(!canBeReported);

    // The list starts at gender -1, hence the 1 that is added: -1 gives "weizhi", 0 "nan" and 1
    // "nv". For other numbers value() returns an empty name, and no image is shown.
    const QString sex = QStringList{"weizhi", "nan", "nv"}.value(member->gender + 1);
    sexImageView->setImage(sex.isEmpty() ? UIImage() : UIImage::imageNamed(sex));
    headPhotoImageView->setImageWithURL(person.custImg, UIImage::imageNamed("avatar_120x120"));
    nickNameLabel->setText(person.nickName.isEmpty() ? "猜猜我是谁" : person.nickName);
    barOwnerLevel = person.barOwnerLevel;
    titleImageView->setImage(barManagerBadge(barOwnerLevel));
    titleImageView->setHidden(!titleImageView->image());
}

void BarMemberListCell::explainBadge() { showPopTipWithLevel(titleImageView.get(), barOwnerLevel); }

#include "moc_BarMemberListCell.cpp"
