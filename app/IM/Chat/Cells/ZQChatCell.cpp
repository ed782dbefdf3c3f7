/*
 * Holds what the chat cells share: the time line, the measuring of text, and the avatar, bubble
 * and sending state of a spoken row. setCellWithModel keeps the row, settles the time line and
 * then lets the subclass fill in the rest through show. Bubble cells call showSpeaker from there
 * with a width that they have worked out themselves.
 */
#include "app/IM/Chat/Cells/ZQChatCell.h"

#include "app/Common/UserInfo.h"
#include "app/IM/Chat/Cells/ChatTime.h"
#include "platform/ui/UIScreen.h"
#include "platform/ui/components/Collapsible.h"
#include "platform/ui/text/TextLayout.h"

#include <QCache>

namespace {
constexpr double avatarSide = 36, avatarMargin = 10, bubbleMargin = 56;

UIImage ownStoredAvatar() {
    static QString encoded;
    static UIImage decoded;
    const QString& stored = UserInfo::sharedInstance().headImgDataString;
    // The picture is decoded again only when the stored text has changed, as each of the user's
    // own rows asks for it. The exchange stores the new text and hands back the old one to
    // compare.
    if (std::exchange(encoded, stored) != stored)
        decoded = UIImage::imageWithData(QByteArray::fromBase64(stored.toLatin1()));
    return decoded;
}
}

void ZQChatCell::awakeFromNib() {
    ZQ50TableViewCell::awakeFromNib();
    selectionStyle = SelectionNone;
    contentView()->setBackgroundColor(QColor(238, 240, 242));
}

void ZQChatCell::setCellWithModel(const Ref<ZQChatTextModel>& row, const QString& preModelTime) {
    row_ = row;
    timeLabel->setText(ChatTime::convertTime(row->time, preModelTime));
    setCollapsed(timeBGImage.get(), timeLabel->text().isEmpty());
    show(*row);
}

bool ZQChatCell::showsTime(const ZQChatTextModel& row, const QString& preModelTime) {
    // Asks the same function as setCellWithModel, so a measured height has room for the time just
    // when the cell shows it.
    return !ChatTime::convertTime(row.time, preModelTime).isEmpty();
}

QSizeF ZQChatCell::sizeOfText(const QString& text, double width) {
    // A list asks for the heights of all its rows again and again.
    static QCache<std::pair<QString, double>, QSizeF> measured(100);
    // The font isn't part of the key, so a second font size here would need to join it, or sizes
    // would be mixed up.
    const std::pair key(text, width);
    if (const QSizeF* known = measured.object(key)) return *known;
    const QSizeF size = boundingSize(text, UIFont::systemFontOfSize(14), {width, TextLayout::Unlimited});
    const QSizeF inside(std::min(size.width(), width), size.height());
    measured.insert(key, new QSizeF(inside));
    return inside;
}

double ZQChatCell::screenWidth() { return UIScreen::mainScreen().bounds().width(); }

UIImage ZQChatBubbleCell::speechBubble(bool isSelf) {
    const UIImage image = UIImage::imageNamed(isSelf ? "im_hui" : "im_bai");
    const double width = image.size().width(), height = image.size().height();
    // The caps leave a tenth of each direction to stretch. In an own bubble 40 wide, 8 at the left
    // and 28 at the right keep their shape, and the 4 between them grow.
    const QMarginsF caps(width * (isSelf ? 0.2 : 0.7), height * 0.8, width * (isSelf ? 0.7 : 0.2),
                         height * 0.1);
    return image.resizableImageWithCapInsets(caps, UIImage::Stretch);
}

void ZQChatBubbleCell::showSpeaker(const ZQChatTextModel& row, const UIImage& bubble, double width) {
    avatarLeft->setConstant(row.isSelf ? screenWidth() - avatarMargin - avatarSide : avatarMargin);
    // An own bubble is placed by its right edge: on a screen 375 wide, one of width 100 starts at
    // 219 and ends at 319, 10 before the avatar at 329.
    bubbleLeft->setConstant(row.isSelf ? screenWidth() - bubbleMargin - width : bubbleMargin);
    bubbleWidth->setConstant(width);
    contentLeft->setConstant(row.isSelf ? 10 : 15);
    bgImageView->setImage(bubble);
    indicatorView->setAnimating(row.isSelf && row.sendStatus == ZQChatTextModel::BeingSent);
    failedBtn->setHidden(!row.isSelf || row.sendStatus != ZQChatTextModel::Failed);

    avatarImageView->accessibilityLabel = row.isSelf ? "我的头像" : "对方的头像";
    // Cells are reused, so a picture still on its way for an earlier row must not land in this
    // one.
    avatarImageView->cancelCurrentImageLoad();
    // Without a stored picture the user's own row, too, loads its avatar from the address in the
    // row.
    if (const UIImage own = row.isSelf ? ownStoredAvatar() : UIImage()) return avatarImageView->setImage(own);
    avatarImageView->setImageWithURL(row.userPicFrom, UIImage::imageNamed("im_avatar"));
}

#include "moc_ZQChatCell.cpp"
