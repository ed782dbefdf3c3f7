/*
 * Fills a feed row from one item: setModel splits it into the channel's part and the article's
 * part, and the latter passes on the click count. Tag, date and pictures are set in both cases of
 * their conditions, so that a reused cell does not show what the last row left.
 */
#include "app/Home/Entries/HomeNotificationCell.h"

#include "app/ZQ50API/Discover/ArticleRecords.h"
#include "app/ZQ50API/Feed/FirstPage.h"
#include "app/ZQFramework/Category/ZQ50Formater.h"
#include "platform/core/Classes.h"
#include "platform/ui/NSTextAttachment.h"

REGISTER_CLASS(HomeNotificationCell)

void HomeNotificationCell::setModel(const QVariant& model) {
    ZQ50SwipeTableViewCell::setModel(model);
    const auto item = refIn<ZQFirstPageDigestList>(model);
    if (!item) return;
    showChannel(*item->channel);
    showDigest(*item->digest);
}

void HomeNotificationCell::showChannel(const ZQFirstPageChannel& channel) {
    titleLabel->setText(channel.title);
    tagLabel->setText(channel.isMine ? "我的" : "");
    // Emptying the text alone would leave a hole of 24 and 3 points in the layout, so width and
    // gap go to 0 as well.
    tagWidth->setConstant(channel.isMine ? 24 : 0);
    tagGap->setConstant(channel.isMine ? 3 : 0);
    channelIcon->setImageWithURL(channel.icon, UIImage::imageNamed("pindao 2"));
}

void HomeNotificationCell::showDigest(const ZQFirstPageDigest& digest) {
    remarkLabel->setText(digest.cardRemark);
    // The date comes in milliseconds: 1500000000000 becomes 1500000000 seconds. 0 stands for no
    // date and leaves the label empty.
    const qint64 start = qint64(digest.showStartDate / 1000);
    dateLabel->setText(start ? ZQ50Formater::dateStringWithDate(QDateTime::fromSecsSinceEpoch(start)) : "");
    showClicks(digest.clickCnt);

    const bool isSquare = digest.type == ArticleKind::BookGuide;
    squarePicture->setHidden(!isSquare);
    widePicture->setHidden(isSquare);
    (isSquare ? squarePicture : widePicture)
        ->setImageWithURL(digest.pic1Path,
                          UIImage::imageNamed(isSquare ? "logo-pd-150x150" : "logo-pd-750x500"));

    if (!digest.isHomepageToAll) return cardTitleLabel->setText(digest.cardTitle);
    // The picture goes into the text itself, in front of the title; the -3 lowers it below the
    // baseline.
    auto title = attributedStringWithAttachment({UIImage::imageNamed("home_recommend"), {0, -3, 35, 16}});
    title.append(NSAttributedString(" " + digest.cardTitle));
    cardTitleLabel->setAttributedText(title);
}

void HomeNotificationCell::showClicks(qint64 clicks) {
    // 99 is still written out, 100 becomes 99+. A count of 0 is shown too, in a paler colour.
    clickBadge->setTitle(clicks < 100 ? QString::number(clicks) : "99+");
    clickBadge->setBackgroundImage(UIImage::imageNamed(clicks ? "home_number" : "home_number_0"));
    clickBadge->setTitleColor(clicks ? QColor(125, 125, 125) : QColor(190, 190, 190));
}

#include "moc_HomeNotificationCell.cpp"
