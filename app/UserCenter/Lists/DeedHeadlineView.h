#pragma once

#include "app/Common/UserIconView.h"
#include "platform/ui/UILabel.h"

// The first line of a row of the personal main page: who has done what, and when.
class DeedHeadlineView : public ZQXibView {
    Q_OBJECT
    FIELD(Ref<UserIconView>, iconView)
    FIELD(Ref<UILabel>, cellTitleLabel)
    FIELD(Ref<UILabel>, timeLabel)

public:
    struct Doer {
        QString selfType;
        QString avatar = {}; // these two are those of somebody else
        QString channelOwner = {};
    };

    DeedHeadlineView() { loadView(); }
    void showDeed(const Doer& doer, const QString& verb, const QString& thing, quint64 millisecondsSince1970);

private:
    void showOwnAvatar();
};
