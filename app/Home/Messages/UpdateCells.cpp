/*
 * Fills the rows for updates of bars, book lists and serials, after the base cell has set the
 * common labels.
 */
#include "app/Home/Messages/UpdateCells.h"

#include "app/Services/Messages/Store/MessageFormat.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ZQHomeBookBarListCell)
REGISTER_CLASS(ZQBookListUpdateCell)
REGISTER_CLASS(ZQHomeZhuiListCell)

void ZQHomeBookBarListCell::showMessage(const ZQHomeMsgDBModel& message) {
    const int count = message.countBeforeRead;
    numberLabel->setHidden(count < 1);
    numberLabel->setText(count < 100 ? QString::number(count) : "99+");
    // A count of 7 gets a badge 16 wide with radius 8, half its width; 42 gets 22 and 6, and 100
    // is shown as "99+".
    numberLabelWidthConstraint->setConstant(count < 10 ? 16 : 22);
    numberLabel->setCornerRadius(count < 10 ? 8 : 6);
    showCover(message.picUrl, "bashou");
}

void ZQBookListUpdateCell::showMessage(const ZQHomeMsgDBModel& message) {
    // Replaces the title set by the base, which here is the channel's name and moves to its own
    // label.
    titleLabel->setText(message.subTitle);
    channelTitleLabel->setText(message.title);
    contentImage->setImageWithURL(message.contentUrl, {});
    channelImage->setImageWithURL(message.picUrl, {});
}

void ZQHomeZhuiListCell::showMessage(const ZQHomeMsgDBModel& message) {
    bookNameLabel->setText(message.title);
    // The author is found in the content alone; without the key the label is empty.
    authorLabel->setText(MessageFormat::objectOf(message.content).value("authorPenname").toString());
    numberLabel->setHidden(message.countBeforeRead < 1);
    showCover(message.picUrl, "shu");
}

#include "moc_UpdateCells.cpp"
