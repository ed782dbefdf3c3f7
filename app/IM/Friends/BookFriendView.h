#pragma once

#include "app/ZQ50UI/Widgets/ZQXibView.h"
#include "platform/ui/UIButton.h"

// A reader in a list: who it is, and a button that shows how the user stands to them.
class BookFriendView : public ZQXibView {
    Q_OBJECT
    FIELD(Ref<UIImageView>, avatarImage)
    FIELD(Ref<UIImageView>, isVImageView)
    FIELD(Ref<UILabel>, nameLabel)
    FIELD(Ref<UIImageView>, sexImageView)
    FIELD(Ref<UILabel>, descLabel)
    FIELD(Ref<UIButton>, statusBtn)
    FIELD(Ref<UIImageView>, relationshipImage)
    FIELD(Ref<UILabel>, relationshipLabel)
public:
    BookFriendView();

    // A RecommendBookFriendModel, ZQBookFriendModel or DBBookFriendModel; anything else changes nothing.
    void show(const Object* reader);

private:
    void showRelation(qint64 relationShip);
};
