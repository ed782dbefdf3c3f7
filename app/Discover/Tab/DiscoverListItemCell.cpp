/*
 * Fills a table row from a shared model entry and lets the user clear its unread badge. setModel
 * copies the entry into the views. Dismissing the badge runs resetNoReadcount, which changes the
 * entry itself, saves the time in the settings and calls setModel again so that the views follow.
 */
#include "app/Discover/Tab/DiscoverListItemCell.h"

#include "app/Common/UserInfo.h"
#include "app/Common/ZQ50AppSettings.h"
#include "app/Discover/DiscoverBusiness.h"
#include "app/Links/Columns.h"
#include "app/ZQ50API/Comment/CommentRecords.h"
#include "platform/core/Classes.h"
#include "platform/core/Properties.h"

#include <QDateTime>

REGISTER_CLASS(DiscoverListItemCell)

void DiscoverListItemCell::awakeFromNib() {
    ZQ50TableViewCell::awakeFromNib();
    badge = make<BadgeView>(badgePlace.get(), BadgeView::Center);
    badge->setFont(UIFont::systemFontOfSize(12));
    badge->setLeastSide(20);
    badge->makeDismissible();
    connect(badge.get(), &BadgeView::dismissed, this, &DiscoverListItemCell::resetNoReadcount);
}

void DiscoverListItemCell::setModel(const QVariant& model) {
    ZQ50TableViewCell::setModel(model);
    const auto entry = refIn<DiscoverListItemModel>(model);
    if (!entry) return;
    name->setText(entry->itemText);
    image->setImage(UIImage::imageNamed(entry->imageUrl));
    footView->setHidden(!entry->bHasPeople || !UserInfo::isUserLogin());
    badgePlace->setHidden(entry->noReadCount <= 0);
    // A count of 99 is written out, while 100 and more become "99+". A count of zero is set too,
    // but its place has just been hidden.
    badge->setText(entry->noReadCount < 100 ? QString::number(entry->noReadCount) : "99+");
}

void DiscoverListItemCell::resetNoReadcount() {
    const auto entry = refIn<DiscoverListItemModel>(model());
    entry->noReadCount = 0;
    ZQ50AppSettings& settings = ZQ50AppSettings::settings();
    // This must stay a reference: the assignment below writes through it into the settings, and a
    // copy would leave save() with the old time.
    QString& readTime =
        entry->itemText == columnName(TargetSource::EarlyChapters) ? settings.qxdTime : settings.fpTime;
    readTime = QString::number(QDateTime::currentMSecsSinceEpoch());
    settings.save();
    setModel(QVariant::fromValue(entry));
}

#include "moc_DiscoverListItemCell.cpp"
