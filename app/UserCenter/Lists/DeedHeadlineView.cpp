/*
 * Builds the sentence of who did what in two colours, and sets the time and the avatar beside it.
 * The user's own picture comes from UserInfo and somebody else's from the Doer, so avatar and
 * channelOwner are read only in the second case.
 */
#include "app/UserCenter/Lists/DeedHeadlineView.h"

#include "app/Common/UserInfo.h"
#include "app/UserCenter/Lists/MyListBusiness.h"
#include "app/UserCenter/Lists/ZQFromView.h"
#include "app/ZQ50API/PersonalInfo.h"
#include "app/ZQFramework/Category/NSAttributedString/MultiPart.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(DeedHeadlineView)

void DeedHeadlineView::showDeed(const Doer& doer, const QString& verb, const QString& thing,
                                quint64 millisecondsSince1970) {
    const bool isOwn = doer.selfType == SelfType::own;
    // The verb "做了" and the thing "这本书的笔记" give "我做了这本书的笔记" for the user and "Ta做了这本书的笔记" for
    // others, with the thing in blue.
    cellTitleLabel->setAttributedText(attributeStringWithParts(
        {{(isOwn ? "我" : "Ta") + verb, {{NSForegroundColorAttributeName, QColor(153, 153, 153)}}},
         {thing, {{NSForegroundColorAttributeName, QColor(35, 144, 236)}}}}));
    timeLabel->setText(listedDateText(millisecondsSince1970));
    // An own Doer may hold nothing but selfType, so the lines below must not run for it.
    if (isOwn) return showOwnAvatar();
    iconView->setImageWithURL(doer.avatar, UIImage::imageNamed("ZQ_USER_DEFAULT"));
    iconView->configVIconHidden(!isChannelOwner(doer.channelOwner));
}

void DeedHeadlineView::showOwnAvatar() {
    const UserInfo& user = UserInfo::sharedInstance();
    // This comes first, so that its picture stays when headImgDataString yields no image.
    iconView->configIconWithUserInfo(user);
    if (const UIImage stored =
            UIImage::imageWithData(QByteArray::fromBase64(user.headImgDataString.toLatin1())))
        iconView->configImage(stored);
}

#include "moc_DeedHeadlineView.cpp"
