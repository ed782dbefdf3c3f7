/*
 * Lays out the two rows about gifts from the fields in their content. The gift is a bubble with a
 * speaker whose width follows the screen, while the note of a receipt is one sentence split over
 * two labels. Their heights are fixed, apart from the room for a time line.
 */
#include "app/IM/Chat/Cells/GiftCells.h"

#include "platform/core/Classes.h"

REGISTER_CLASS(ZQSendBookCellRight)
REGISTER_CLASS(ZQReceiveBookCell)

double ZQSendBookCellRight::cellHeightForModel(const ZQChatTextModel& row, const QString& preModelTime) {
    return showsTime(row, preModelTime) ? 137 : 102;
}

void ZQSendBookCellRight::show(const ZQChatTextModel& row) {
    constexpr double coverAndInsets = 81;
    const QVariantMap content = row.contentFields();
    // On a screen 375 wide this is 186 - 58 = 128, which makes a bubble of 128 + 81 = 209.
    const double wordsWidth = std::floor(0.4986 * screenWidth()) - 58;
    showSpeaker(row, UIImage::imageNamed(row.isSelf ? "sendBook_BG_right" : "sendBook_BG_left"),
                wordsWidth + coverAndInsets);
    descLabel->setText(content["message"].toString());
    descImageView->setImageWithURL(content["coverUrl"].toString(), UIImage::imageNamed("shu"));
}

double ZQReceiveBookCell::cellHeightForModel(const ZQChatTextModel& row, const QString& preModelTime) {
    return showsTime(row, preModelTime) ? 82 : 42;
}

void ZQReceiveBookCell::show(const ZQChatTextModel& row) {
    const QVariantMap content = row.contentFields();
    const QString sentence = QString(row.isSelf ? "你领取了%1的赠书" : "%1领取了你的赠书")
                                 .arg(row.isSelf ? row.nickNameTo : row.nickNameFrom);
    // Both sentences end in "赠书", and these last two characters go to a label of their own. Other
    // wording must keep a two-character ending or change both cuts.
    descLabel->setText(sentence.chopped(2));
    typeDescLabel->setText(sentence.right(2));
    descImageView->setImageWithURL(content["imageUrl"].toString(), UIImage::imageNamed("shu"));
}

#include "moc_GiftCells.cpp"
