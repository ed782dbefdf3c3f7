#pragma once

#include "app/Common/UserIconView.h"
#include "app/UserCenter/Tab/OwnProfile.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCell.h"
#include "platform/ui/UIButton.h"
#include "platform/ui/UILabel.h"

// Who is signed in. The tab fills it; it has no model.
class MainPageHeadCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<UserIconView>, userIconView)
    FIELD(Ref<UIImageView>, imgPrize)
    FIELD(Ref<UILabel>, lblUserName)
    FIELD(Ref<UIImageView>, imgOwnerLevel)
    FIELD(Ref<UIButton>, btnLogin)
    FIELD(Ref<UIButton>, levelNewBtn)
    FIELD(Ref<UILabel>, lblGoldBell)
    FIELD(Ref<UILabel>, lblSilverBell)
    FIELD(Ref<UILabel>, lblLevel)
    FIELD(Ref<UIView>, goldellClickView)
    FIELD(Ref<UIView>, silverBellClickView)
    FIELD(Ref<UIView>, levelClickView)
    FIELD(Ref<UIView>, pullNewClickView)
public:
    enum Event { Avatar, GoldBells, SilverBells, Grade, Login, Invitation };

    void refreshPersonalInfoAfterLoginStatusChanged();
    void showProfile(const OwnProfile& profile);
    bool pullNewViewHidden() const { return pullNewClickView->isHidden(); }
    void setPullNewViewHidden(bool hidden) { pullNewClickView->setHidden(hidden); }

    void awakeFromNib() override;

private:
    Q_SLOT void loginTapped() { notifyEvent(Login, btnLogin); }
    Q_SLOT void honorTapped() { notifyEvent(Grade, levelNewBtn); }
};

// An entry: its model is a map with "content" and "imageName".
class MainPageFunctionView : public ZQXibView {
    Q_OBJECT
    FIELD(Ref<UIImageView>, imgIcon)
    FIELD(Ref<UILabel>, lblContent)
public:
    Block open;

    MainPageFunctionView() { loadView(); }
    void setModel(const QVariantMap& entry);
};

// Up to four entries. The sender of its event is the one that was tapped.
class MainPageIconGroupCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(QList<Ref<MainPageFunctionView>>, functionViewList)
public:
    void awakeFromNib() override;
    void setModel(const QVariant& model) override;
};

class MainPageTitleCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<UILabel>, lblTitle)
public:
    void setModel(const QVariant& model) override;
};
