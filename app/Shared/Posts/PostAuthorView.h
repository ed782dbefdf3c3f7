#pragma once

#include "app/ZQ50UI/Widgets/ZQXibView.h"
#include "platform/core/Subscription.h"
#include "platform/ui/UIImageView.h"
#include "platform/ui/UILabel.h"

class BarPostListModel;
class Deeds;

// The first line of a post's row: who wrote it and when, and whether it is a best or a pinned one.
class PostAuthorView : public ZQXibView {
    Q_OBJECT
    FIELD(Ref<UIImageView>, headImageView)
    FIELD(Ref<UIImageView>, vImageView)
    FIELD(Ref<UILabel>, userName)
    FIELD(Ref<UIImageView>, titleImageView) // the badge of a bar's master
    FIELD(Ref<UILabel>, commentTime)
    FIELD(Ref<UIImageView>, wonderfulImageView) // holds the first mark, whichever that is
    FIELD(Ref<UIImageView>, topImageView)
public:
    PostAuthorView();

    void showPost(const Ref<BarPostListModel>& post);
    Q_SIGNAL void authorTapped(UIGestureRecognizer* tap);

private:
    void showAvatar(const QString& address);
    void showMarks(const Deeds& deeds);

    Subscription following;
    qint64 barOwnerLevel = 0;
    QString avatarAddress;
};
