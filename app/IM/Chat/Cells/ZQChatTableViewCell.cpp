/*
 * Shows a message as text in a bubble, or as a large face when its content is the code of one. One
 * cell serves both, so show sets the hidden state of the label, the bubble and the icon each time,
 * whatever the cell held before.
 */
#include "app/IM/Chat/Cells/ZQChatTableViewCell.h"

#include "app/IM/Chat/FaceTable.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ZQChatTableViewCell)

QSizeF ZQChatTableViewCell::sizeOfContent(const ZQChatTextModel& row) {
    return sizeOfText(row.content, screenWidth() - 171);
}

double ZQChatTableViewCell::cellHeightForModel(const ZQChatTextModel& row, const QString& preModelTime) {
    const bool isText = !row.content.isEmpty() && !FaceTable::isFaceString(row.content);
    // Text takes its measured height and 34 around it; a face takes 136, and so does empty
    // content.
    return (showsTime(row, preModelTime) ? timeLineHeight : 0) +
           (isText ? sizeOfContent(row).height() + 34 : 136);
}

void ZQChatTableViewCell::show(const ZQChatTextModel& row) {
    const QString face = FaceTable::faceName(row.content);
    const bool isFace = !face.isEmpty();
    const double textWidth = sizeOfContent(row).width();
    showSpeaker(row, speechBubble(row.isSelf), textWidth + 27);
    bgImageView->setHidden(isFace);
    contentLabel->setHidden(isFace);
    contentLabel->setText(row.content);
    contentLabel->setTextColor(row.isSelf ? QColor(54, 84, 111) : QColor(68, 85, 101));

    iconImage->setHidden(!isFace);
    iconImage->setImage(UIImage::imageNamed(face));
    iconImage->accessibilityLabel = row.content;
    iconLeft->setConstant(row.isSelf ? screenWidth() - 166 : 66);

    // These follow the left edge of an own bubble. With a text 100 wide on a screen of 375 the
    // bubble starts at 192, the spinner at 147 and the failure button at 152.
    indicatorLeft->setConstant(screenWidth() - (isFace ? 201 : textWidth + 128));
    failedLeft->setConstant(screenWidth() - (isFace ? 201 : textWidth + 123));
}

#include "moc_ZQChatTableViewCell.cpp"
