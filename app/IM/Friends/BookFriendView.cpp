/*
 * Fills the view of one reader from any of three model classes, whose fields it reads by name.
 * show first tells a nearby reader from a friend, because the icons and the relation to fall back
 * on depend on it. It then leaves the look of the relation to showRelation.
 */
#include "app/IM/Friends/BookFriendView.h"

#include "app/Services/Messages/DBBookFriendModel.h"
#include "app/ZQ50API/Friends/BookFriends.h"
#include "app/ZQFramework/Category/ShownName.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(BookFriendView)

BookFriendView::BookFriendView() { loadView(); }

void BookFriendView::show(const Object* reader) {
    const bool isNearby = qobject_cast<const RecommendBookFriendModel*>(reader);
    const bool isFriend =
        qobject_cast<const ZQBookFriendModel*>(reader) || qobject_cast<const DBBookFriendModel*>(reader);
    if (!isNearby && !isFriend) return;
    // A property that the model lacks comes out as an empty text.
    const auto text = [&](const char* field) { return reader->property(field).toString(); };
    nameLabel->setText(shownName(text("nickName")));
    descLabel->setText(text("introduct").simplified());
    avatarImage->setImageWithURL(text("custImg"), UIImage::imageNamed("ZQ_USER_DEFAULT"));
    isVImageView->setHidden(!isChannelOwner(text("channelOwner")));

    const QStringList icons =
        isNearby ? QStringList{"nan", "nv", "weizhi"}
                 : QStringList{"个人中心-书友录_20", "个人中心-书友录_16", "个人中心-书友录_26"};
    // An index outside the three icons takes the last one.
    sexImageView->setImage(UIImage::imageNamed(icons.value(Gender::in(text("gender")), icons.last())));

    const qint64 relation = text("relationShip").toLongLong();
    // A number from None to Mutual is shown as it is. With another, a nearby reader counts as
    // Mutual and a friend as Followed.
    const bool isKnown = relation >= RelationShip::None && relation <= RelationShip::Mutual;
    showRelation(isKnown ? relation : qint64(isNearby ? RelationShip::Mutual : RelationShip::Followed));
}

void BookFriendView::showRelation(qint64 relationShip) {
    const auto look = [this](const QString& image, const QString& title, const QColor& color) {
        relationshipImage->setImage(UIImage::imageNamed(image));
        relationshipLabel->setText(title);
        relationshipLabel->setTextColor(color);
    };
    if (relationShip == RelationShip::Followed) return look("ygz", "已关注", QColor(153, 153, 153));
    if (relationShip == RelationShip::Mutual) return look("yhf", "已互粉", QColor(80, 155, 230));
    // None ends here, and so would a number that is neither of the two above.
    look("jgz", "加书友", QColor(255, 105, 105));
}

#include "moc_BookFriendView.cpp"
