/*
 * Fills the reusable views of the gift pages from the models of the gift requests. Each show call
 * sets its fields anew from one item, so a recycled view takes on the next one.
 */
#include "app/Shared/Gifts/GiftViews.h"

#include "app/ZQFramework/Category/ZQ50Formater.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ZQSendBookConfirmViewHeaderView)
REGISTER_CLASS(ZQMediaPacketDetailHeader)
REGISTER_CLASS(ZQMediaPacketDetailFooter)
REGISTER_CLASS(ZQMySentBookCell)

void ZQSendBookConfirmViewHeaderView::showCount(qsizetype count) {
    const QString number = QString::number(count);
    NSAttributedString text(QString("赠送%1本电子书给书友").arg(number));
    // The two characters 赠送 come first, so the digits start at index 2: a count of 12 is coloured
    // over the range {2, 2}. Rewording the text before the number means moving this start.
    text.addAttributes({{NSForegroundColorAttributeName, QColor(255, 82, 63)},
                        {NSFontAttributeName, QVariant::fromValue(UIFont::systemFontOfSize(16))}},
                       {2, number.size()});
    textLabel->setAttributedText(text);
}

void ZQMediaPacketDetailHeader::show(const ZQMediaPacketReceivedItem& group) {
    headImgView->setImageWithURL(group.custImg, UIImage::imageNamed("ZQ_USER_DEFAULT"));
    userNameLabel->setText(group.nickName);
    timeLabel->setText(
        ZQ50Formater::dateTimeStringWithDate(QDateTime::fromMSecsSinceEpoch(qint64(group.getDate))));
    countLabel->setText(QString("领取%1本").arg(group.mediaList.size()));
}

void ZQMySentBookCell::show(const ZQGiftBookItem& gift) {
    // Cleared first, so that a recycled cell doesn't go on showing the last book's cover.
    coverView->setCoverImage({});
    coverView->setImageWithURL(gift.coverPic);
    userNameLabel->setText(gift.nickName);
    timeLabel->setText(ZQ50Formater::stringFromInterval(gift.getDate, "yyyy-MM-dd HH:mm:ss"));
    bookNameLabel->setText(gift.title);
    authorLabel->setText(gift.authorName);
    descLabel->setText(gift.desc);
}

#include "moc_GiftViews.cpp"
