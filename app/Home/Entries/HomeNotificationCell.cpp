#include "app/Home/Entries/HomeNotificationCell.h"

#include "app/ZQFramework/Category/ZQ50Formater.h"
#include "platform/core/Classes.h"
#include "platform/ui/NSTextAttachment.h"

REGISTER_CLASS(HomeNotificationCell)

void HomeNotificationCell::setModel(const QVariant& model) {
    ZQ50SwipeTableViewCell::setModel(model);
    if (model.isNull()) return;
    showChannel(valueAtPath(model, "channel"));
    showDigest(valueAtPath(model, "digest"));
}

void HomeNotificationCell::showChannel(const QVariant& channel) {
    const bool isMine = valueAtPath(channel, "isMine").toBool();
    titleLabel->setText(valueAtPath(channel, "title").toString());
    tagLabel->setText(isMine ? "我的" : "");
    tagWidth->setConstant(isMine ? 24 : 0);
    tagGap->setConstant(isMine ? 3 : 0);
    channelIcon->setImageWithURL(valueAtPath(channel, "icon").toString(), UIImage::imageNamed("pindao 2"));
}

void HomeNotificationCell::showDigest(const QVariant& digest) {
    constexpr int bookList = 5;
    const auto value = [&](const char* key) { return valueAtPath(digest, key); };
    remarkLabel->setText(value("cardRemark").toString());
    const qint64 start = value("showStartDate").toLongLong();
    dateLabel->setText(start ? ZQ50Formater::dateStringWithDate(QDateTime::fromSecsSinceEpoch(start / 1000))
                             : "");
    showClicks(value("clickCnt").toLongLong());

    const bool isSquare = value("type").toInt() == bookList;
    squarePicture->setHidden(!isSquare);
    widePicture->setHidden(isSquare);
    (isSquare ? squarePicture : widePicture)
        ->setImageWithURL(value("pic1Path").toString(),
                          UIImage::imageNamed(isSquare ? "logo-pd-150x150" : "logo-pd-750x500"));

    if (!value("isHomepageToAll").toBool()) return cardTitleLabel->setText(value("cardTitle").toString());
    auto title = attributedStringWithAttachment({UIImage::imageNamed("home_recommend"), {0, -3, 35, 16}});
    title.append(NSAttributedString(" " + value("cardTitle").toString()));
    cardTitleLabel->setAttributedText(title);
}

void HomeNotificationCell::showClicks(qint64 clicks) {
    clickBadge->setTitle(clicks < 100 ? QString::number(clicks) : "99+");
    clickBadge->setBackgroundImage(UIImage::imageNamed(clicks ? "home_number" : "home_number_0"));
    clickBadge->setTitleColor(clicks ? QColor(125, 125, 125) : QColor(190, 190, 190));
}

#include "moc_HomeNotificationCell.cpp"
