/*
 * Fills the cells of the user's tab and reports their taps as events. The head cell is filled by
 * calls from outside, the others by their models. An event carries the tapped view as its sender,
 * from which the receiver can tell what was meant.
 */
#include "app/UserCenter/Tab/CardCells.h"

#include "app/Common/UserInfo.h"
#include "app/ZQFramework/Category/UIView/GestureSignal.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(MainPageHeadCell)
REGISTER_CLASS(MainPageFunctionView)
REGISTER_CLASS(MainPageIconGroupCell)
REGISTER_CLASS(MainPageTitleCell)

void MainPageHeadCell::awakeFromNib() {
    ZQ50TableViewCell::awakeFromNib();
    userIconView->configImageViewBorder(1);
    const std::pair<UIView*, Event> areas[] = {{userIconView.get(), Avatar},
                                               {goldellClickView.get(), GoldBells},
                                               {silverBellClickView.get(), SilverBells},
                                               {levelClickView.get(), Grade},
                                               {pullNewClickView.get(), Invitation}};
    // The pair is copied into the handler because the array is gone when the tap comes.
    for (const auto& area : areas)
        tapGestureSignal(area.first).subscribe(this, [this, area](auto) {
            notifyEvent(area.second, Ref(area.first));
        });
}

void MainPageHeadCell::refreshPersonalInfoAfterLoginStatusChanged() {
    // Changes only the login button and the picture; the name, bells and level wait for
    // showProfile.
    const bool hasAccount = UserInfo::isUserLogin();
    btnLogin->setHidden(hasAccount);
    if (hasAccount) return userIconView->configIconWithUserInfo(UserInfo::sharedInstance());
    userIconView->configImage(UIImage::imageNamed("ZQ_USER_DEFAULT"));
}

void MainPageHeadCell::showProfile(const OwnProfile& profile) {
    lblUserName->setText(profile.name);
    imgOwnerLevel->setImage(profile.ownerLevelImage());
    levelNewBtn->setTitle(profile.honor);
    // The honor depends on the login as well as on the profile, so showProfile has to run again
    // after a login or logout.
    levelNewBtn->setHidden(!UserInfo::isUserLogin() || profile.honor.isEmpty());
    lblGoldBell->setText(profile.goldBells);
    lblSilverBell->setText(profile.silverBells);
    lblLevel->setText("LV" + profile.level);
    userIconView->configVIconHidden(!profile.ownsChannel);
}

void MainPageFunctionView::setModel(const QVariantMap& entry) {
    // The view only keeps the action and doesn't run it; whoever receives the cell's event can
    // call it.
    open = entry["open"].value<Block>();
    lblContent->setText(entry["content"].toString());
    imgIcon->setImage(UIImage::imageNamed(entry["imageName"].toString()));
}

void MainPageIconGroupCell::awakeFromNib() {
    ZQ50TableViewCell::awakeFromNib();
    for (const auto& entry : std::as_const(functionViewList))
        tapGestureSignal(entry.get()).subscribe(this, [this, entry = entry.get()](auto) {
            notifyEvent(0, Ref(entry));
        });
}

void MainPageIconGroupCell::setModel(const QVariant& model) {
    ZQ50TableViewCell::setModel(model);
    const QVariantList entries = model.toList();
    for (qsizetype index = 0; index < functionViewList.size(); ++index) {
        // A reused cell may have shown another number of entries, so each view is set both ways.
        // With 2 entries and 4 views, the first two appear and the last two are hidden. Entries
        // beyond the number of views are dropped.
        functionViewList[index]->setHidden(index >= entries.size());
        if (index < entries.size()) functionViewList[index]->setModel(entries[index].toMap());
    }
}

void MainPageTitleCell::setModel(const QVariant& model) {
    ZQ50TableViewCell::setModel(model);
    lblTitle->setText(model.toMap().value("title").toString());
}

#include "moc_CardCells.cpp"
