/*
 * Fills two kinds of row for the notification centre. The first takes a map that sums up a list of
 * messages. The second takes the last message of a chat, whose name and picture come from the
 * partner's side of it, so both depend on isSelf; a stored message goes through showMessage()
 * instead.
 */
#include "app/Home/Centre/CentreCells.h"

#include "app/Home/HomeBusiness.h"
#include "app/Services/Messages/Store/ChatStore.h"
#include "platform/core/Classes.h"
#include "platform/core/Properties.h"

REGISTER_CLASS(ZQHomeNotificationCell)
REGISTER_CLASS(ZQHomeNotificationChatCell)

namespace {
QString partnersName(const ZQChatTextModel& row) { return row.isSelf ? row.nickNameTo : row.nickNameFrom; }
}

void ZQHomeNotificationCell::setModel(const QVariant& model) {
    ZQ50TableViewCell::setModel(model);
    const QVariantMap list = model.toMap();
    if (list.isEmpty()) return;
    coverImage->setImage(UIImage::imageNamed(list["icon"].toString()));
    titleLabel->setText(list["title"].toString());
    descLabel->setText(list["description"].toString());
    // The count only decides whether the label is seen; its text is not touched here.
    numberLabel->setHidden(list["count"].toInt() <= 0);
}

QString ZQHomeNotificationChatCell::previewOf(const ZQChatTextModel& last) {
    const QVariantMap content = last.contentFields();
    if (last.type == "Share") return "[链接]" + content["title"].toString();
    if (last.type == "Book") return "[赠书]" + content["message"].toString();
    // With partner A, the user's own notice says that he has taken A's gift, and one from A says
    // that A has taken his.
    if (last.type == "Notify")
        return QString(last.isSelf ? "你领取了%1的赠书" : "%1领取了你的赠书").arg(partnersName(last));
    // A text with both brackets is replaced as a whole: "hi [smile]" becomes "[表情]", while "hi ["
    // stays as it is.
    return last.content.contains('[') && last.content.contains(']') ? "[表情]" : last.content;
}

void ZQHomeNotificationChatCell::setModel(const QVariant& model) {
    HomeMessageCell::setModel(model);
    const auto last = refIn<ZQChatTextModel>(model);
    if (!last) return;
    titleLabel->setText(partnersName(*last));
    descLabel->setText(previewOf(*last));
    timeLabel->setText(HomeBusiness::homeTimeProcess(last->time));
    isVImageview->setHidden(!isChannelOwner(last->channelOwner));
    // A chat shows the bare label without a number. The text has to be emptied because
    // showMessage() writes a number into the same label.
    numberLabel->setText({});
    numberLabel->setHidden(ChatStore::unReadCountWithChatter(last->chatter()) <= 0);
    showCover(last->isSelf ? last->userPicTo : last->userPicFrom, "avatar_120x120");
}

void ZQHomeNotificationChatCell::showMessage(const ZQHomeMsgDBModel& message) {
    isVImageview->setHidden(true);
    numberLabel->setText(QString::number(message.count));
    numberLabel->setHidden(message.count <= 0);
    showCover(message.picUrl, "ba 2");
}

#include "moc_CentreCells.cpp"
