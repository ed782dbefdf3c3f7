/*
 * Shows a person from a DBBookFriendModel with the layout of a message row. The base cell finds no
 * stored message in the model and leaves the labels to this class, which fills them and then draws
 * the follow button from the relationship.
 */
#include "app/Home/Messages/ZQHomeNewBookFriendCell.h"

#include "app/Services/Messages/DBBookFriendModel.h"
#include "app/ZQ50API/Friends/BookFriends.h"
#include "app/ZQFramework/Category/ShownName.h"
#include "platform/core/Classes.h"
#include "platform/core/Properties.h"
#include "platform/ui/Look.h"

REGISTER_CLASS(ZQHomeNewBookFriendCell)

void ZQHomeNewBookFriendCell::setModel(const QVariant& model) {
    HomeMessageCell::setModel(model);
    const auto person = refIn<DBBookFriendModel>(model);
    if (!person) return;
    nameLabel->setText(shownName(person->nickName));
    // Line breaks and runs of spaces become single spaces, so the text stays one paragraph.
    descLabel->setText(person->introduct.simplified());
    avatarImage->setImageWithURL(person->custImg, {});
    const QStringList icons{"个人中心-书友录_20", "个人中心-书友录_16", "个人中心-书友录_26"};
    // A gender outside the list's range gets the last icon.
    sexImageView->setImage(UIImage::imageNamed(icons.value(Gender::in(person->gender), icons.last())));
    isVImageView->setHidden(!isChannelOwner(person->channelOwner));
    showRelationship(person->relationShip);
}

void ZQHomeNewBookFriendCell::showRelationship(const QString& relationship) {
    // Text that is no number becomes 0.
    const int relation = relationship.toInt();
    // One who follows the user can still be followed back, so Follower is treated like None. What
    // is neither of these nor mutual counts as already followed.
    const bool canFollow = relation == RelationShip::Follower || relation == RelationShip::None,
               isMutual = relation == RelationShip::Mutual;
    statusBtn->setImage(UIImage::imageNamed(canFollow  ? "icon_add_attention"
                                            : isMutual ? "icon_both_attention"
                                                       : "icon_fans_attention"));
    statusLabel->setText(canFollow ? "加关注" : isMutual ? "互相关注" : "已关注");
    statusLabel->setTextColor(canFollow ? Look::accent() : Look::tertiary());
}

#include "moc_ZQHomeNewBookFriendCell.cpp"
